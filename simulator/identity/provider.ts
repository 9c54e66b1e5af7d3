/*
 * Plays the identity provider of the app, with `answer` choosing a handler by method and path.
 * `authorize` finds out who is there, from the chosen person or the session cookie, and hands over
 * tokens or a code. `exchange` turns a code or a refresh token into new tokens. Sessions, codes
 * and refresh tokens live in three maps inside the closure, so they end with the process.
 */
import { createHash, randomUUID } from 'node:crypto';
import { clientId, packageIdentifier } from '../deployment';
import { type Call, type Reply, bearerToken, html, json, redirect } from '../http';
import { type Person, findPerson } from './people';
import { messagePage, signInPage } from './pages';
import type { Tokens } from './tokens';

/**
 * What `authorize` keeps under a code until `exchange` redeems it. Redirect address and challenge
 * have to match then; the nonce goes to `tokens.issue`.
 */
interface Grant {
  who: Person;
  nonce: string | null;
  challenge: string | null;
  redirectUri: string;
}

/** One sign-in on a phone. Each renewal replaces its refresh token; an old one that comes again ends it altogether. */
interface PhoneSignIn {
  who: Person;
  /**
   * The one refresh token that still works, or null once the sign-in has ended.
   */
  latest: string | null;
}

/** Sign-in with redirect or code, silent renewal, user info, keys and logout, as the web client asks for them. */
export function identityProvider(tokens: Tokens, appUrl: () => string) {
  const sessions = new Map<string, Person>();
  const codes = new Map<string, Grant>();
  const refreshTokens = new Map<string, PhoneSignIn>();

  // From `a=1; session=abc` it takes `abc`. The start of the pattern keeps a cookie whose name
  // merely ends in `session` from matching.
  const sessionId = ({ headers }: Call) => /(?:^|; )session=([^;]+)/.exec(headers.cookie ?? '')?.[1] ?? '';
  function openSession(who: Person): string {
    const id = randomUUID();
    sessions.set(id, who);
    return id;
  }
  /** Good for one renewal, which brings the next. Whoever misses that answer has to sign in again. */
  function newRefreshToken(who: Person, signIn: PhoneSignIn = { who, latest: null }): string {
    const token = randomUUID();
    // Replaced tokens stay in the map and share the same sign-in object, which is how `exchange`
    // notices one that comes again.
    refreshTokens.set(token, signIn);
    signIn.latest = token;
    return token;
  }
  // The slash after the app's address matters: without it, an address on port 8080 would also pass
  // for an app on port 80. `appUrl` is called for each check, so its value may change.
  const isOurs = (address: string | null): address is string =>
    !!address &&
    (address === appUrl() ||
      address.startsWith(`${appUrl()}/`) ||
      address.startsWith(`${packageIdentifier}://`));

  function answerFor(query: URLSearchParams, who: Person): Record<string, string> {
    const state = query.get('state');
    const common: Record<string, string> = state ? { state } : {};
    if (query.get('response_type') === 'code') {
      const code = randomUUID();
      codes.set(code, {
        who,
        nonce: query.get('nonce'),
        challenge: query.get('code_challenge'),
        redirectUri: query.get('redirect_uri')!,
      });
      return { code, ...common };
    }
    // `expires_in` becomes text because the answer may be written into an address, where only
    // strings fit.
    const { expires_in, ...rest } = tokens.issue(who, query.get('nonce'));
    return { ...rest, expires_in: String(expires_in), scope: query.get('scope') ?? 'openid', ...common };
  }

  /** Hands the answer over in the way that was asked for. */
  function handOver(query: URLSearchParams, answer: Record<string, string>, headers = {}): Reply {
    const target = query.get('redirect_uri')!;
    if (query.get('response_mode') === 'web_message')
      return html(messagePage(answer, new URL(target).origin));
    // Tokens go behind `#`, a part that browsers don't send to a server. A code goes into the
    // query, joined with `&` if the address already has one and with `?` otherwise.
    const separator = query.get('response_type') !== 'code' ? '#' : target.includes('?') ? '&' : '?';
    return redirect(target + separator + new URLSearchParams(answer), headers);
  }

  function authorize(call: Call): Reply {
    const { query } = call;
    if (query.get('client_id') !== clientId) return html('<p>Unbekannte Anwendung.</p>', 400);
    // Tokens go nowhere but to the app.
    if (!isOurs(query.get('redirect_uri'))) return html('<p>Unbekannte Rücksprungadresse.</p>', 400);
    const chosen = findPerson(query.get('person'));
    // Looked at before the session, so choosing a person on the page also works while somebody
    // else is signed in; the new cookie then replaces the old one.
    if (chosen)
      return handOver(query, answerFor(query, chosen), {
        'set-cookie': `session=${openSession(chosen)}; Path=/; HttpOnly; SameSite=Lax`,
      });
    const known = sessions.get(sessionId(call));
    if (known && query.get('prompt') !== 'login') return handOver(query, answerFor(query, known));
    // With `none` the app asks not to show a page, as in a hidden frame, so it gets an error
    // through the usual hand-over. With `login` the page appears even if a session is known.
    if (query.get('prompt') !== 'none') return html(signInPage(query));
    const state = query.get('state');
    const error = { error: 'login_required', error_description: 'Login required', ...(state && { state }) };
    return handOver(query, error);
  }

  function exchange(call: Call): Reply {
    const given: Record<string, string> = call.headers['content-type']?.includes('json')
      ? JSON.parse(call.body)
      : Object.fromEntries(new URLSearchParams(call.body));
    const refused = json({ error: 'invalid_grant', error_description: 'Invalid grant' }, 403);
    // With a `signIn` the new refresh token continues that sign-in; without one, as for a code, it
    // begins another.
    const issue = (who: Person, nonce: string | null = null, signIn?: PhoneSignIn) =>
      json({ ...tokens.issue(who, nonce), refresh_token: newRefreshToken(who, signIn) });
    if (given['grant_type'] === 'refresh_token') {
      const signIn = refreshTokens.get(given['refresh_token']);
      if (signIn?.latest === given['refresh_token']) return issue(signIn.who, null, signIn);
      // Say R1 was renewed to R2, so `latest` is R2. If R1 comes again, `latest` becomes null, and
      // from then on R2 is refused too.
      if (signIn) signIn.latest = null;
      return refused;
    }
    const grant = codes.get(given['code']);
    // Removed before the checks, so a code is used up even by an attempt that fails.
    codes.delete(given['code']);
    const digest = createHash('sha256')
      .update(given['code_verifier'] ?? '')
      .digest('base64url');
    if (!grant || grant.redirectUri !== given['redirect_uri']) return refused;
    // The digest of the verifier must equal the challenge from the start of the sign-in; a grant
    // without a challenge is refused as well.
    return grant.challenge && grant.challenge === digest ? issue(grant.who, grant.nonce) : refused;
  }

  function logout(call: Call): Reply {
    // Ends the browser session only; the refresh tokens stay as they are, unlike in `endSessions`.
    sessions.delete(sessionId(call));
    const target = call.query.get('returnTo');
    const headers = { 'set-cookie': 'session=; Path=/; Max-Age=0' };
    if (!target) return { status: 200, type: 'text/plain', body: 'OK', headers };
    return isOurs(target) ? redirect(target, headers) : html('<p>Unbekannte Rücksprungadresse.</p>', 400);
  }

  function userInfo(call: Call): Reply {
    const who = tokens.holder(bearerToken(call.headers));
    return who ? json({ sub: who.profile.user_id, ...who.profile }) : json({ error: 'invalid_token' }, 401);
  }

  const routes: Record<string, (call: Call) => Reply> = {
    'GET /authorize': authorize,
    'POST /oauth/token': exchange,
    'GET /userinfo': userInfo,
    'GET /v2/logout': logout,
    'GET /.well-known/jwks.json': () => json(tokens.publicKeys),
  };
  return {
    // Null means that no route fits, which leaves the answer to the caller.
    answer: (call: Call): Reply | null => routes[`${call.method} ${call.path}`]?.(call) ?? null,
    openSession,
    newRefreshToken,
    // Afterwards neither a session cookie nor a refresh token issued before leads to a person;
    // codes not yet redeemed remain.
    endSessions: () => {
      sessions.clear();
      refreshTokens.clear();
    },
  };
}
