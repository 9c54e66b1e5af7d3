/**
 * Gives the codes page its look and its behaviour in the browser, as text that codesPage puts into
 * the HTML. The script keeps the last markup taken from the server in known and swaps main when a
 * poll brings something else, but not while a code is shown large; known stays old then, so a
 * later poll catches up. A swap drops the hidden flags, hence the sift after it. A search hit in a
 * section's h2 shows the whole section, one in an h3 its group, otherwise single tiles. For that,
 * each h3 must be directly followed by the element holding its tiles.
 */
export const codesStyle = `
  header { position: sticky; top: 0; z-index: 1; padding: 12px 16px; background: #15303a; }
  header input { width: 100%; max-width: 420px; box-sizing: border-box; padding: 10px; font: inherit; border: 0;
    border-radius: 6px; }
  nav { display: flex; flex-wrap: wrap; gap: 4px 16px; margin-top: 8px; }
  nav a { color: #fff; }
  section { padding: 8px 16px 16px; scroll-margin-top: 130px; }
  h2 { margin: 16px 0 0; font-size: 20px; }
  h2 + p { margin: 0; color: #4a6771; }
  h3 { margin: 16px 0 8px; font-size: 16px; }
  section > div { display: flex; flex-wrap: wrap; gap: 12px; }
  figure { margin: 0; padding: 16px; width: 176px; box-sizing: border-box; text-align: center; background: #fff;
    border: 1px solid #c6d3d8; border-radius: 8px; cursor: zoom-in; }
  figure svg { display: block; width: 100%; height: 90px; }
  figure.done { opacity: 0.45; }
  figcaption { margin-top: 8px; font-size: 14px; }
  figcaption b { display: block; font-size: 16px; }
  figure button { margin-top: 6px; min-height: 32px; font: inherit; }
  figure.large { position: fixed; inset: 0; z-index: 2; display: grid; align-content: center; justify-items: center;
    width: auto; opacity: 1; border: 0; border-radius: 0; cursor: zoom-out; }
  figure.large svg { width: min(80vw, 480px); height: min(60vh, 480px); }
  [hidden] { display: none !important; }
`;

/** Search, a code in full size at a tap, the scales, and the world's news every few seconds. */
export const codesScript = `
  const main = document.querySelector('main');
  const search = document.querySelector('input');
  const sift = () => {
    const text = search.value.trim().toLowerCase();
    const fits = (element) => element.textContent.toLowerCase().includes(text);
    for (const section of main.querySelectorAll('section')) {
      const whole = fits(section.querySelector('h2'));
      for (const group of section.querySelectorAll('h3')) {
        const tiles = [...group.nextElementSibling.children];
        for (const tile of tiles) tile.hidden = !(whole || fits(group) || fits(tile));
        group.hidden = tiles.every((tile) => tile.hidden);
      }
      section.hidden = [...section.querySelectorAll('h3')].every((group) => group.hidden);
    }
  };
  const refresh = async () => {
    const text = await (await fetch(location.pathname)).text();
    const fresh = new DOMParser().parseFromString(text, 'text/html').querySelector('main');
    if (fresh.innerHTML === known || main.querySelector('.large')) return;
    known = main.innerHTML = fresh.innerHTML;
    sift();
  };
  let known = main.innerHTML;
  search.addEventListener('input', sift);
  main.addEventListener('click', async (event) => {
    const container = event.target.dataset.weigh;
    if (container) {
      await fetch('/switches/weigh', { method: 'POST', body: JSON.stringify({ container }) });
      return refresh();
    }
    event.target.closest('figure')?.classList.toggle('large');
  });
  setInterval(() => refresh().catch(() => undefined), 3000);
`;
