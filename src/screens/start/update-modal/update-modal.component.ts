/*
 * Takes the driver from the offer to a restart on the new content. startUpdate asks once more
 * whether there is anything to fetch, then moves step through downloading, installing and
 * finished, while the download callback feeds progress. An error puts step back to 'offered' with
 * failed set, so the same method can be run again. checking spans the whole attempt and is cleared
 * in the finally block, whichever way it ends.
 */
import { ChangeDetectionStrategy, Component, ElementRef, inject, signal } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { IonSpinner } from '@ionic/angular/ion-spinner';
import { ModalController } from '@ionic/angular/modal-controller';
import { LiveUpdate } from '../../../device/live-update';
import { Telemetry } from '../../../device/telemetry';
import { ActionButtonComponent } from '../../elements/blocks/action-button.component';
import { Names } from '../../elements/text/names';
import { TextKeyComponent } from '../../elements/text/text-key.component';
import { TextComponent } from '../../elements/text/text.component';

/** Downloads and installs new content once the driver agrees, then starts the app on it. */
@Component({
  selector: 'app-update-modal',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [ActionButtonComponent, IonContent, IonSpinner, TextComponent, TextKeyComponent],
  templateUrl: './update-modal.component.html',
  styleUrl: './update-modal.component.css',
})
export class UpdateModalComponent {
  private readonly liveUpdate = inject(LiveUpdate);
  private readonly modals = inject(ModalController);
  private readonly telemetry = inject(Telemetry);
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  protected readonly names = inject(Names).current;
  protected readonly step = signal<'offered' | 'downloading' | 'installing' | 'finished'>('offered');
  protected readonly progress = signal(0);
  protected readonly failed = signal(false);
  protected readonly checking = signal(false);

  async startUpdate(): Promise<void> {
    this.checking.set(true);
    this.setFailed(false);
    try {
      // The offer may be out of date by the time the driver agrees. With nothing left to fetch the
      // dialog just closes, and step never leaves 'offered'.
      if (!(await this.liveUpdate.isAvailable())) return this.close();
      this.progress.set(0);
      this.step.set('downloading');
      await this.liveUpdate.download((percent) => this.progress.set(percent));
      this.step.set('installing');
      await this.liveUpdate.install();
      this.step.set('finished');
      this.close();
      await this.liveUpdate.reload();
    } catch (error) {
      console.error('err', error);
      this.telemetry.exception(error);
      // A driver on tour must get back to his work.
      this.step.set('offered');
      this.setFailed(true);
    } finally {
      this.checking.set(false);
    }
  }

  /**
   * Skips check, download and install. A failed reload is only logged; step and failed keep their
   * values.
   */
  protected restart(): void {
    this.liveUpdate.reload().catch((error) => console.error('err', error));
  }

  /** The phone's back key then closes the offer too. */
  private setFailed(failed: boolean): void {
    // UpdateService creates the modal with backdropDismiss false; a failure makes it true, the
    // next attempt false again. The component must sit inside an ion-modal, or closest finds
    // nothing.
    this.failed.set(failed);
    this.host.closest('ion-modal')!.backdropDismiss = failed;
  }

  protected close(): void {
    void this.modals.dismiss();
  }
}
