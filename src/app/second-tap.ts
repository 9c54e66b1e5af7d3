const gloveTapsAgainWithin = 300;
const fingertip = 40;

/**
 * A glove often taps twice. Where the first tap has put something else under the finger, the second would press that:
 * after the home screen's works button it chose the works that happened to lie there in the list.
 */
export function ignoreSecondTaps(): void {
  let first = { timeStamp: -Infinity, clientX: 0, clientY: 0, target: undefined as EventTarget | undefined };
  addEventListener(
    'click',
    (event) => {
      const { timeStamp, clientX, clientY, isTrusted } = event;
      if (!isTrusted) return;
      const [target] = event.composedPath();
      const later = timeStamp - first.timeStamp;
      // A label hands its own tap on to its switch, at the same moment.
      const again =
        later > 0 &&
        later < gloveTapsAgainWithin &&
        Math.hypot(clientX - first.clientX, clientY - first.clientY) < fingertip;
      if (again && target !== first.target) {
        event.preventDefault();
        event.stopImmediatePropagation();
      } else first = { timeStamp, clientX, clientY, target };
    },
    { capture: true },
  );
}
