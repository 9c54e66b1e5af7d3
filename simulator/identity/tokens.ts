import { createHash, createSign, createVerify, generateKeyPairSync, randomUUID } from 'node:crypto';
import { audience, clientId } from '../deployment';
import { type Person, findPerson } from './people';

// One key for the process: making it costs a tenth of a second, and every test starts a simulator.
const { privateKey, publicKey } = generateKeyPairSync('rsa', { modulusLength: 2048 });
const keyId = 'simulator';

export const signingKeys = {
  keys: [{ ...publicKey.export({ format: 'jwk' }), kid: keyId, alg: 'RS256', use: 'sig' }],
};

const encoded = (value: object) => Buffer.from(JSON.stringify(value)).toString('base64url');

function signed(claims: object): string {
  const text = `${encoded({ alg: 'RS256', typ: 'JWT', kid: keyId })}.${encoded(claims)}`;
  return `${text}.${createSign('RSA-SHA256').update(text).sign(privateKey, 'base64url')}`;
}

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

  issue(who: Person, nonce?: string | null, seconds = this.seconds): IssuedTokens {
    const iat = Math.floor(Date.now() / 1000);
    const common = { iss: this.issuer, sub: who.profile.user_id, iat, exp: iat + seconds };
    const access_token = signed({
      ...common,
      aud: audience,
      azp: clientId,
      jti: randomUUID(),
      generation: this.generation,
    });
    // The web client compares this half digest, or it refuses the access token.
    const at_hash = createHash('sha256').update(access_token).digest().subarray(0, 16).toString('base64url');
    const { name, email } = who.profile;
    const id_token = signed({ ...common, aud: clientId, at_hash, name, email, ...(nonce && { nonce }) });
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
    if (!check.verify(publicKey, signature, 'base64url')) return null;
    const claims = JSON.parse(Buffer.from(body, 'base64url').toString());
    if (claims.iss !== this.issuer || claims.aud !== audience) return null;
    if (claims.exp * 1000 <= Date.now() || claims.generation !== this.generation) return null;
    return findPerson(claims.sub);
  }
}
