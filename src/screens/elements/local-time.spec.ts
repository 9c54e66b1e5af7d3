/*
 * Checks the conversion of moments to the phone's zone. The results depend on the process's time
 * zone, so it is fixed to Berlin around the tests.
 */
import { afterAll, beforeAll, expect, it } from 'vitest';
import { localTime, weekdayTime } from './local-time';

const zone = process.env['TZ'];
beforeAll(() => void (process.env['TZ'] = 'Europe/Berlin'));
afterAll(() => void (process.env['TZ'] = zone));

// July is two hours ahead of UTC, January one: 23:30 on 1 January reads 00:30 on the 2nd.
it.each([
  ['2024-07-01T04:30:00', 'dd HH:mm', 'de', 'Mo 06:30'],
  ['2024-07-01T04:30:00Z', 'HH:mm', 'de', '06:30'],
  ['2024-01-01T23:30:00', 'DD.MM. HH:mm', 'pl', '02.01. 00:30'],
  [new Date(Date.UTC(2024, 6, 1, 4, 30)), 'HH:mm', 'de', '06:30'],
  [null, 'HH:mm', 'de', ''],
  [undefined, 'HH:mm', 'de', ''],
  ['gestern', 'HH:mm', 'de', ''],
])('%s as "%s" in %s reads "%s"', (moment, pattern, language, shown) => {
  expect(localTime(moment, pattern, language)).toBe(shown);
});

// The German "Mo." loses its dot; the Polish "pon" has none.
it('shows weekday and time without the dot of the German short form', () => {
  expect(weekdayTime('2024-07-01T04:30:00', 'de')).toBe('MO 06:30');
  expect(weekdayTime('2024-07-01T04:30:00', 'pl')).toBe('PON 06:30');
});
