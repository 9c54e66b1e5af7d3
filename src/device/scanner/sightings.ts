import type { ScannedCode } from './code-reader';

/**
 * A code that stays in view is one scan, however long the driver holds it there. Containers stand close together, and a
 * shaking hand soon has the last one in view again, or the sign beside them, which would interrupt him each time. Where the
 * page waits for a QR code, he means the one that he holds up once more.
 */
const forgottenAfter = 5000;
const awaitedForgottenAfter = 1000;
const readingsBelongTogether = 1000;
/** Long enough to answer a question with the container still before the camera; weighing it takes longer. */
const heldThroughPauseOf = 15_000;

/** Whom the codes are for. */
export interface ScanningPage {
  /** Any object that stays the same as long as the page does. */
  readonly identity: object;
  /** Whether a code counts here that has been in view since another page had it. */
  asksFor(code: ScannedCode): boolean;
  /** Whether it waits for a QR code. On the others containers are scanned. */
  readonly awaitsQrCode: boolean;
}

/** A code in view. */
interface Sighting {
  readonly code: ScannedCode;
  at: number;
  /** The pages that have had it. */
  readonly pages: WeakSet<object>;
}

const lasting = ({ symbology }: ScannedCode, page: ScanningPage) =>
  symbology === 'qr' && page.awaitsQrCode ? awaitedForgottenAfter : forgottenAfter;

const keyOf = ({ symbology, data }: ScannedCode) => `${symbology} ${data}`;

/** Tells a new code from one that is still in view, and a reading from a misreading. */
export class Sightings {
  private readonly known = new Map<string, Sighting>();
  /** How many readings in a row have had each code that needs several. */
  private last = { readings: new Map<string, number>(), at: -Infinity };
  private lookedAt = -Infinity;

  /** Whether a code waits for more pictures to confirm it. */
  undecided = false;

  /**
   * The first code of a picture that is new to this page. The others wait for their turn.
   *
   * A driver answers a question with the phone still over the code, and the code that has led to another page is often still
   * in view there: neither is a second scan, unless it is what the other page asks for.
   */
  take(codes: readonly ScannedCode[], now: number, page: ScanningPage): ScannedCode | undefined {
    const before = now - this.last.at <= readingsBelongTogether ? this.last.readings : undefined;
    // A sign that is read in each picture mustn't part the readings of the label beside it.
    const doubtful = codes.filter(({ certainAfter }) => certainAfter > 1).map(keyOf);
    const readings = new Map(doubtful.map((key) => [key, (before?.get(key) ?? 0) + 1]));
    if (doubtful.length) this.last = { readings, at: now };
    this.lookedAt = now;
    this.undecided = false;
    let fresh: ScannedCode | undefined;
    for (const code of codes) {
      const key = keyOf(code);
      let sighting = this.known.get(key);
      if (sighting && now - sighting.at >= lasting(code, page)) sighting = undefined;
      if (sighting) sighting.at = now;
      if (fresh || (sighting && (sighting.pages.has(page.identity) || !page.asksFor(code)))) continue;
      if ((readings.get(key) ?? 1) >= code.certainAfter) {
        fresh = code;
        this.known.set(key, { code, at: now, pages: (sighting?.pages ?? new WeakSet()).add(page.identity) });
      } else this.undecided = true;
    }
    return fresh;
  }

  /** The driver has tapped the scan button: a QR code in view counts once more. A container stays one scan. */
  forgetQrCodes(): void {
    for (const [key, { code }] of this.known) if (code.symbology === 'qr') this.known.delete(key);
  }

  /**
   * Nobody looked during a pause. A code that was in view before and is again right after it never left and must still
   * be known. One that had left before is a new scan: the driver would get no answer, however long he held it.
   */
  resume(now: number, page: ScanningPage): void {
    for (const [key, sighting] of this.known) {
      if (now - sighting.at > heldThroughPauseOf) this.known.delete(key);
      else if (this.lookedAt - sighting.at <= readingsBelongTogether) {
        const seenAt = now - lasting(sighting.code, page) + readingsBelongTogether;
        sighting.at = Math.max(sighting.at, seenAt);
      }
    }
  }
}
