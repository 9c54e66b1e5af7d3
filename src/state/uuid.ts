import { Injectable } from '@angular/core';

@Injectable({ providedIn: 'root' })
export class UuidService {
  /** Needs no secure context, which a phone's web view may lack; the clock keeps two phones apart. */
  generateUUID(): string {
    let time = Date.now();
    return 'xxxxxxxx-xxxx-4xxx-yxxx-xxxxxxxxxxxx'.replace(/[xy]/g, (place) => {
      const digit = Math.floor((time + Math.random() * 16) % 16);
      time = Math.floor(time / 16);
      return (place === 'x' ? digit : (digit & 3) | 8).toString(16);
    });
  }
}
