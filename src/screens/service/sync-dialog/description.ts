import type { AbholungKundeFertigRequest, ContainerScanRequest } from '../../../contract/records';
import type { RequestAction } from '../../../state/fenro-manager-requests';

type Body = {
  abholungKundeFertigRequest?: AbholungKundeFertigRequest;
  containerScanRequest?: ContainerScanRequest;
};

/** What the driver calls a command. Those that move no container and finish no customer have only their time. */
export function describeCommand(action: RequestAction): string {
  const { abholungKundeFertigRequest: pickUp, containerScanRequest: scan } = action as Body;
  if (pickUp) return `Kunde ${pickUp.kunde_id} fertig`;
  if (!scan) return '';
  const kinds = [scan.ist_leercontainer && '(LEER)', scan.ist_schmutzcontainer && '(SCHMUTZ)'];
  return `Container ${scan.container_nummer} ${kinds.filter(Boolean).join(' ') || '(SAUBER)'}`;
}
