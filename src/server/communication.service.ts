import { Injectable } from '@angular/core';

/** Hears of every outcome of a back-end operation before the request manager does. Never raises. */
@Injectable({ providedIn: 'root' })
export class CommunicationService {
  requestSucceded(_result: unknown, _request: unknown, _optPayload?: unknown): void {
    // The driver sees a success in the app state.
  }

  requestError(ex: unknown, _request: unknown, _optPayload?: unknown): void {
    if ((ex as { status?: number } | null | undefined)?.status === 401) {
      console.warn('communication.service:: requestError - Bitte melde dich erneut an. (Unauthorized)');
    }
  }
}
