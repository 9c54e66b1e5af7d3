export interface NavigationTest {
  label: string;
  /** Opened one after the other. */
  pages: readonly string[];
  /** Each navigation begins when the one before it has ended, not at once. */
  waits: boolean;
  /** Inside the framework's change-detection zone. */
  inZone: boolean;
}

export interface TestPage {
  title: string;
  groups: readonly { heading: string; tests: readonly NavigationTest[] }[];
}

/** Heading, ending of the names, name in the circle. */
const ways = [
  ['1. Default', '', 'Open PG Home (Default)', { waits: false, inZone: false }],
  ['2. Async', 'Async', 'Open PG Home (Async)', { waits: true, inZone: false }],
  ['3. Async/UiZone', 'AsyncUiZone', 'Async/UiZone', { waits: true, inZone: true }],
  ['4. UiZone', 'UiZone', 'Open PG Home (UiZone)', { waits: false, inZone: true }],
] as const;

const circle = ['playground/info', 'playground/info2', 'playground'];

/** Two pages to open, each in every way. `end` tells their buttons apart. */
const groups = (...pages: [end: string, page: string][]) =>
  ways.map(([heading, name, , way]) => ({
    heading,
    tests: pages.map(([end, page]) => ({
      label: `Open PG Home (openPGHome${name}${end})`,
      pages: [page],
      ...way,
    })),
  }));

/** By their addresses. */
export const testPages = {
  playground: {
    title: 'TESK PLAYGROUND HOME',
    groups: [
      ...groups(['', 'playground/info'], ['2', 'playground/info2']),
      { heading: '5. Circle', tests: ways.map(([, , label, way]) => ({ label, pages: circle, ...way })) },
    ],
  },
  'playground/info': {
    title: 'TESK PLAYGROUND INFO PAGE1',
    groups: groups(['', 'playground'], ['2', 'playground/info2']),
  },
  'playground/info2': {
    title: 'TESK PLAYGROUND INFO PAGE2',
    groups: groups(['', 'playground'], ['3', 'playground/info']),
  },
} satisfies Record<string, TestPage>;
