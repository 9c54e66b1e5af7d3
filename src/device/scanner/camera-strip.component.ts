import { ChangeDetectionStrategy, Component, type ElementRef, input, output, viewChild } from '@angular/core';

/**
 * The picture that the driver aims with. The sound is off by the property: the attribute alone does nothing on an element
 * made by script, and a browser then shows no picture, and reads no code, before the first tap.
 */
@Component({
  selector: 'app-camera-strip',
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `<video #video [muted]="true" autoplay playsinline [srcObject]="stream()"></video>
    <div class="viewfinder" [class.taken]="taken()"></div>
    @if (torch() !== null) {
      <button
        type="button"
        [attr.aria-label]="lamp"
        [attr.aria-pressed]="torch()"
        (click)="torchChange.emit(!torch())"
      >
        <svg aria-hidden="true" viewBox="0 0 24 24"><path d="M13 2 5 14h6l-1 8 9-13h-7z" /></svg>
      </button>
    }`,
  styleUrl: './camera-strip.component.css',
})
export class CameraStripComponent {
  readonly stream = input<MediaStream | null>(null);
  /** Whether the light is on; null where the camera has none. */
  readonly torch = input<boolean | null>(null);
  /** Shows that a code was taken, until the next one can be. */
  readonly taken = input(false);
  readonly torchChange = output<boolean>();

  readonly video = viewChild.required<ElementRef<HTMLVideoElement>>('video');
  protected readonly lamp = document.documentElement.lang === 'pl' ? 'Światło' : 'Licht';
}
