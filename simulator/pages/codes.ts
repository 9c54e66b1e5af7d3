import type { World } from '../world/world';
export const codesPage = (_world: World) => '';
