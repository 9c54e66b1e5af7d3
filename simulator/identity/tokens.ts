import {
  type KeyObject,
  createHash,
  createPrivateKey,
  createPublicKey,
  createSign,
  createVerify,
  generateKeyPairSync,
  randomUUID,
} from 'node:crypto';
import { existsSync, mkdirSync, readFileSync, writeFileSync } from 'node:fs';
import { dirname } from 'node:path';
import { audience, clientId } from '../deployment';
import { type Person, findPerson } from './people';

const keyId = 'simulator';
const newKey = () => generateKeyPairSync('rsa', { modulusLength: 2048 }).privateKey;
let ofProcess: KeyObject | undefined;

/**
 * A key kept in a file outlives the process: a browser that signed in yesterday stays signed in today. Without a
 * file there is one for the process, as making it costs a tenth of a second and every test starts a simulator.
 */
export function signingKey(file?: string): KeyObject {
  if (!file) return (ofProcess ??= newKey());
  if (existsSync(file)) return createPrivateKey(readFileSync(file));
  const key = newKey();
  mkdirSync(dirname(file), { recursive: true });
  writeFileSync(file, key.export({ type: 'pkcs8', format: 'pem' }), { mode: 0o600 });
  return key;
}

const encoded = (value: object) => Buffer.from(JSON.stringify(value)).toString('base64url');

export interface IssuedTokens {
  access_token: string;
  id_token: string;
  expires_in: number;
  token_type: 'Bearer';
}

/** Issues and checks the tokens of one simulator. */
export class Tokens {
  issuer = '';
  /** How long the next tokens are valid. */
  seconds = 86_400;
  private generation = 0;
  private readonly publicKey: KeyObject;

  constructor(private readonly key: KeyObject) {
    this.publicKey = createPublicKey(key);
  }

  get publicKeys() {
    const key = this.publicKey.export({ format: 'jwk' });
    return { keys: [{ ...key, kid: keyId, alg: 'RS256', use: 'sig' }] };
  }

  private signed(claims: object): string {
    const text = `${encoded({ alg: 'RS256', typ: 'JWT', kid: keyId })}.${encoded(claims)}`;
    return `${text}.${createSign('RSA-SHA256').update(text).sign(this.key, 'base64url')}`;
  }

  issue(who: Person, nonce?: string | null, seconds = this.seconds): IssuedTokens {
    const iat = Math.floor(Date.now() / 1000);
    const common = { iss: this.issuer, sub: who.profile.user_id, iat, exp: iat + seconds };
    const access_token = this.signed({
      ...common,
      aud: audience,
      azp: clientId,
      jti: randomUUID(),
      generation: this.generation,
    });
    // The web client compares this half digest, or it refuses the access token.
    const at_hash = createHash('sha256').update(access_token).digest().subarray(0, 16).toString('base64url');
    const { name, email } = who.profile;
    const id_token = this.signed({ ...common, aud: clientId, at_hash, name, email, ...(nonce && { nonce }) });
    return { access_token, id_token, expires_in: seconds, token_type: 'Bearer' };
  }

  /** No token issued so far is accepted any longer, whatever the phones believe. */
  expireAll(): void {
    this.generation++;
  }

  /** Whose access token it is, or null when it is none of ours or no longer valid. */
  holder(token: string | null | undefined): Person | null {
    const [head, body, signature] = token?.split('.') ?? [];
    if (!signature) return null;
    const check = createVerify('RSA-SHA256').update(`${head}.${body}`);
    if (!check.verify(this.publicKey, signature, 'base64url')) return null;
    const claims = JSON.parse(Buffer.from(body, 'base64url').toString());
    if (claims.iss !== this.issuer || claims.aud !== audience) return null;
    if (claims.exp * 1000 <= Date.now() || claims.generation !== this.generation) return null;
    return findPerson(claims.sub);
  }
}
