import { Injectable, inject } from '@angular/core';
import { Haptics } from '@capacitor/haptics';
import { afterPaint } from './after-paint';
import { FirstScreen } from './first-screen';
import { Shell } from './shell';

/**
 * Tells the driver without a look at the screen whether a scan was taken. Never raises, never waits. The screen comes
 * first: starting a sound or the motor can take as long as the rest of a scan.
 */
@Injectable({ providedIn: 'root' })
export class FeedbackService {
  private readonly shell = inject(Shell);
  private readonly sound = typeof Audio === 'undefined' ? null : new Audio();

  constructor() {
    const { sound } = this;
    if (!sound) return;
    sound.preload = 'auto';
    sound.addEventListener('canplaythrough', () => console.log('MP3 erfolgreich geladen'), { once: true });
    sound.addEventListener('error', () => console.log('MP3 ladefehler ', sound.error?.message));
    void inject(FirstScreen).shown.then(() => (sound.src = 'assets/mp3/short_notification.mp3'));
  }

  erfolgreich(): void {
    afterPaint(() => {
      console.log('Feedback :: ERFOLGREICH');
      this.play();
      this.vibrate(300);
    });
  }

  fehler(): void {
    afterPaint(() => {
      console.log('Feedback :: FEHLER');
      if (this.shell.ios) this.vibrate(600);
      else this.vibrate(300, 200, 300, 100, 300);
    });
  }

  private play(): void {
    if (!this.sound) return;
    // Scans can follow each other faster than the sound lasts.
    this.sound.currentTime = 0;
    this.sound.play().catch(() => undefined);
  }

  /** Milliseconds on, off, on, … */
  private vibrate(...pattern: number[]): void {
    if (!this.shell.inside) {
      navigator.vibrate?.(pattern);
      return;
    }
    let start = 0;
    pattern.forEach((duration, index) => {
      if (index % 2 === 0) {
        setTimeout(() => void Haptics.vibrate({ duration }).catch(() => undefined), start);
      }
      start += duration;
    });
  }
}
