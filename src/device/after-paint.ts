/** Work that may follow the driver's next picture, and would delay it otherwise. */
export function afterPaint(work: () => void, delay = 0): void {
  // Nothing is painted in the background, and no frame would ever come.
  if (document.hidden) setTimeout(work);
  else requestAnimationFrame(() => setTimeout(work, delay));
}
