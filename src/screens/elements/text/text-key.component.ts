import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { Store } from '@ngrx/store';
import { getTranslationInfoSichtbar } from '../../../state/lang';
import { type TextRef, keyOf } from './texts';

/** The key line of a text that stands elsewhere, for instance in a button. */
@Component({
  selector: 'app-text-key',
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `@if (visible()) {
    <p class="TESK-Language">{{ name() }}</p>
  }`,
})
export class TextKeyComponent {
  readonly key = input.required<TextRef>();

  protected readonly name = computed(() => keyOf(this.key()));
  protected readonly visible = inject<Store<object>>(Store).selectSignal(getTranslationInfoSichtbar);
}
