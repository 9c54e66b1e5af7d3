import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { TextKeyComponent } from './text-key.component';
import { type TextRef, type TextValues, Texts, keyOf } from './texts';

/** A text of the module's dictionary; while the translation-info switch is on, its key stands below it. */
@Component({
  selector: 'app-text',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [TextKeyComponent],
  template: `@if (marked()) {
      <span [innerHTML]="markup()"></span>
    } @else {
      <span>{{ markup() }}</span>
    }
    @if (keyLine()) {
      <app-text-key [key]="key()" />
    }`,
})
export class TextComponent {
  readonly key = input.required<TextRef>();
  readonly values = input<TextValues>({});
  /** False where the key line has to stand elsewhere, or nowhere. */
  readonly keyLine = input(true);

  private readonly texts = inject(Texts);
  protected readonly markup = computed(() => {
    const key = this.key();
    return this.texts.markup(keyOf(key), typeof key === 'string' ? this.values() : key[1]);
  });
  /** Few texts are. Parsing the others as markup would be a good part of the first screen's work. */
  protected readonly marked = computed(() => /[<&]/.test(this.markup()));
}
