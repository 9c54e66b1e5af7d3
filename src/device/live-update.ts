import { Injectable, inject } from '@angular/core';
import { type FetchLatestBundleResult, LiveUpdate as Plugin } from '@capawesome/capacitor-live-update';
import { Shell } from './shell';

export interface LiveUpdateConfig {
  appId?: string;
  channel?: string;
}

/** Replaces the app's own files from a channel, without a new installation. Works inside the shell only. */
@Injectable({ providedIn: 'root' })
export class LiveUpdate {
  private channel?: string;
  private latest: FetchLatestBundleResult = { bundleId: null };

  constructor() {
    // A shell that waits for this word takes the new files for broken without it, and goes back to the old ones.
    if (inject(Shell).inside) Plugin.ready().catch((error) => console.error('LiveUpdate:: ready', error));
  }

  async configure({ appId, channel }: LiveUpdateConfig): Promise<void> {
    this.channel = channel || undefined;
    await Plugin.setConfig({ appId: appId || null });
  }

  async isAvailable(): Promise<boolean> {
    this.latest = await Plugin.fetchLatestBundle({ channel: this.channel });
    if (!this.latest.bundleId) return false;
    const current = await Plugin.getCurrentBundle();
    return current.bundleId !== this.latest.bundleId;
  }

  /** Downloads what the last check found. The progress comes in whole per cent. */
  async download(progress: (percent: number) => void): Promise<void> {
    const { bundleId, downloadUrl, artifactType, checksum, signature } = this.latest;
    if (!bundleId || !downloadUrl) throw new Error('The channel names no files to download.');
    const present = await this.dropOldVersions(bundleId);
    if (present) return progress(100);
    const listener = await Plugin.addListener('downloadBundleProgress', (event) =>
      progress(Math.round(event.progress * 100)),
    );
    try {
      await Plugin.downloadBundle({ bundleId, url: downloadUrl, artifactType, checksum, signature });
    } finally {
      void listener.remove();
    }
  }

  /** The shell has extracted and checked the files with the download; from now on it starts with them. */
  async install(): Promise<void> {
    await Plugin.setNextBundle({ bundleId: this.latest.bundleId });
  }

  /** Starts the app anew on the newest files. */
  reload(): Promise<void> {
    return Plugin.reload();
  }

  /** Keeps the running version and the wanted one, and tells whether the latter is on the phone already. */
  private async dropOldVersions(wanted: string): Promise<boolean> {
    const { bundleIds } = await Plugin.getDownloadedBundles();
    const current = await Plugin.getCurrentBundle();
    for (const bundleId of bundleIds) {
      if (bundleId !== wanted && bundleId !== current.bundleId) await Plugin.deleteBundle({ bundleId });
    }
    return bundleIds.includes(wanted);
  }
}
