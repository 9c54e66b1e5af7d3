import type { Action } from '@ngrx/store';
import type { ContainerScanRequest } from '../contract/records';
import type { ReplayableActionName } from '../state/actions';
import {
  PostContainerImLagerAusladenAction,
  PostContainerImLagerEinladenAction,
  PostContainerImWerkAusladenAction,
  PostContainerImWerkEinladenAction,
} from '../state/binding-actions';
import { getLagerplatz } from '../state/selectors';
import { type PhoneStep, type Step, debug, dialog, refuse } from './steps';
import { validated } from './validation';

const commands = {
  Lager: { Einladen: PostContainerImLagerEinladenAction, Ausladen: PostContainerImLagerAusladenAction },
  Werk: { Einladen: PostContainerImWerkEinladenAction, Ausladen: PostContainerImWerkAusladenAction },
};

interface Movement {
  direction: 'Einladen' | 'Ausladen';
  record: ContainerScanRequest;
  callFrom: string;
  /** An empty container has neither cycle nor customer. */
  container?: 'container' | 'leercontainer';
  /** Follows the command when it is sent. */
  then?: Action[];
}

/** The command of the works or warehouse where the driver stands, or the refusal of its record. */
export function moved(state: object, movement: Movement): Step[] {
  const { direction, record, callFrom, container = 'container', then = [] } = movement;
  const place = getLagerplatz(state)?.werk_ist_lager ? 'Lager' : 'Werk';
  const command = commands[place][direction]({ containerScanRequest: record });
  return validated(`${container}Im${place}${direction}Command`, record, callFrom, command, ...then);
}

/** The dialog sends the named action again once a storage place is scanned; the decision is then made afresh. */
export function askForLagerplatz(replay: ReplayableActionName): PhoneStep {
  return dialog('kein-lagerplatz-gescannt', replay);
}

export function refuseOtherKunde(): Step[] {
  return [
    ...debug('EINLADEN - CONTAINER GEHÖRT ZU ANDEREM KUNDEN/TOUR/WERK (nur KundePage)'),
    ...refuse('container-von-anderem-kunden'),
  ];
}
