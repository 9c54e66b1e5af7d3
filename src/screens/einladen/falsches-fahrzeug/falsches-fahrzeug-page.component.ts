/*
 * Warns that the scanned vehicle is not the planned one and can start the tour with it all the
 * same. The scanned vehicle comes from the route, the planned one from the store. On request
 * takeVehicle watches the tour and then asks for the change; follow answers each tour that the
 * store emits, first by dispatching the start and, once the tour has started, by opening the next
 * dialog. The watch ends when this dialog is left.
 */
import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { Store } from '@ngrx/store';
import { type Subscription, takeUntil } from 'rxjs';
import type { FahrzeugCockpitScan } from '../../../contract/codes';
import type { Tour } from '../../../contract/records';
import {
  ShuttleSauberEinladenTourMitAnderemFahrzeugStartenAction,
  ShuttleSauberEinladenTourStartenAction,
} from '../../../state/actions';
import { Navigation } from '../../../state/navigation';
import { getTour, getTourFahrzeug } from '../../../state/selectors';
import { DialogFrameComponent } from '../../elements/dialog/dialog-frame.component';
import { DialogPage } from '../../elements/dialog/dialog-page';
import { type DialogView, dialogTexts } from '../../elements/dialog/dialog-view';

@Component({
  selector: 'app-falsches-fahrzeug-page',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [DialogFrameComponent],
  hostDirectives: [DialogPage],
  template: `<app-dialog-frame [view]="view()" />`,
})
export class FalschesFahrzeugPageComponent {
  private readonly dialog = inject(DialogPage);
  private readonly navigation = inject(Navigation);
  private readonly store = inject<Store<object>>(Store);
  private readonly planned = this.store.selectSignal(getTourFahrzeug);
  /**
   * The cast checks nothing: whoever opens this page has to pass both the id and the plate as
   * route parameters.
   */
  private readonly vehicle = inject(ActivatedRoute).snapshot.params as FahrzeugCockpitScan;
  private watch?: Subscription;

  protected readonly view = computed<DialogView>(() => {
    const neuesKennzeichen = this.vehicle.kennzeichen;
    return {
      ...dialogTexts('FalschesFahrzeug', {
        neuesKennzeichen,
        kennzeichen: this.planned()?.tour_fahrzeug_kennzeichen,
      }),
      icon: 'no_lkw.svg',
      buttons: [
        { text: 'Dialog_FalschesFahrzeug_Btn_FahrzeugErneutScannen' },
        {
          text: ['Dialog_FalschesFahrzeug_Btn_TourMitDiesemFahrzeugStarten', { neuesKennzeichen }],
          run: () => this.takeVehicle(),
        },
      ],
    };
  });

  /** The back end has to change the vehicle first: the tour starts when it comes back with the new plate. */
  private takeVehicle(): void {
    // Pressing the button twice would otherwise leave two watches, and each of them would dispatch
    // the start.
    this.watch?.unsubscribe();
    // A store emits its current value on subscription, so follow sees the present tour before the
    // change is requested. With the old plate and no start it does nothing.
    this.watch = this.store
      .select(getTour)
      .pipe(takeUntil(this.dialog.left$))
      .subscribe((tour) => this.follow(tour));
    const fahrzeugId = this.vehicle.fahrzeug_id;
    this.store.dispatch(ShuttleSauberEinladenTourMitAnderemFahrzeugStartenAction({ fahrzeugId }));
  }

  private follow(tour: Tour | null): void {
    const { fahrzeug_id: fahrzeugId, kennzeichen } = this.vehicle;
    // Has to be tested before the plate, because a started tour can carry the new plate as well
    // and would then be started again.
    if (tour?.ist_gestartet) void this.navigation.open('saubere-waesche/dialoge/tour-gestartet', null);
    else if (tour?.fahrzeug_kennzeichen === kennzeichen) {
      // The plate is the sign that the change has come through; a null tour or another plate just
      // keeps the watch waiting.
      this.store.dispatch(ShuttleSauberEinladenTourStartenAction({ fahrzeugId, kennzeichen }));
    }
  }
}
