import { Component, inject, input } from '@angular/core';
import { Store } from '@ngrx/store';
import { getTranslationInfoSichtbar } from '../../../state/lang';
import { type TextValues, Texts } from './texts';

/** A text of the module's dictionary; while the translation-info switch is on, its key stands below it. */
@Component({
  selector: 'app-text',
  template: `<span [innerHTML]="texts.markup(key(), values())"></span>
    @if (showKey()) {
      <p class="TESK-Language">{{ key() }}</p>
    }`,
})
export class TextComponent {
  readonly key = input.required<string>();
  readonly values = input<TextValues>({});

  protected readonly texts = inject(Texts);
  protected readonly showKey = inject<Store<object>>(Store).selectSignal(getTranslationInfoSichtbar);
}
