export interface ScannedCode {
  symbology: 'qr' | 'code128';
  data: string;
}

export type PickerState = 'active' | 'paused' | 'stopped';

/** Why there is no picture: each asks something else of the driver. */
export type CameraTrouble = 'refused' | 'missing' | 'busy' | 'broken';

export interface PickerCallbacks {
  didScan(codes: ScannedCode[]): void;
  didChangeState(state: PickerState): void;
  /** The picker has given up; the state `stopped` follows. */
  didFail(trouble: CameraTrouble): void;
}

/** The camera strip. It serves one start: after `cancel` a new one is made. */
export class Picker {
  constructor(private readonly callbacks: PickerCallbacks) {}

  start(): void {
    this.callbacks.didFail('missing');
    this.callbacks.didChangeState('stopped');
  }

  pause(): void {}

  resume(): void {}

  cancel(): void {}
}
