import { Injectable, inject } from '@angular/core';
import { Actions, createEffect, ofType } from '@ngrx/effects';
import { type Action, type ActionCreator, Store } from '@ngrx/store';
import { mergeMap, tap } from 'rxjs';
import { FeedbackService } from '../device/feedback';
import { ScannerService } from '../device/scanner/scanner.service';
import { Telemetry } from '../device/telemetry';
import { GlobalStateEffectErrorAction } from '../state/actions';
import { Navigation } from '../state/navigation';
import { type PhoneStep, type Step, fehler } from './steps';

/** What the driver does on a tour: his scans and his answers. All else comes from the line or from the phone. */
const isDrivers = ({ type }: Action) => type.startsWith('[ShuttleSauber');

/** `state` is what the action left, `address` the present page's, without its query. */
type Decision<Creators extends readonly ActionCreator[]> = (
  state: object,
  action: ReturnType<Creators[number]>,
  address: string,
) => readonly Step[];

/**
 * A reaction of the tour workflows: a plain synchronous decision from an action and the state it left to the steps
 * that follow. The phone's steps are taken at once, in their order; the actions are handled after them, when every
 * reaction has seen the present one.
 *
 * A failure ends only the action at hand. The driver feels it when the deed was his: the dialog closes all the same, and
 * he would take that for a success. `name` is reported with it, as a literal: production builds rename classes and
 * functions.
 */
export function reaction<const Creators extends readonly ActionCreator[]>(
  name: string,
  creators: Creators,
  decide: Decision<Creators>,
) {
  return createEffect(
    () => {
      const phone = inject(Phone);
      return inject(Actions).pipe(
        ofType(...(creators as unknown as [ActionCreator])),
        mergeMap((action) => {
          try {
            const steps = decide(phone.state(), action as ReturnType<Creators[number]>, phone.address);
            return steps.filter((step): step is Action => !phone.take(step));
          } catch (error) {
            console.error(name, error);
            if (isDrivers(action as Action)) phone.take(fehler);
            return [GlobalStateEffectErrorAction({ payload: error, page: name })];
          }
        }),
      );
    },
    { functional: true },
  );
}

/**
 * A reaction that only reports what happens. It dispatches nothing, not even its own failure: a report about reports
 * that fail would go round for ever.
 */
export function observer<const Creators extends readonly ActionCreator[]>(
  creators: Creators,
  report: (telemetry: Telemetry, state: object, action: ReturnType<Creators[number]>) => void,
) {
  return createEffect(
    () => {
      const telemetry = inject(Telemetry);
      const phone = inject(Phone);
      return inject(Actions).pipe(
        ofType(...(creators as unknown as [ActionCreator])),
        tap((action) => {
          try {
            report(telemetry, phone.state(), action as ReturnType<Creators[number]>);
          } catch (error) {
            console.warn('A report could not be made.', error);
          }
        }),
      );
    },
    { functional: true, dispatch: false },
  );
}

@Injectable({ providedIn: 'root' })
class Phone {
  private readonly navigation = inject(Navigation);
  private readonly feedback = inject(FeedbackService);
  private readonly scanner = inject(ScannerService);
  private readonly telemetry = inject(Telemetry);
  private readonly store = inject<Store<object>>(Store);
  /** Asked for when it is needed: some sixty reactions that follow the store would make every scan slower. */
  readonly state = this.store.selectSignal((state) => state);

  get address(): string {
    return this.navigation.address;
  }

  /** False for an action, which is the store's. */
  take(step: Step): step is PhoneStep {
    if (!('phone' in step)) return false;
    switch (step.phone) {
      case 'open':
        void this.navigation.open(step.path, step.returnUrl ? undefined : null);
        break;
      case 'event':
        this.telemetry.event(step.name, step.properties);
        break;
      case 'forget':
        for (const entry of step.entries) localStorage.removeItem(entry);
        break;
      case 'later':
        setTimeout(() => this.store.dispatch(step.action), step.delay);
        break;
      case 'scanStop':
        this.scanner.scanStop();
        break;
      default:
        this.feedback[step.phone]();
    }
    return true;
  }
}
