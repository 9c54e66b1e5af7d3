import type { Telemetry } from '../device/telemetry';
import { GlobalStateEffectErrorAction } from '../state/actions';
import {
  GetZugriffAction,
  GetZugriffErfolgreichAction,
  GetZugriffFehlerAction,
} from '../state/binding-actions';
import { CommandFailedAddAction, QueryFailedAddAction } from '../state/fenro-manager-actions';
import { RequestMethod } from '../state/fenro-manager-requests';
import { getLogistikZugriff } from '../state/selectors';
import { observer } from './reaction';

const names: Record<string, string> = {
  [GetZugriffAction.type]: 'GetZugriffAction',
  [GetZugriffErfolgreichAction.type]: 'GetZugriffErfolgreichAction',
  [GetZugriffFehlerAction.type]: 'GetZugriffFehlerAction',
};

const user = (state: object) => getLogistikZugriff(state)?.system_benutzer_id ?? null;

type Refused = ReturnType<typeof CommandFailedAddAction | typeof QueryFailedAddAction>;

function reportRefused(telemetry: Telemetry, state: object, refused: Refused): void {
  const { method, date, key, type, action, error } = refused;
  const isQuery = method === RequestMethod.QUERY;
  telemetry.exception(error, {
    method: isQuery ? 'GET' : 'POST',
    date,
    key,
    type,
    action: JSON.stringify(action),
    user: user(state),
    description: `Ausgelöst durch den FenroManager. ${isQuery ? 'QUERY' : 'COMMAND'} Fehlerhaft.`,
  });
}

export const logReactions = {
  zugriff$: observer(
    [GetZugriffAction, GetZugriffErfolgreichAction, GetZugriffFehlerAction],
    (_, __, action) => console.log(names[action.type], action),
  ),
  effectsError$: observer([GlobalStateEffectErrorAction], (telemetry, state, action) => {
    console.log('GlobalStateEffectErrorAction', action);
    const description = 'Catch aus einem Effect heraus.';
    // The error goes as it is: written as JSON, it would be an empty record.
    telemetry.exception(action.payload, { page: action.page, user: user(state), description });
  }),
  fenroManagerFailed$: observer([CommandFailedAddAction, QueryFailedAddAction], reportRefused),
};
