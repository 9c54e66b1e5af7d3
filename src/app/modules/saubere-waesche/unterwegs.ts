import { BeimKundenPageComponent } from '../../../screens/unterwegs/beim-kunden/beim-kunden-page.component';
import { type Station, page } from './station';

export const unterwegs: Station = {
  textFolders: [],
  pages: [page('beim-kunden/:kunde_id', BeimKundenPageComponent)],
};
