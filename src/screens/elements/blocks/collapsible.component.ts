import { Component, input } from '@angular/core';

/** Opens and closes its content. What is closed keeps its state, but can't be reached by finger or keyboard. */
@Component({
  selector: 'app-collapsible',
  template: `<div class="wrap-collabsible" [class.open]="open()">
    <div class="collapsible-content" [inert]="!open()"><ng-content /></div>
  </div>`,
  styles: `
    .wrap-collabsible {
      display: grid;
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
      overflow: hidden;
    }
  `,
})
export class CollapsibleComponent {
  readonly open = input.required<boolean>();
}
