/*
 * Sends events, exceptions and page views through a client that is loaded after the first screen.
 * The promise of that client is the shared state: reports made while it loads wait for it, and
 * those made before `start` are dropped.
 */
import { Injectable, inject } from '@angular/core';
import type { ApplicationInsights } from '@microsoft/applicationinsights-web';
import { FirstScreen } from './first-screen';

/**
 * Reports to Application Insights once a key is configured; without one every call does nothing. Never fails
 * toward its caller.
 */
@Injectable({ providedIn: 'root' })
export class Telemetry {
  private readonly firstScreen = inject(FirstScreen);
  private client?: Promise<ApplicationInsights>;

  start(instrumentationKey: string): void {
    this.client = this.load(instrumentationKey);
    // Handles a failed load even if nothing is ever reported. `client` stays rejected, so each
    // later report ends in a warning too.
    this.client.catch((error) => console.warn('Telemetry:: the client could not be started.', error));
  }

  event(name: string, properties: Record<string, unknown> = {}): void {
    this.record((client) => client.trackEvent({ name }, { ...properties }));
  }

  exception(error: unknown, properties: Record<string, unknown> = {}): void {
    const exception = error instanceof Error ? error : new Error(describe(error));
    this.record((client) => client.trackException({ exception }, { ...properties }));
  }

  pageView(uri: string, duration: number): void {
    this.record((client) => client.trackPageView({ name: uri, uri, properties: { duration } }));
  }

  private async load(instrumentationKey: string): Promise<ApplicationInsights> {
    await this.firstScreen.shown;
    const { ApplicationInsights } = await import('@microsoft/applicationinsights-web');
    const client = new ApplicationInsights({ config: { instrumentationKey } });
    client.loadAppInsights();
    return client;
  }

  private record(report: (client: ApplicationInsights) => void): void {
    // Stands behind `then`, so it catches a failed load as well as a report that throws.
    this.client?.then(report).catch((error) => console.warn('Telemetry:: nothing was recorded.', error));
  }
}

function describe(error: unknown): string {
  try {
    // `JSON.stringify` throws on a circular object, for one; `String` then takes over.
    return typeof error === 'string' ? error : JSON.stringify(error);
  } catch {
    return String(error);
  }
}
