import { Injectable } from '@angular/core';
import type { Picture } from './picture';

export interface ScannedCode {
  symbology: 'qr' | 'code128';
  data: string;
  /** So many readings in a row have to agree before it counts. */
  certainAfter: number;
}

/** What the worker answers: the codes of a picture, the one nearest its middle first, or why it can't read. */
export type Reading = { codes: ScannedCode[] } | { error: string };

/** Reads pictures in a worker: the driver's taps never wait for it. */
@Injectable({ providedIn: 'root' })
export class CodeReader {
  private worker?: Worker;
  /** In the order of the pictures: a page that was left may still wait for its last one. */
  private waiting: { resolve(codes: ScannedCode[]): void; reject(error: unknown): void }[] = [];

  /** Loads the decoder. Call it early: the first reading waits for it. */
  load(): void {
    if (this.worker) return;
    const worker = new Worker(new URL('./code-reader.worker', import.meta.url), { type: 'module' });
    worker.onmessage = ({ data }: MessageEvent<Reading>) => {
      if ('codes' in data) this.waiting.shift()?.resolve(data.codes);
      else this.fail(new Error(data.error));
    };
    worker.onerror = (event) => this.fail(event.error ?? new Error(event.message));
    this.worker = worker;
  }

  /** The picture is handed over and can't be used any more. */
  read(picture: Picture): Promise<ScannedCode[]> {
    this.load();
    return new Promise((resolve, reject) => {
      this.worker?.postMessage(picture, ['frame' in picture ? picture.frame : picture]);
      this.waiting.push({ resolve, reject });
    });
  }

  /** The next reading starts afresh, as what failed may have been the loading. */
  private fail(error: unknown): void {
    this.worker?.terminate();
    this.worker = undefined;
    for (const { reject } of this.waiting.splice(0)) reject(error);
  }
}
