import { ChangeDetectionStrategy, Component } from '@angular/core';

/** The home screen's panel for the test harness. */
@Component({
  selector: 'app-home-page-test-component',
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: 'HOME PAGE TEST',
})
export class HomePageTestComponent {}
