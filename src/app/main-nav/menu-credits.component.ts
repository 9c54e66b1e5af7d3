import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { ScannerService } from '../../device/scanner/scanner.service';
import { appVersion } from '../../environments/environment';
import { MainNavService } from '../../state/main-nav.service';
import { MenuActions } from './menu-actions';

/** The strip below the menu. Two of its lines hide tools of ours from the drivers behind several taps. */
@Component({
  selector: 'app-menu-credits',
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <!-- eslint-disable @angular-eslint/template/click-events-have-key-events, @angular-eslint/template/interactive-supports-focus -->
    <p (click)="countForCleanApp()">Vexo Container</p>
    <p>support&#64;vexo.example</p>
    <p>© Vexo</p>
    <p (click)="countForRequestStack()">Version {{ appVersion }}</p>
  `,
  styles: `
    :host {
      display: block;
      padding-bottom: var(--ion-safe-area-bottom, 0);
      background: var(--dark);
      color: var(--on-dark);
      text-align: center;
      font-size: 14px;
    }
    p {
      margin: 0;
      padding: 3px 0;
    }
    p:first-child {
      padding-top: 10px;
    }
    p:last-child {
      padding-bottom: 10px;
    }
  `,
})
export class MenuCreditsComponent {
  private readonly scanner = inject(ScannerService);
  private readonly nav = inject(MainNavService);
  private readonly actions = inject(MenuActions);
  private counterForCleanApp = 0;
  private counterForRequestStack = 0;

  protected readonly appVersion = appVersion;

  /** Taps count only within one opening of the menu. */
  restart(): void {
    this.counterForCleanApp = 0;
    this.counterForRequestStack = 0;
  }

  protected countForCleanApp(): void {
    this.scanner.scanStop();
    this.counterForCleanApp++;
    // The count is not set back here: after the second tap every further one opens the page again,
    // until restart().
    if (this.counterForCleanApp >= 2) this.actions.open('playground');
  }

  protected countForRequestStack(): void {
    this.scanner.scanStop();
    this.counterForRequestStack++;
    // Taps one to three end here. The fourth toggles and starts again from 0, so four more taps
    // toggle back within the same opening.
    if (this.counterForRequestStack < 4) return;
    this.nav.toggleShowCache();
    this.counterForRequestStack = 0;
  }
}
