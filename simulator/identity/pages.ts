import { escaped, page, scriptValue } from '../pages/markup';
import { people } from './people';

/** One large button for each demo person; choosing is signing in. */
export function signInPage(query: URLSearchParams): string {
  const fields = [...query].map(
    ([name, value]) => `<input type="hidden" name="${escaped(name)}" value="${escaped(value)}" />`,
  );
  const buttons = Object.values(people).map(
    ({ key, role, profile }) =>
      `<button name="person" value="${key}"><b>${escaped(profile.name)}</b>${escaped(role)}</button>`,
  );
  return page(
    'Anmelden',
    `<main>
      <h1>Wer bist du?</h1>
      <p>Anmeldung des Simulators, ohne Passwort.</p>
      <form action="/authorize">${fields.join('')}${buttons.join('')}</form>
    </main>`,
    `main { max-width: 420px; margin: 0 auto; padding: 24px 16px; }
      button { display: block; width: 100%; min-height: 72px; margin: 12px 0; padding: 12px 16px; font: inherit;
        text-align: left; color: inherit; background: #fff; border: 1px solid #9db4bc; border-radius: 8px; }
      b { display: block; font-size: 18px; }`,
  );
}

/** Stands in a hidden frame of the app and hands the renewal's answer to it, and to nobody else. */
export const messagePage = (response: Record<string, string>, origin: string): string =>
  page(
    'Anmelden',
    `<script>
      parent.postMessage({ type: 'authorization_response', response: ${scriptValue(response)} }, ${scriptValue(origin)});
    </script>`,
  );
