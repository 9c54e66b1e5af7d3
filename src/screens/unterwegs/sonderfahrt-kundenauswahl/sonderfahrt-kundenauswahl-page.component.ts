/*
 * Lets the driver search the customers and add one to the tour. List, filter text and load state
 * all live in the store: the page dispatches what the driver types and reads the filtered list
 * back as a signal. Entering loads the customers if need be, leaving resets selection and filter,
 * and choosing a customer goes through the dialog's press method.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { IonSearchbar } from '@ionic/angular/ion-searchbar';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { Store } from '@ngrx/store';
import { ShuttleSauberUnterwegsSonderfahrtKundenhinzufuegenAction } from '../../../state/actions';
import { GetKundenAction } from '../../../state/binding-actions';
import { FilterLogistikStammKunde, SelectLogistikStammKunde } from '../../../state/entities';
import {
  getLogistikStammKundenFehler,
  getLogistikStammKundenFilterString,
  getLogistikStammKundenFiltered,
  getLogistikStammKundenLoaded,
  getLogistikStammKundenLoading,
} from '../../../state/selectors';
import { ActionButtonComponent } from '../../elements/blocks/action-button.component';
import { ChoiceListComponent } from '../../elements/blocks/choice-list.component';
import { PanelComponent } from '../../elements/blocks/panel.component';
import { DialogFrameComponent } from '../../elements/dialog/dialog-frame.component';
import { DialogPage } from '../../elements/dialog/dialog-page';
import type { DialogView } from '../../elements/dialog/dialog-view';
import { MenuButtonComponent } from '../../elements/header/menu-button.component';
import { TextKeyComponent } from '../../elements/text/text-key.component';
import { TextComponent } from '../../elements/text/text.component';
import { Texts } from '../../elements/text/texts';

/** All customers of the firm, for a stop that the tour doesn't plan. */
@Component({
  selector: 'app-sonderfahrt-kundenauswahl-page',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [
    ActionButtonComponent,
    ChoiceListComponent,
    DialogFrameComponent,
    IonSearchbar,
    IonToolbar,
    MenuButtonComponent,
    PanelComponent,
    TextComponent,
    TextKeyComponent,
  ],
  hostDirectives: [DialogPage],
  host: { '(ionViewWillEnter)': 'entered()', '(ionViewWillLeave)': 'left()' },
  templateUrl: './sonderfahrt-kundenauswahl-page.component.html',
  styleUrl: './sonderfahrt-kundenauswahl-page.component.css',
})
export class SonderfahrtKundenauswahlPageComponent {
  /**
   * The instance of the host directive on this very element, so a choice from the list is handled
   * by the page's own dialog.
   */
  private readonly dialog = inject(DialogPage);
  private readonly store = inject<Store<object>>(Store);

  protected readonly texts = inject(Texts);
  protected readonly kunden = this.store.selectSignal(getLogistikStammKundenFiltered);
  protected readonly loading = this.store.selectSignal(getLogistikStammKundenLoading);
  protected readonly failed = this.store.selectSignal(getLogistikStammKundenFehler);
  protected readonly loaded = this.store.selectSignal(getLogistikStammKundenLoaded);
  protected readonly filter = this.store.selectSignal(getLogistikStammKundenFilterString);
  /**
   * A plain object and not a computed one, since nothing in it depends on the state. Its refresh
   * dispatches the same action as `load`.
   */
  protected readonly view: DialogView = {
    headerIcon: null,
    titles: ['Page_SonderfahrtKundenauswahl_Titel', 'Page_SonderfahrtKundenauswahl_Titel2'],
    refresh: [GetKundenAction()],
    refreshKeepsQueries: true,
    buttons: [{ text: 'Dialog_SonderfahrtKundenauswahln_Btn_Zurueck' }, null],
  };

  /**
   * Customers already in the store are used again, and a running request is not doubled when the
   * page is entered meanwhile.
   */
  protected entered(): void {
    if (!this.loaded() && !this.loading()) this.load();
  }

  /**
   * The store outlives the page: without this, the next visit would open with the previous search
   * text and selection.
   */
  protected left(): void {
    this.store.dispatch(SelectLogistikStammKunde({ payload: { kundeId: null } }));
    this.kundenSuchen('');
  }

  /**
   * Asks without looking at the load state; the check belongs to `entered`, so this can also load
   * a second time.
   */
  protected load(): void {
    this.store.dispatch(GetKundenAction());
  }

  /**
   * Ionic's search bar can hand over null or undefined as its value; both become an empty text, so
   * the filter in the store is always a string.
   */
  protected kundenSuchen(text: string | null | undefined): void {
    this.store.dispatch(FilterLogistikStammKunde({ payload: { filterString: text ?? '' } }));
  }

  /**
   * The choice is pressed like a dialog button: an object with actions and a rule for going back.
   * Nothing here waits for the result.
   */
  protected kundeHinzufuegen(kundenId: string): void {
    const actions = [ShuttleSauberUnterwegsSonderfahrtKundenhinzufuegenAction({ kundenId })];
    void this.dialog.press({ actions, back: 'never' });
  }
}
