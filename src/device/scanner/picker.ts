import { ApplicationRef, EnvironmentInjector, createComponent, inject } from '@angular/core';
import { Haptics } from '@capacitor/haptics';
import { Camera, type CameraTrouble, cameraTrouble } from './camera';
import { CameraStripComponent } from './camera-strip.component';
import { CodeReader, type ScannedCode } from './code-reader';
import { changeWay, takePicture } from './picture';
import { type ScanningPage, Sightings } from './sightings';

export type PickerState = 'active' | 'paused' | 'stopped';

export interface PickerCallbacks {
  didScan(code: ScannedCode): void;
  didChangeState(state: PickerState): void;
  /** The picker has given up; the state `stopped` follows. */
  didFail(trouble: CameraTrouble): void;
}

/** Between two pictures that show nothing new. More would only heat the phone. */
const restBetweenPictures = 60;
const frozenAfter = 4000;

const wait = (milliseconds: number) => new Promise((resolve) => setTimeout(resolve, milliseconds));

/** False when the camera sends none. */
function nextPicture(video: HTMLVideoElement): Promise<boolean> {
  return new Promise((resolve) => {
    const frozen = setTimeout(() => resolve(false), frozenAfter);
    video.requestVideoFrameCallback(() => {
      clearTimeout(frozen);
      resolve(true);
    });
  });
}

/** The phone has one camera: what one page has had before it, the next one knows. */
const sightings = new Sightings();

/**
 * The camera strip over the page and what it reads. It serves one start; after `cancel` it reports nothing more, and a
 * new one is made.
 */
export class Picker {
  private readonly camera = inject(Camera);
  private readonly reader = inject(CodeReader);
  private readonly app = inject(ApplicationRef);
  private readonly strip = createComponent(CameraStripComponent, {
    environmentInjector: inject(EnvironmentInjector),
  });
  private state: PickerState = 'stopped';
  // Each start of one of the two loops ends its forerunner, wherever that was waiting.
  private filming = 0;
  private looking = 0;
  /** Whether the camera was opened anew because it handed out no picture, and still hasn't. */
  private reopened = false;

  /** `anew`: a QR code in view counts once more. */
  constructor(
    private readonly callbacks: PickerCallbacks,
    private readonly page: ScanningPage,
    anew: boolean,
  ) {
    if (anew) sightings.forgetQrCodes();
  }

  get asking(): boolean {
    return this.camera.asking;
  }

  start(): void {
    this.reader.load();
    this.app.attachView(this.strip.hostView);
    this.strip.instance.torchChange.subscribe((on) => void this.light(on));
    this.strip.changeDetectorRef.detectChanges();
    (document.querySelector('ion-app') ?? document.body).append(this.strip.location.nativeElement);
    document.addEventListener('visibilitychange', this.followVisibility);
    this.camera.lost = this.followVisibility;
    void this.film();
  }

  pause(): void {
    if (this.state !== 'active') return;
    this.looking++;
    this.strip.setInput('taken', true);
    this.changeState('paused');
  }

  resume(): void {
    if (this.state !== 'paused') return;
    sightings.resume(performance.now(), this.page);
    this.strip.setInput('taken', false);
    this.changeState('active');
    void this.look();
  }

  cancel(): void {
    this.filming++;
    this.looking++;
    this.state = 'stopped';
    document.removeEventListener('visibilitychange', this.followVisibility);
    this.strip.destroy();
    this.camera.lost = undefined;
    this.camera.release();
  }

  private changeState(state: PickerState): void {
    this.state = state;
    this.callbacks.didChangeState(state);
  }

  private fail(trouble: CameraTrouble, error: unknown): void {
    console.error(`Scanner :: the camera gave up (${trouble}).`, error);
    this.cancel();
    this.callbacks.didFail(trouble);
    this.callbacks.didChangeState('stopped');
  }

  /** The camera closes itself in the background. */
  private readonly followVisibility = () => {
    if (document.hidden) this.looking++;
    else void this.film();
  };

  private async film(): Promise<void> {
    const turn = ++this.filming;
    try {
      const stream = await this.camera.open();
      if (turn !== this.filming) return;
      const [track] = stream.getVideoTracks();
      const { torch } = (track.getCapabilities?.() ?? {}) as { torch?: boolean };
      const lit = (track.getSettings() as { torch?: boolean }).torch ?? false;
      this.strip.setInput('torch', torch ? lit : null);
      this.strip.setInput('stream', stream);
    } catch (error) {
      if (turn === this.filming) this.fail(cameraTrouble(error), error);
      return;
    }
    // A scan is being handled: looking goes on with `resume`.
    if (this.state === 'paused') return;
    if (this.state === 'stopped') {
      sightings.resume(performance.now(), this.page);
      this.changeState('active');
    }
    void this.look();
  }

  private async look(): Promise<void> {
    const turn = ++this.looking;
    const video = this.strip.instance.video().nativeElement;
    let pictureAt = performance.now();
    while (turn === this.looking) {
      const arrived = await nextPicture(video);
      if (turn !== this.looking) return;
      const rest = wait(restBetweenPictures);
      const picture = arrived && (await takePicture(video));
      if (!picture) {
        if (arrived && performance.now() - pictureAt < frozenAfter) continue;
        if (turn === this.looking) this.reopen();
        return;
      }
      pictureAt = performance.now();
      this.reopened = false;
      try {
        const codes = await this.reader.read(picture);
        if (turn !== this.looking) return;
        const code = sightings.take(codes, performance.now(), this.page);
        if (code) this.report(code);
      } catch (error) {
        if (turn === this.looking && changeWay()) continue;
        if (turn === this.looking) this.fail('unloaded', error);
        return;
      }
      if (!sightings.undecided) await rest;
    }
  }

  /** Helps a frozen camera. One that still gives nothing may well show its picture, and the driver would aim in vain. */
  private reopen(): void {
    if (this.reopened) return this.fail('broken', new Error('It hands out no picture.'));
    this.reopened = true;
    this.camera.close();
    void this.film();
  }

  private report(code: ScannedCode): void {
    Haptics.vibrate({ duration: 50 }).catch(() => undefined);
    this.callbacks.didScan(code);
  }

  private async light(on: boolean): Promise<void> {
    try {
      const [track] = (await this.camera.open()).getVideoTracks();
      await track.applyConstraints({ advanced: [{ torch: on } as MediaTrackConstraintSet] });
      this.strip.setInput('torch', on);
    } catch (error) {
      console.error('Scanner :: the light could not be switched.', error);
    }
  }
}
