import { Directive, type Signal, linkedSignal, signal, untracked } from '@angular/core';

/**
 * A page that stays as the driver left it while he visits a customer; the page names it in its `hostDirectives`. The visit
 * narrows everything to that customer: a list that followed would be at its top again when he comes back.
 */
@Directive({ host: { '(ionViewWillEnter)': 'shown.set(true)', '(ionViewWillLeave)': 'shown.set(false)' } })
export class KeptPage {
  protected readonly shown = signal(true);

  /** The value as it is or, until the driver is back, as he left it; what comes only after he has left, as it came. */
  keep<Value>(value: Signal<Value>): Signal<Value> {
    return linkedSignal<{ now: Value } | null, Value>({
      source: () => (this.shown() ? { now: value() } : null),
      computation: (shown, before) => (shown ? shown.now : before ? before.value : untracked(value)),
    });
  }
}
