import { ChangeDetectionStrategy, Component, input } from '@angular/core';

/** Opens and closes its content. What is closed keeps its state, but can't be reached by finger or keyboard. */
@Component({
  selector: 'app-collapsible',
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `<div class="wrap-collabsible" [class.open]="open()">
    <div class="collapsible-content" [inert]="!open()"><ng-content /></div>
  </div>`,
  styles: `
    :host {
      display: flex;
      flex-direction: column;
      min-height: 0;
    }
    .wrap-collabsible {
      display: grid;
      min-height: 0;
      grid-template-rows: 0fr;
      max-height: 1000px;
      overflow: hidden;
      transition: grid-template-rows 0.25s ease-in-out;
    }
    .open {
      grid-template-rows: 1fr;
    }
    .collapsible-content {
      min-height: 0;
      overflow: auto;
      overscroll-behavior: contain;
    }
  `,
})
export class CollapsibleComponent {
  readonly open = input.required<boolean>();
}
