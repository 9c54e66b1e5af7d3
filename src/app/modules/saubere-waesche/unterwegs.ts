import type { Station } from './station';

export const unterwegs: Station = {
  textFolders: [],
  pages: [],
};
