// Runs before everything else. A sign-in answer must not stay in the address: whoever reads the address later
// (history, telemetry, "Reload") would hand a used answer, or a valid token, on.
(() => {
  const outcomes = ['access_token', 'id_token', 'code', 'error'];
  const companions = [
    'state',
    'expires_in',
    'token_type',
    'scope',
    'refresh_token',
    'error_description',
    'error_uri',
    'session_state',
  ];
  const url = new URL(location.href);
  const fragment = new URLSearchParams(url.hash.slice(1));
  const answer = new URLSearchParams();
  for (const given of [fragment, url.searchParams]) {
    if (!outcomes.some((name) => given.has(name))) continue;
    for (const name of [...outcomes, ...companions]) {
      if (given.has(name)) answer.set(name, given.get(name) ?? '');
      given.delete(name);
    }
    if (given === fragment) url.hash = '';
  }
  const text = answer.toString();
  if (text) {
    window.signInAnswer = text;
    history.replaceState(history.state, '', url.href.replace(/#$/, ''));
  }
  window.initialHref = location.href;
  // Some libraries expect the name that Node gives to the global object.
  window.global ??= window;
})();
