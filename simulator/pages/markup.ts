/**
 * Holds the helpers with which pages are put together as text: escaping of values and the common
 * frame.
 */
const marks: Record<string, string> = { '&': '&amp;', '<': '&lt;', '>': '&gt;', '"': '&quot;', "'": '&#39;' };

/**
 * Null and undefined become an empty text. One pass replaces all marks, so the ampersand of a new
 * "&lt;" is not escaped again.
 */
export const escaped = (text: unknown): string =>
  String(text ?? '').replace(/[&<>"']/g, (mark) => marks[mark]);

/** JSON for a script element: a "</script>" in a value must not end it. */
export const scriptValue = (value: unknown): string => JSON.stringify(value).replaceAll('<', '\\u003c');

/**
 * Escapes the title only; body and style go in unchanged, so callers escape their own values.
 */
export const page = (title: string, body: string, style = ''): string => `<!doctype html>
<html lang="de">
  <head>
    <meta charset="utf-8" />
    <meta name="viewport" content="width=device-width, initial-scale=1" />
    <title>${escaped(title)}</title>
    <link rel="icon" href="data:," />
    <style>
      body { margin: 0; font: 16px/1.4 system-ui, sans-serif; color: #15303a; background: #f3f6f7; }
      h1 { font-size: 22px; margin: 0 0 4px; }
      ${style}
    </style>
  </head>
  <body>
    ${body}
  </body>
</html>`;
