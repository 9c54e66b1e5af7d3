import type { SheriffConfig } from '@softarc/sheriff-core';

/** The rooms, from the top down: a room may import from those below it, never from one above. */
const rooms = ['app', 'screens', 'workflows', 'server', 'session', 'state', 'device', 'contract'];

function below(room: string): string[] {
  const lower = rooms.slice(rooms.indexOf(room) + 1);
  // Screens and workflows meet in the store, or a reaction would soon decide what one screen needs.
  return room === 'screens' ? lower.filter((other) => other !== 'workflows') : lower;
}

export const config: SheriffConfig = {
  entryFile: 'src/main.ts',
  enableBarrelLess: true,
  autoTagging: false,
  modules: {
    'src/environments': ['environment'],
    ...Object.fromEntries(rooms.map((room) => [`src/${room}`, [room]])),
  },
  depRules: {
    root: ['app', 'environment'],
    environment: [],
    ...Object.fromEntries(rooms.map((room) => [room, [room, ...below(room), 'environment']])),
  },
};
