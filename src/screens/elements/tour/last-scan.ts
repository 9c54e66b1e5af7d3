export interface LastScan {
  number: string;
  customer: string | null;
  /** Scanned on this phone, not yet part of the tour. */
  pending: boolean;
}

/** Which scan the last-scan line shows: the one just made, until the tour holds it. */
export function lastScan(
  made: string | null | undefined,
  madeCustomer: string | null | undefined,
  recorded: string | null | undefined,
  recordedCustomer: string | null | undefined,
): LastScan | null {
  if (made && made !== recorded) return { number: made, customer: madeCustomer ?? null, pending: true };
  return recorded ? { number: recorded, customer: recordedCustomer ?? null, pending: false } : null;
}
