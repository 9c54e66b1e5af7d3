/*
 * Opens an action sheet with the functions that fit the tour's present state and carries out the
 * chosen one. The store and the two inputs are read at the tap and given to entries, which decides
 * what is offered; each entry brings its own outcome, and choose turns that into an action, a page
 * or an event. The sheet belongs to one call of showFunctions, which stays pending until it is
 * closed and then clears away what it had set up for it.
 */
import { ChangeDetectionStrategy, Component, Injector, effect, inject, input, output } from '@angular/core';
import { ActionSheetController } from '@ionic/angular/action-sheet-controller';
import { NavigationStart, Router } from '@angular/router';
import { Store } from '@ngrx/store';
import { filter } from 'rxjs';
import { Navigation } from '../../../state/navigation';
import { getKundenSelected, getTour, getTourCommands, getZyklusSortierung } from '../../../state/selectors';
import { PictureComponent } from '../blocks/picture.component';
import { Texts } from '../text/texts';
import { type Outcome, entries } from './tour-actions';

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
  readonly showSearch = input.required<boolean>();
  readonly showContainerList = input.required<boolean>();
  /**
   * Carries the wanted state, not a toggle. Nothing changes here until the parent hands the new
   * value back through showSearch, and the next menu builds its label from that.
   */
  readonly showSearchEvent = output<boolean>();
  readonly showContainerListEvent = output<boolean>();

  private readonly sheets = inject(ActionSheetController);
  private readonly router = inject(Router);
  private readonly injector = inject(Injector);
  private open = false;
  private readonly navigation = inject(Navigation);
  private readonly store = inject<Store<object>>(Store);
  private readonly tour = this.store.selectSignal(getTour);
  private readonly commands = this.store.selectSignal(getTourCommands);
  private readonly kunde = this.store.selectSignal(getKundenSelected);
  private readonly sortierung = this.store.selectSignal(getZyklusSortierung);

  protected readonly texts = inject(Texts);

  protected async showFunctions(): Promise<void> {
    // A glove taps twice, and the second menu would lie over the first one.
    if (this.open) return;
    // Set before the first await; a second tap while the sheet is still being created would
    // otherwise get through.
    this.open = true;
    // Taken once per menu. If the tour changes while the sheet is open, its entries and their
    // outcomes stay as they were offered.
    const offered = entries({
      tour: this.tour(),
      commands: this.commands(),
      kunde: this.kunde(),
      sortierung: this.sortierung(),
      showSearch: this.showSearch(),
      showContainerList: this.showContainerList(),
    });
    // A function because it is needed twice: for creating the sheet, and in the effect that renews
    // its texts.
    const content = () => ({
      header: this.texts.text('Label_funktionen'),
      buttons: offered.map(({ key, icon, role, ...outcome }) => ({
        text: this.texts.text(key),
        icon,
        role,
        // Returns nothing, which lets Ionic close the sheet; a handler that returns false would
        // keep it open.
        handler: () => this.choose(outcome),
      })),
    });
    const sheet = await this.sheets.create(content());
    // Tapped right after a start, the menu is there before its words, and would stay without them.
    const words = effect(() => void Object.assign(sheet, content()), { injector: this.injector });
    // The camera goes on: a refused scan opens its dialog, which the menu must not hide.
    const leaving = this.router.events
      .pipe(filter((event) => event instanceof NavigationStart))
      .subscribe(() => void sheet.dismiss());
    void sheet.present();
    // Resolves however the sheet is closed, by a choice, a tap beside it or a navigation, so the
    // clearing up below runs for each of them.
    await sheet.onDidDismiss();
    leaving.unsubscribe();
    // The effect hangs on the component's injector and would otherwise go on writing to closed
    // sheets, one more for every menu opened.
    words.destroy();
    this.open = false;
  }

  private choose({ action, page, showSearch, showContainerList }: Outcome): void {
    if (action) this.store.dispatch(action);
    if (page) void this.navigation.open(page);
    // Compared with undefined because false is a real choice, namely to hide the search; a plain
    // truth test would swallow it.
    if (showSearch !== undefined) this.showSearchEvent.emit(showSearch);
    if (showContainerList !== undefined) this.showContainerListEvent.emit(showContainerList);
  }
}
