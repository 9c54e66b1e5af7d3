/*
 * Opens an action sheet with the functions on offer at this moment and carries out the one the
 * user picks. On a tap, entries receives the tour, its commands, the selected customer, the
 * sorting and the two view flags, and returns the buttons to show. Each button keeps its outcome,
 * which choose turns into a store action, a navigation or an event for the parent.
 */
import { ChangeDetectionStrategy, Component, inject, input, output } from '@angular/core';
import { ActionSheetController } from '@ionic/angular/action-sheet-controller';
import { Store } from '@ngrx/store';
import { Navigation } from '../../state/navigation';
import { getKundenSelected, getTour, getTourCommands, getZyklusSortierung } from '../../state/selectors';
import { PictureComponent } from '../elements/blocks/picture.component';
import { Texts } from '../elements/text/texts';
import { type Outcome, entries } from './entries';

/** The button in the footer that opens the menu of a tour's functions. */
@Component({
  selector: 'app-tour-actions',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [PictureComponent],
  template: `<button
    type="button"
    class="TESK-Toolbar-Bottom-Button"
    [attr.aria-label]="texts.text('Label_funktionen')"
    (click)="showFunctions()"
  >
    <app-picture name="ios-more" />
  </button>`,
})
export class TourActionsComponent {
  /**
   * The parent owns both flags. They are only read here, and a change is requested through the
   * matching event.
   */
  readonly showSearch = input.required<boolean>();
  readonly showContainerList = input.required<boolean>();
  readonly showSearchEvent = output<boolean>();
  readonly showContainerListEvent = output<boolean>();

  private readonly sheets = inject(ActionSheetController);
  private readonly navigation = inject(Navigation);
  private readonly store = inject<Store<object>>(Store);
  private readonly tour = this.store.selectSignal(getTour);
  private readonly commands = this.store.selectSignal(getTourCommands);
  private readonly kunde = this.store.selectSignal(getKundenSelected);
  private readonly sortierung = this.store.selectSignal(getZyklusSortierung);

  protected readonly texts = inject(Texts);

  protected async showFunctions(): Promise<void> {
    // The signals are read once per tap, so an open sheet does not follow later changes in the
    // store.
    const offered = entries({
      tour: this.tour(),
      commands: this.commands(),
      kunde: this.kunde(),
      sortierung: this.sortierung(),
      showSearch: this.showSearch(),
      showContainerList: this.showContainerList(),
    });
    const sheet = await this.sheets.create({
      header: this.texts.text('Label_funktionen'),
      buttons: offered.map(({ key, icon, role, ...outcome }) => ({
        text: this.texts.text(key),
        icon,
        role,
        // outcome is what remains of an entry without key, icon and role. The handler returns
        // undefined; Ionic would keep the sheet open only on false.
        handler: () => this.choose(outcome),
      })),
    });
    await sheet.present();
  }

  /**
   * The parts are independent: one entry may dispatch an action and then open a dialog as well.
   */
  private choose({ action, dialog, showSearch, showContainerList }: Outcome): void {
    if (action) this.store.dispatch(action);
    if (dialog) void this.navigation.open(['saubere-waesche', 'dialoge', ...dialog]);
    // false is a real request to hide, so the test is for undefined and not for truth.
    if (showSearch !== undefined) this.showSearchEvent.emit(showSearch);
    if (showContainerList !== undefined) this.showContainerListEvent.emit(showContainerList);
  }
}
