/*
 * Runs the real request services in memory, with the state, the journal and the back end's answers
 * supplied by the caller. A dispatched action is reduced and offered to the manager, whose
 * follow-up actions join the same queue. Once the first screen is loaded, actions carrying a
 * containerScanRequest are also offered for sending, and each answer goes back to the manager as a
 * success or a failure.
 */
import { Injector } from '@angular/core';
import { type Action, Store } from '@ngrx/store';
import { CommandJournal } from '../../device/command-journal';
import { Shell } from '../../device/shell';
import type { PostContainerImWerkEinladenAction } from '../../state/binding-actions';
import { type FenroManagerState, fenroManagerReducer } from '../../state/fenro-manager';
import { RequestMethod, RequestType } from '../../state/fenro-manager-requests';
import { UuidService } from '../../state/uuid';
import { CommandTurn } from '../command-turn';
import { FenroManagerService } from '../fenro-manager.service';
import { RequestLists } from '../request-lists';

export type Command = ReturnType<typeof PostContainerImWerkEinladenAction>;

export const numberOf = (request: { action: object }) =>
  Number((request.action as Command).containerScanRequest.container_nummer);

/**
 * The same seed gives the same draws, so a random run can be repeated exactly.
 */
export class Dice {
  constructor(private seed: number) {}

  below(limit: number): number {
    // Math.imul keeps the low 32 bits and the shift makes the sum unsigned, so the quotient below
    // stays under 1. From seed 0 the next seed is 1013904223, about 0.236 of the range, and
    // below(10) gives 2.
    this.seed = (Math.imul(this.seed, 1664525) + 1013904223) >>> 0;
    return Math.floor((this.seed / 2 ** 32) * limit);
  }

  pick<Side>(...sides: Side[]): Side {
    return sides[this.below(sides.length)];
  }
}

/** The store's order in small: reduce, offer to the reactions, then what they dispatched. */
export class Phone {
  readonly manager: FenroManagerService;
  readonly lists: RequestLists;
  readonly turn: CommandTurn;
  private hasBindings = false;
  private readonly waiting: Action[] = [];
  private busy = false;

  constructor(
    private fenroManager: FenroManagerState,
    private readonly disk: { mirror?(state: FenroManagerState): void },
    private readonly send: (command: Command, answer: (status: number) => void) => void,
    inside = true,
  ) {
    // The phone itself stands in as the Store. Its selectSignal and dispatch are fields, set
    // before this body runs, so the services can use them while they are being constructed.
    const injector = Injector.create({
      providers: [
        { provide: Store, useValue: this },
        { provide: Shell, useValue: { inside } },
        { provide: CommandJournal, useValue: disk },
        ...[UuidService, RequestLists, CommandTurn, FenroManagerService].map((provide) => ({
          provide,
          deps: [],
        })),
      ],
    });
    this.lists = injector.get(RequestLists);
    this.turn = injector.get(CommandTurn);
    this.manager = injector.get(FenroManagerService);
  }

  selectSignal = <T>(selector: (state: object) => T) => {
    // Reads the state at each call, so a signal taken early still sees later changes.
    return () => selector({ TeskFenroManager: { fenroManager: this.fenroManager } });
  };

  dispatch = (action: Action): void => {
    this.waiting.push(action);
    // A dispatch from within the loop only queues its action; the outer call works it off. This
    // keeps one action's reduction and reactions together.
    if (this.busy) return;
    this.busy = true;
    for (let next = this.waiting.shift(); next; next = this.waiting.shift()) {
      this.fenroManager = fenroManagerReducer(this.fenroManager, next);
      // Follow-ups go to the back: if A leads to C while B is waiting, B is still handled before
      // C.
      this.waiting.push(...this.manager.react(next));
      if (this.hasBindings && 'containerScanRequest' in next) this.bind(next as Command);
    }
    this.busy = false;
    // The mirror gets the state once the whole chain is done, not the steps between.
    this.disk.mirror?.(this.fenroManager);
  };

  loadFirstScreen(): void {
    // Set before the queues open, so that commands dispatched by the opening are already sent.
    this.hasBindings = true;
    this.manager.openQueues();
  }

  private bind(action: Command): void {
    const { COMMAND } = RequestMethod;
    const sent = this.manager.callRequest(action.type, action, COMMAND, RequestType.Anfrage);
    // Without a command in return there is nothing to send now. Otherwise the returned command,
    // not the action passed in, is what is sent and later checked.
    if (!sent) return;
    this.send(sent, (status) =>
      status === 200
        ? this.manager.checkRequest(action.type, sent, COMMAND, RequestType.Erfolgreich)
        : this.manager.checkRequest(action.type, sent, COMMAND, RequestType.Fehler, { status, message: '' }),
    );
  }
}
