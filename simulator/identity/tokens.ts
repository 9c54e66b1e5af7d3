import { createHash, createSign, generateKeyPairSync, randomUUID } from 'node:crypto';
import type { Person } from './people';

// One key for the process: making it costs a tenth of a second, and every test starts a simulator.
const { privateKey, publicKey } = generateKeyPairSync('rsa', { modulusLength: 2048 });
const keyId = 'simulator';

export const signingKeys = {
  keys: [{ ...publicKey.export({ format: 'jwk' }), kid: keyId, alg: 'RS256', use: 'sig' }],
};

const encoded = (value: object) => Buffer.from(JSON.stringify(value)).toString('base64url');

export function signed(claims: object): string {
  const text = `${encoded({ alg: 'RS256', typ: 'JWT', kid: keyId })}.${encoded(claims)}`;
  return `${text}.${createSign('RSA-SHA256').update(text).sign(privateKey, 'base64url')}`;
}

export interface IssuedTokens {
  access_token: string;
  id_token: string;
  expires_in: number;
  token_type: 'Bearer';
}

interface Request {
  issuer: string;
  clientId: string;
  audience: string;
  nonce?: string | null;
  seconds: number;
}

export function issueTokens(
  who: Person,
  { issuer, clientId, audience, nonce, seconds }: Request,
): IssuedTokens {
  const iat = Math.floor(Date.now() / 1000);
  const common = { iss: issuer, sub: who.profile.user_id, iat, exp: iat + seconds };
  const access_token = signed({ ...common, aud: audience, azp: clientId, jti: randomUUID() });
  // The web client compares this half digest, or it refuses the access token.
  const at_hash = createHash('sha256').update(access_token).digest().subarray(0, 16).toString('base64url');
  const id_token = signed({
    ...common,
    aud: clientId,
    at_hash,
    ...(nonce ? { nonce } : {}),
    name: who.profile.name,
    email: who.profile.email,
  });
  return { access_token, id_token, expires_in: seconds, token_type: 'Bearer' };
}
