import type { ScannedCode } from './code-reader';

/** A code that stays in view is one scan, however long the driver holds it there. */
const forgottenAfter = 5000;
const readingsBelongTogether = 1000;
/** Long enough to answer a question with the container still before the camera; weighing it takes longer. */
const heldThroughPauseOf = 15_000;

/** Tells a new code from one that is still in view, and a reading from a misreading. */
export class Sightings {
  private readonly reported = new Map<string, number>();
  private last = { codes: new Set<string>(), at: -Infinity };
  private lookedAt = -Infinity;

  /** Whether a code waits for the picture that confirms it. */
  undecided = false;

  /**
   * The first code of a picture that the driver hasn't been told of. The others wait for their turn.
   *
   * The one check digit of a bar code lets about one misreading in a thousand through when the label is creased or
   * blurred: somebody else's container. So two readings in a row have to agree. QR codes correct themselves.
   */
  take(codes: readonly ScannedCode[], now: number): ScannedCode | undefined {
    const confirmed = now - this.last.at <= readingsBelongTogether ? this.last.codes : new Set<string>();
    const key = ({ symbology, data }: ScannedCode) => `${symbology} ${data}`;
    if (codes.length) this.last = { codes: new Set(codes.map(key)), at: now };
    this.lookedAt = now;
    this.undecided = false;
    let fresh: ScannedCode | undefined;
    for (const code of codes) {
      const seen = this.reported.get(key(code)) ?? -Infinity;
      if (now - seen < forgottenAfter) this.reported.set(key(code), now);
      else if (fresh) continue;
      else if (code.symbology === 'qr' || confirmed.has(key(code))) fresh = code;
      else this.undecided = true;
    }
    if (fresh) this.reported.set(key(fresh), now);
    return fresh;
  }

  /**
   * The camera moves on from another page. The container that led here is often still in view, and no second scan;
   * a QR code may well be what this page asks for.
   */
  follow(before: Sightings): void {
    this.lookedAt = before.lookedAt;
    for (const [key, seen] of before.reported) if (key.startsWith('code128 ')) this.reported.set(key, seen);
  }

  /**
   * Nobody looked during a pause. A code that was in view before and is again right after it never left and must still
   * be known. One that had left before is a new scan: the driver would get no answer, however long he held it.
   */
  resume(now: number): void {
    for (const [key, seen] of this.reported) {
      if (now - seen > heldThroughPauseOf) this.reported.delete(key);
      else if (this.lookedAt - seen <= readingsBelongTogether)
        this.reported.set(key, Math.max(seen, now - forgottenAfter + readingsBelongTogether));
    }
  }
}
