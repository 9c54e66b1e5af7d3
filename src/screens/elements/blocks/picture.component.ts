import {
  ChangeDetectionStrategy,
  Component,
  ViewEncapsulation,
  computed,
  inject,
  input,
} from '@angular/core';
import { DomSanitizer } from '@angular/platform-browser';
import { IonIcon } from '@ionic/angular/ion-icon';
import { firstPictures } from '../first-icons';

/**
 * A picture by its file name below "assets/tesk/icons/" ("lkw.svg"), or an icon by its name in `icons.ts`
 * ("ios-alert"). It takes the colour of the text around it. Screen readers pass over it: the text beside it has to say
 * the same.
 *
 * Those of the first screen are drawn here and now: with an element of the widget kit for each, they were an eighth
 * of the whole start.
 */
@Component({
  selector: 'app-picture',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [IonIcon],
  template: `@if (drawing(); as svg) {
      <span aria-hidden="true" [innerHTML]="svg"></span>
    } @else {
      <ion-icon aria-hidden="true" [src]="src()" [name]="src() ? undefined : name()" />
    }`,
  // What a drawing brings along has no mark of this component. The rules for strokes are those of the icon package.
  encapsulation: ViewEncapsulation.None,
  styles: `
    app-picture {
      display: inline-flex;
      svg {
        display: block;
        width: 1em;
        height: 1em;
        fill: currentColor;
      }
      .ionicon {
        stroke: currentColor;
      }
      .ionicon-fill-none {
        fill: none;
      }
      .ionicon-stroke-width {
        stroke-width: 32px;
      }
    }
  `,
})
export class PictureComponent {
  readonly name = input.required<string>();

  private readonly sanitizer = inject(DomSanitizer);
  protected readonly drawing = computed(() => {
    const svg = firstPictures[this.name()];
    return svg && this.sanitizer.bypassSecurityTrustHtml(svg);
  });
  protected readonly src = computed(() =>
    this.name().endsWith('.svg') ? `./assets/tesk/icons/${this.name()}` : undefined,
  );
}
