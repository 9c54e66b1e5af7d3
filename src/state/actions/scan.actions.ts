import { createAction, props } from '@ngrx/store';

import type { QrCode } from '../../contract/codes';

export const ContainerScanUiAction = createAction(
  '[SaubereWaescheState] Container Scan durchgeführt',
  props<{ payload: string }>(),
);
export const QrCodeScanUiAction = createAction(
  '[SaubereWaescheState] Scan QR Code durchgeführt',
  props<{ payload: QrCode }>(),
);
export const HomeQrCodeScanUiAction = createAction(
  '[Home] Scan QR Code auf HomePage durchgeführt',
  props<{ payload: QrCode }>(),
);
export const LastContainerScanContainerCustomerAction = createAction(
  '[SaubereWaescheState] Kunde vom letzten ContainerScan',
  props<{ payload: string | null }>(),
);
export const LastContainerScanContainerZyklusIdAction = createAction(
  '[SaubereWaescheState] ContainerZyklusId vom letzten ContainerScan',
  props<{ payload: string | null }>(),
);
export const LastContainerScanTraceIdentifierAction = createAction(
  '[SaubereWaescheState] TraceIdentifier vom letzten ContainerScan',
  props<{ payload: string | null }>(),
);
export const LastContainerScanCommandSucceededAction = createAction(
  '[SaubereWaescheState] ContainerScan Command ist succeeded',
);
export const LastContainerScanCommandFailedAction = createAction(
  '[SaubereWaescheState] ContainerScan Command ist failed',
);
export const LastContainerScanReadModelUpdateAction = createAction(
  '[SaubereWaescheState] ReadModel wurde aufgrund des letzten ContainerScans aktualisiert',
);
export const LastContainerScanContainerRueckmeldungErfolgreichAction = createAction(
  '[SaubereWaescheState] Rückmeldung an den Benutzer, dass der letzte Scan nun der letzte in den Tour Zyklen ist und somit erfolgreich verarbeitet wurde.',
);
export const LastContainerScanContainerClearAction = createAction(
  '[SaubereWaescheState] Clean last container scan',
);
export const LastContainerScanContainerNichtInTourAction = createAction(
  '[SaubereWaescheState] Container nicht in Tour vorhanden',
);
export const LastContainerScanContainerGehoertZuAnderemKundenAction = createAction(
  '[SaubereWaescheState] Container gehört zu einem anderen Kunden',
);
export const LastContainerScanContainerMussErstGewogenWerdenAction = createAction(
  '[SaubereWaescheState] Container muss erst gewogen werden',
);
export const LastContainerScanContainerBeimKundenWiederEinladenAction = createAction(
  '[SaubereWaescheState] Container beim Kunden wieder eingeladen!',
);
export const LastContainerScanContainerSchmutzwaescheBeimKundenWiederAusladenAction = createAction(
  '[SaubereWaescheState] Schmutzwäsche beim Kunden wieder ausladen',
);
export const LastContainerScanContainerBeimKundenSchonAusgeladenAction = createAction(
  '[SaubereWaescheState] Container beim Kunden schon ausgeladen!.',
);
export const LastContainerScanContainerBeimKundenSchonEingeladenAction = createAction(
  '[SaubereWaescheState] Container beim Kunden schon eingeladen!',
);
