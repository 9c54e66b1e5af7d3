import { Injectable } from '@angular/core';
import { DurableRecords } from './durable-records';

/** A command's place among those that still count, or the mark that it needs nothing more. */
export type JournalRecord =
  | { readonly id: string; readonly list: string; readonly place: number; readonly text: string }
  | { readonly id: string; readonly settledAt: number };

/** Phones hold unsent commands under these names: renamed, they would never be sent. */
@Injectable({ providedIn: 'root' })
export class CommandJournal extends DurableRecords<JournalRecord> {
  constructor() {
    super('fenroManager', 'commands');
  }
}
