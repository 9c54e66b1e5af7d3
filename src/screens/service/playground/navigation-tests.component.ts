/*
 * Draws a button for each test of the given groups and runs the pressed one against the router.
 * The test itself says which pages to open, whether to wait for each of them and whether to call
 * from inside the zone.
 */
import { ChangeDetectionStrategy, Component, NgZone, inject, input } from '@angular/core';
import { Router } from '@angular/router';
import { ActionButtonComponent } from '../../elements/blocks/action-button.component';
import type { NavigationTest, TestPage } from './navigation-tests';

/** The buttons of a test page. They ask the router itself: the app's own navigation would hide what it answers. */
@Component({
  selector: 'app-navigation-tests',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [ActionButtonComponent],
  template: `@for (group of groups(); track group.heading) {
    <section>
      <h2 class="TESK-T6">{{ group.heading }}</h2>
      @for (test of group.tests; track test.label) {
        <app-action-button (pressed)="run(test)">{{ test.label }}</app-action-button>
      }
    </section>
  }`,
  styles: `
    section {
      padding: 12px 16px;
      text-align: center;
    }
    section:nth-child(-n + 3) {
      border-bottom: 1px solid var(--line);
    }
    h2 {
      margin: 0;
    }
    app-action-button {
      display: block;
      margin-top: 12px;
    }
  `,
})
export class NavigationTestsComponent {
  readonly groups = input.required<TestPage['groups']>();

  private readonly router = inject(Router);
  private readonly zone = inject(NgZone);

  protected async run({ pages, waits, inZone }: NavigationTest): Promise<void> {
    for (const page of pages) {
      // Wrapped in a function so that the navigation starts inside zone.run when the test asks for
      // it. The leading slash makes the address absolute: 'playground/info' opens
      // '/playground/info' from any page.
      const open = () => this.router.navigateByUrl(`/${page}`);
      const opened = inZone ? this.zone.run(open) : open();
      // Without this wait the navigations of a circle begin in one go, and the router lets a later
      // one supersede those still running.
      if (waits) await opened;
    }
  }
}
