import type { CommandRecords, commands } from '../../src/contract/operations';
import type { MessageResponse } from '../../src/contract/records';
import { randomUUID } from 'node:crypto';
import type { Person } from '../identity/people';
import type { World } from '../world/world';
import { load, unload } from './containers';
import { finishDelivery, finishPickUp, loadAtCustomer, unloadAtCustomer } from './customers';
import { type Change, type Command, Refusal } from './order';
import { arrive, assignDriver, assignVehicle, finishLoading, start } from './tours';

type CommandName = keyof typeof commands;
type RecordOf<Name extends CommandName> = (typeof commands)[Name]['record'] extends keyof CommandRecords
  ? CommandRecords[(typeof commands)[Name]['record']]
  : Record<string, unknown>;

/** The commands that change the world; the others are accepted and change nothing. */
const effects: { [Name in CommandName]?: Command<RecordOf<Name>> } = {
  PostContainerImWerkEinladen: load('Werk'),
  PostContainerImLagerEinladen: load('Lager'),
  PostContainerImWerkAusladen: unload('Werk'),
  PostContainerImLagerAusladen: unload('Lager'),
  PostContainerBeimKundenAusladen: unloadAtCustomer,
  PostContainerBeimKundenEinladen: loadAtCustomer,
  PostLieferungKundeFertig: finishDelivery,
  PostAbholungKundeFertig: finishPickUp,
  PostTourEinladenFertig: finishLoading,
  PostTourFahrerZuordnen: assignDriver,
  PostTourFahrzeugZuordnen: assignVehicle,
  PostTourStarten: start,
  PostTourAnkommen: arrive,
};

export interface Outcome {
  command_type: string;
  trace: string;
  /** Null: carried out. */
  refused: string | null;
  /** The very same command had been carried out before. */
  repeated: boolean;
  changes: Change[];
}

export const answer = ({ trace, refused }: Outcome): MessageResponse & { error?: string } => ({
  ...(refused !== null && { error: refused }),
  properties: { TraceIdentifier: trace },
});

/**
 * Carries commands out, each once. A phone that got no answer sends the same record again, hours later perhaps
 * and after a restart; the record holds the instant of the scan, so an equal one is the same command. It gets the
 * first answer once more, trace identifier included, and its success is reported once more, but the world does
 * not change again. A refused command is judged afresh: what was in its way may be gone.
 */
export function commandDesk() {
  const done = new Map<string, Outcome>();
  return (world: World, name: CommandName, body: string, who: Person): Outcome => {
    const key = `${name} ${body}`;
    const first = done.get(key);
    if (first) return { ...first, repeated: true, changes: [] };
    const outcome: Outcome = {
      command_type: `${name.slice('Post'.length)}Command`,
      trace: randomUUID(),
      refused: null,
      repeated: false,
      changes: [],
    };
    try {
      const record = JSON.parse(body) as { timestamp_utc?: string } | null;
      if (!record || typeof record !== 'object') throw new Refusal('Der Befehl ist leer.');
      const effect = effects[name] as Command<object> | undefined;
      const at = record.timestamp_utc ?? new Date().toISOString();
      outcome.changes = effect?.({ world, record, who, at }) ?? [];
    } catch (error) {
      if (!(error instanceof Refusal || error instanceof SyntaxError)) throw error;
      return { ...outcome, refused: error.message };
    }
    done.set(key, outcome);
    return outcome;
  };
}
