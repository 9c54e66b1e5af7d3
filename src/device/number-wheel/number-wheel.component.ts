import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonPicker } from '@ionic/angular/ion-picker';
import { IonPickerColumn } from '@ionic/angular/ion-picker-column';
import { IonPickerColumnOption } from '@ionic/angular/ion-picker-column-option';
import { ModalController } from '@ionic/angular/modal-controller';

export interface Wheel {
  title: string;
  /** From the top down. */
  values: readonly string[];
  /** The one that stands in the middle at first. */
  chosen: string;
  ok: string;
  cancel: string;
}

@Component({
  selector: 'app-number-wheel',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [IonButton, IonPicker, IonPickerColumn, IonPickerColumnOption],
  template: `<h2>{{ wheel.title }}</h2>
    <ion-picker>
      <ion-picker-column #column [attr.aria-label]="wheel.title" [value]="wheel.chosen">
        @for (value of wheel.values; track value) {
          <ion-picker-column-option [value]="value" (click)="stopAt($event)">{{
            value
          }}</ion-picker-column-option>
        }
      </ion-picker-column>
    </ion-picker>
    <div class="buttons">
      <ion-button fill="outline" shape="round" (click)="modals.dismiss()">{{ wheel.cancel }}</ion-button>
      <ion-button shape="round" (click)="modals.dismiss(column.value)">{{ wheel.ok }}</ion-button>
    </div>`,
  styles: `
    :host {
      display: block;
      padding: 16px 8px calc(8px + var(--ion-safe-area-bottom, 0px));
    }
    h2 {
      margin: 0;
      font-size: 20px;
      font-weight: 700;
      text-align: center;
    }
    ion-picker {
      --highlight-background: var(--paper-soft);
    }
    /* The wheel turns only where a number lies under the finger. */
    ion-picker-column-option {
      width: 80vw;
    }
    .option-active {
      font-weight: 700;
    }
    .buttons {
      display: flex;
      gap: 8px;
    }
    ion-button {
      flex: 1;
      min-height: var(--touch);
      font-size: 16px;
    }
  `,
})
export class NumberWheelComponent {
  /** Set when the widget kit creates the component. */
  readonly wheel!: Wheel;

  protected readonly modals = inject(ModalController);

  /**
   * To a number that was tapped the wheel rolls by itself. On a phone that is busy meanwhile it takes one on the way for
   * the chosen one, so it has to be there at once.
   */
  protected stopAt({ currentTarget }: Event): void {
    void (currentTarget as Element).closest('ion-picker-column')?.scrollActiveItemIntoView();
  }
}
