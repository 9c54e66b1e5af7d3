import type { ScannedCode } from './code-reader';

/** A code that stays in view is one scan, however long the driver holds it there. */
const forgottenAfter = 5000;
const readingsBelongTogether = 1000;

/** Tells a new code from one that is still in view, and a reading from a misreading. */
export class Sightings {
  private readonly reported = new Map<string, number>();
  private readonly readOnce = new Map<string, number>();

  /** Whether a code waits for its second reading. */
  get undecided(): boolean {
    return this.readOnce.size > 0;
  }

  /** The first code of a picture that the driver hasn't been told of. The others wait for their turn. */
  take(codes: readonly ScannedCode[], now: number): ScannedCode | undefined {
    for (const [key, read] of this.readOnce) {
      if (now - read > readingsBelongTogether) this.readOnce.delete(key);
    }
    let fresh: ScannedCode | undefined;
    for (const code of codes) {
      const key = `${code.symbology} ${code.data}`;
      if (now - (this.reported.get(key) ?? -Infinity) < forgottenAfter) {
        this.reported.set(key, now);
      } else if (!fresh && this.isCertain(code, key, now)) {
        fresh = code;
        this.readOnce.clear();
        this.reported.set(key, now);
      }
    }
    return fresh;
  }

  /** Nobody looked during a pause. After a long one a code that never left must still be known. */
  resume(now: number): void {
    for (const [key, seen] of this.reported) {
      this.reported.set(key, Math.max(seen, now - forgottenAfter + readingsBelongTogether));
    }
  }

  /**
   * The one check digit of a bar code lets about one misreading in a thousand through when the label is creased
   * or blurred: somebody else's container. A misreading doesn't repeat. QR codes correct themselves.
   */
  private isCertain(code: ScannedCode, key: string, now: number): boolean {
    if (code.symbology === 'qr' || this.readOnce.has(key)) return true;
    this.readOnce.set(key, now);
    return false;
  }
}
