import { Injectable } from '@angular/core';

/** Why the scanner doesn't work: each asks something else of the driver. */
export type CameraTrouble = 'refused' | 'missing' | 'busy' | 'broken' | 'unloaded';

const troubles: Record<string, CameraTrouble> = {
  NotAllowedError: 'refused',
  SecurityError: 'refused',
  NotFoundError: 'missing',
  OverconstrainedError: 'missing',
  NotReadableError: 'busy',
  AbortError: 'busy',
};

export function cameraTrouble(error: unknown): CameraTrouble {
  return troubles[(error as Error | null)?.name ?? ''] ?? 'broken';
}

const wait = (milliseconds: number) => new Promise((resolve) => setTimeout(resolve, milliseconds));

/** The camera on the phone's back. */
@Injectable({ providedIn: 'root' })
export class Camera {
  private stream?: Promise<MediaStream>;
  private closing?: ReturnType<typeof setTimeout>;
  private requests = 0;

  /** Called when somebody else has ended the picture: another app, or a pulled plug. */
  lost?: () => void;

  constructor() {
    // Other apps need it, and a camera that ran on in the background often comes back frozen.
    document.addEventListener('visibilitychange', () => document.hidden && this.close());
  }

  /** Whether the phone may just be asking the driver for the camera. */
  get asking(): boolean {
    return this.requests > 0;
  }

  open(): Promise<MediaStream> {
    clearTimeout(this.closing);
    if (!this.stream) {
      const stream = this.request();
      this.stream = stream;
      stream.then(
        (opened) => opened.getVideoTracks()[0].addEventListener('ended', () => this.drop(stream)),
        () => this.stream === stream && (this.stream = undefined),
      );
    }
    return this.stream;
  }

  /** A phone takes up to a second to open its camera, and the next page mostly wants it at once. */
  release(): void {
    clearTimeout(this.closing);
    this.closing = setTimeout(() => this.close(), 2000);
  }

  close(): void {
    clearTimeout(this.closing);
    this.stream?.then(
      (stream) => stream.getTracks().forEach((track) => track.stop()),
      () => undefined,
    );
    this.stream = undefined;
  }

  private drop(stream: Promise<MediaStream>): void {
    if (this.stream !== stream) return;
    this.close();
    this.lost?.();
  }

  private async request(): Promise<MediaStream> {
    for (let attempt = 1; ; attempt++) {
      this.requests++;
      try {
        return await navigator.mediaDevices.getUserMedia({
          video: {
            facingMode: { ideal: 'environment' },
            // With fewer pixels the driver has to come closer.
            width: { ideal: 1920 },
            height: { ideal: 1080 },
            frameRate: { ideal: 30 },
          },
        });
      } catch (error) {
        // The app that had the camera may still be putting it away.
        if (cameraTrouble(error) !== 'busy' || attempt === 3) throw error;
      } finally {
        this.requests--;
      }
      await wait(500);
    }
  }
}
