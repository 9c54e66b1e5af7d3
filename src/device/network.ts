/*
 * Keeps the latest state of the line and hands it to whoever subscribes or asks. Inside the shell
 * the state comes from the Capacitor plugin, elsewhere from the window's online and offline
 * events. Both ways end in updateNetworkStatus, which feeds three subjects that hold the status,
 * the same as a boolean, and the details. The two speed checks read nothing but the effectiveType
 * in those details, which names a medium or a speed class.
 */
import { Injectable, inject } from '@angular/core';
import { type ConnectionStatus as NativeStatus, Network } from '@capacitor/network';
import { BehaviorSubject, type Observable } from 'rxjs';
import { Shell } from './shell';

/**
 * Online is 0 and therefore falsy: compare with the member, never test for truth.
 */
export enum ConnectionStatus {
  Online,
  Offline,
}

export interface NetworkInformation {
  downlink?: number;
  effectiveType?: string;
  rtt?: number;
}

/** What the web view tells about the line. Not every one does. */
function webConnection(): (NetworkInformation & { downlinkMax?: number }) | undefined {
  return (navigator as { connection?: NetworkInformation & { downlinkMax?: number } }).connection;
}

/**
 * The shell only says "cellular"; the web view's speed class stands in its place. An iPhone's knows none: its line counts
 * as quick, or nobody there could ask for an update on the road.
 */
function nativeType(status: NativeStatus): string {
  const type = status.connectionType;
  // Cellular with a web view that says 3g gives 3g, cellular without a class gives 4g, and wifi
  // stays wifi.
  return type === 'cellular' ? (webConnection()?.effectiveType ?? '4g') : type;
}

@Injectable({ providedIn: 'root' })
export class NetworkService {
  private readonly shell = inject(Shell);
  /**
   * Counts as offline until the first status is taken, which inside the shell is only after the
   * plugin has answered.
   */
  private readonly status = new BehaviorSubject(ConnectionStatus.Offline);
  private readonly statusBoolean = new BehaviorSubject(false);
  private readonly networkInformation = new BehaviorSubject<NetworkInformation | null>(null);

  constructor() {
    if (this.shell.inside) {
      const take = (status: NativeStatus) => {
        const type = nativeType(status);
        // A medium of none outweighs a plugin that says connected.
        const online = status.connected && type !== 'none';
        this.updateNetworkStatus(
          online ? ConnectionStatus.Online : ConnectionStatus.Offline,
          webConnection()?.downlinkMax,
          type,
        );
      };
      void Network.addListener('networkStatusChange', (status) => {
        console.log('change Network: ', status);
        take(status);
      });
      void Network.getStatus().then(take);
    } else {
      const take = (status: ConnectionStatus) => {
        const line = webConnection();
        this.updateNetworkStatus(status, line?.downlink, line?.effectiveType, line?.rtt);
      };
      addEventListener('online', () => take(ConnectionStatus.Online));
      addEventListener('offline', () => take(ConnectionStatus.Offline));
      // No event tells the state at the start, so a browser counts as online until it says
      // otherwise.
      take(ConnectionStatus.Online);
    }
  }

  onNetworkChange(): Observable<ConnectionStatus> {
    return this.status.asObservable();
  }

  isOnline(): Observable<boolean> {
    return this.statusBoolean.asObservable();
  }

  networkInformations(): Observable<NetworkInformation | null> {
    return this.networkInformation.asObservable();
  }

  getNetworkInformations(): NetworkInformation | null {
    return this.networkInformation.value;
  }

  getCurrentNetworkStatus(): ConnectionStatus {
    return this.status.value;
  }

  /** Fast enough to load an update without being asked. A browser names no medium and never counts. */
  isNetworkFast(): boolean {
    console.log('isNetworkFast', this.getNetworkInformations());
    return ['ethernet', 'wifi'].includes(this.type());
  }

  /**
   * True for cellular without a speed class too. In a browser the class describes the speed and
   * not the medium, so a quick wifi line can also count here.
   */
  isNetworkMobileFast(): boolean {
    console.log('isNetworkMobileFast', this.getNetworkInformations());
    return this.type() === '4g';
  }

  updateNetworkStatus(
    status: ConnectionStatus,
    downlink?: number,
    effectiveType?: string,
    rtt?: number,
  ): void {
    console.log('Network status', ConnectionStatus[status]);
    // Subscribers run at once and in this order: one that reads the details on a status change
    // still gets the previous ones.
    this.status.next(status);
    this.statusBoolean.next(status === ConnectionStatus.Online);
    this.networkInformation.next({ downlink, effectiveType, rtt });
  }

  /**
   * Lower case, since the class may come as 4G. Before the first update there are no details, and
   * both speed checks say no.
   */
  private type(): string {
    return (this.getNetworkInformations()?.effectiveType ?? '').toLowerCase();
  }
}
