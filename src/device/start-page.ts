/** What `src/start.js` leaves behind before the first script of the app runs. */
interface StartPage {
  initialHref: string;
  signInAnswer?: string;
}

const page = globalThis as unknown as StartPage;

/**
 * The identity provider's answer that the address held ("access_token=…&state=…"), or null. It can be taken
 * once: an answer must not be used twice.
 */
export function takeSignInAnswer(): string | null {
  const answer = page.signInAnswer ?? null;
  delete page.signInAnswer;
  return answer;
}

/** Loads the app anew at the address it was started with. */
export function restartApp(): void {
  // Going to an address that differs in its fragment only would load nothing.
  history.replaceState(null, '', page.initialHref);
  location.reload();
}
