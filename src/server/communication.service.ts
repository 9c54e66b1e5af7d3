import { Injectable } from '@angular/core';
import type { RequestError } from '../state/fenro-manager-requests';

/** Hears of every outcome of a store binding's call, before the request manager does. */
@Injectable({ providedIn: 'root' })
export class CommunicationService {
  requestSucceded(_result: unknown, _request: unknown, _optPayload: unknown): void {
    // Nobody needs to know of a success yet.
  }

  requestError(error: RequestError | null, _request: unknown, _optPayload: unknown): void {
    if (typeof error === 'object' && error?.status === 401) {
      console.warn('communication.service:: requestError - Bitte melde dich erneut an. (Unauthorized)');
    }
  }
}
