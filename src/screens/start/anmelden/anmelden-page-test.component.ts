import { ChangeDetectionStrategy, Component } from '@angular/core';

/** The login page's panel for the test harness. */
@Component({
  selector: 'app-anmelden-page-test-component',
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: ' ANMELDEN TEST PAGE ',
})
export class AnmeldenPageTestComponent {}
