/*
 * Shows the state of the connection, a switch for the request manager and six counts of commands
 * and queries. Everything shown is a signal fed by the network service, the manager or the store,
 * so the template follows without subscriptions of its own. A tap on a count opens the page that
 * belongs to its list, a tap on the switch turns the manager on or off.
 */
import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { Store } from '@ngrx/store';
import { NetworkService } from '../../device/network';
import { FenroManagerService } from '../../server/fenro-manager.service';
import {
  getCommandFailedCount,
  getCommandQueueCount,
  getCommandStackCount,
  getQueryFailedCount,
  getQueryQueueCount,
  getQueryStackCount,
} from '../../state/fenro-manager';
import { Navigation } from '../../state/navigation';
import type { SyncPage } from '../../state/pages';

/** Our tool on the road: the line, the request manager's switch and what waits in its lists. */
@Component({
  selector: 'app-request-bar',
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @if (online()) {
      <span class="TESK-Badge-Gruen">{{ line() }}</span>
    } @else {
      <span class="TESK-Badge-Rot">OFFLINE</span>
    }
    <button type="button" [class]="enabled() ? 'TESK-Badge-Gruen' : 'TESK-Badge-Rot'" (click)="toggle()">
      {{ enabled() ? 'ON' : 'OFF' }}
    </button>
    @for (group of groups; track group.label) {
      <span class="TESK-Badge-1">{{ group.label }}</span>
      @for (list of group.lists; track list) {
        <button type="button" [class]="list.color" (click)="open(list.page)">{{ list.count() }}</button>
      }
    }
  `,
  styleUrl: './request-bar.component.css',
})
export class RequestBarComponent {
  private readonly store = inject<Store<object>>(Store);
  private readonly network = inject(NetworkService);
  private readonly manager = inject(FenroManagerService);
  private readonly navigation = inject(Navigation);
  private readonly information = toSignal(this.network.networkInformations());

  protected readonly online = toSignal(this.network.isOnline());
  protected readonly enabled = toSignal(this.manager.isEnabled$());
  /**
   * A missing figure leaves its place empty, but a 0 is shown: '4g', 10 and no rtt give '4g | 10 |
   * '. Before the first information arrives only the separators stand there.
   */
  protected readonly line = computed(() => {
    const { effectiveType, downlink, rtt } = this.information() ?? {};
    return [effectiveType, downlink, rtt].map((figure) => figure ?? '').join(' | ');
  });

  /**
   * Built once, as only the counts inside change, and they are signals. It must stay below the
   * store field, which list() reads while the fields are being set up. Each group runs from failed
   * over queued to stacked; the queued and stacked queries open the plain dialog, the others the
   * admin one.
   */
  protected readonly groups = [
    {
      label: 'C',
      lists: [
        this.list('TESK-Badge-Rot', getCommandFailedCount, 'sync-admin-dialog'),
        this.list('TESK-Badge-Orange', getCommandQueueCount, 'sync-admin-dialog'),
        this.list('TESK-Badge-Gruen', getCommandStackCount, 'sync-admin-dialog'),
      ],
    },
    {
      label: 'Q',
      lists: [
        this.list('TESK-Badge-Rot', getQueryFailedCount, 'sync-admin-dialog'),
        this.list('TESK-Badge-Orange', getQueryQueueCount, 'sync-dialog'),
        this.list('TESK-Badge-Gruen', getQueryStackCount, 'sync-dialog'),
      ],
    },
  ];

  /**
   * Until the manager has reported its state, enabled() is undefined: the button reads OFF and a
   * tap turns it on.
   */
  protected toggle(): void {
    if (this.enabled()) this.manager.disableService();
    else this.manager.enableService();
  }

  protected open(page: SyncPage): void {
    // The page names are the child paths in the route table of fenro-manager.
    void this.navigation.open(`fenro-manager/${page}`);
  }

  private list(color: string, count: (state: object) => number, page: SyncPage) {
    return { color, count: this.store.selectSignal(count), page };
  }
}
