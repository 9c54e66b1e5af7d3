import type { Station } from './station';

export const ausladen: Station = {
  textFolders: [],
  pages: [],
};
