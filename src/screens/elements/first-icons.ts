import { addIcons } from 'ionicons/components';
import lkw from '../../../public/assets/tesk/icons/lkw.svg';
import qr from '../../../public/assets/tesk/icons/qr.svg';
import scannerAn from '../../../public/assets/tesk/icons/scanner_an.svg';
import scannerAus from '../../../public/assets/tesk/icons/scanner_aus.svg';

/**
 * Copied from the icon package. Its icons lie in one module: importing a single one here would bring those of all
 * screens into the first bundle.
 */
const copied = {
  'arrow-up':
    "<path d='m112 244 144-144 144 144M256 120v292' stroke-linecap='round' stroke-linejoin='round' stroke-width='48px' class='ionicon-fill-none'/>",
  'ios-arrow-round-down':
    "<path d='m112 268 144 144 144-144M256 392V100' stroke-linecap='round' stroke-linejoin='round' stroke-width='48px' class='ionicon-fill-none'/>",
  'ios-pin':
    "<circle cx='256' cy='192' r='32'/><path d='M256 32c-88.22 0-160 68.65-160 153 0 40.17 18.31 93.59 54.42 158.78 29 52.34 62.55 99.67 80 123.22a31.75 31.75 0 0 0 51.22 0c17.42-23.55 51-70.88 80-123.22C397.69 278.61 416 225.19 416 185c0-84.35-71.78-153-160-153m0 224a64 64 0 1 1 64-64 64.07 64.07 0 0 1-64 64'/>",
  list: "<path d='M160 144h288M160 256h288M160 368h288' stroke-linecap='round' stroke-linejoin='round' stroke-width='48px' class='ionicon-fill-none'/><circle cx='80' cy='144' r='16' stroke-linecap='round' stroke-linejoin='round' class='ionicon-fill-none ionicon-stroke-width'/><circle cx='80' cy='256' r='16' stroke-linecap='round' stroke-linejoin='round' class='ionicon-fill-none ionicon-stroke-width'/><circle cx='80' cy='368' r='16' stroke-linecap='round' stroke-linejoin='round' class='ionicon-fill-none ionicon-stroke-width'/>",
  menu: "<path d='M88 152h336M88 256h336M88 360h336' stroke-linecap='round' stroke-miterlimit='10' stroke-width='48px' class='ionicon-fill-none'/>",
};

const svg = (drawing: string) =>
  `<svg xmlns='http://www.w3.org/2000/svg' viewBox='0 0 512 512' class='ionicon'>${drawing}</svg>`;

/** The pictures of the first screen, by the names under which `app-picture` shows them. */
export const firstPictures: Partial<Record<string, string>> = {
  'lkw.svg': lkw,
  'qr.svg': qr,
  'scanner_an.svg': scannerAn,
  'scanner_aus.svg': scannerAus,
  ...Object.fromEntries(Object.entries(copied).map(([name, drawing]) => [name, svg(drawing)])),
};

/** The refresher's arrow; the widget kit looks for it by itself. */
export function registerFirstIcons(): void {
  const name = 'ios-arrow-round-down';
  // The package's own text to the letter: it warns of each icon that comes in two versions.
  addIcons({ [name]: `data:image/svg+xml;utf8,${svg(copied[name])}` });
}
