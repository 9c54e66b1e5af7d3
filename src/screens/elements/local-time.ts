import dayjs from 'dayjs';
import 'dayjs/locale/de';
import 'dayjs/locale/pl';
import utc from 'dayjs/plugin/utc';

dayjs.extend(utc);

/**
 * A moment of the back end or of this device in the phone's time zone. Texts without an offset are UTC. Without a
 * moment the text is empty: the date library would take a missing one for now.
 */
export function localTime(
  moment: string | number | Date | null | undefined,
  pattern: string,
  language = globalThis.document?.documentElement.lang || 'de',
): string {
  if (moment === null || moment === undefined || moment === '') return '';
  const time = dayjs.utc(moment).local();
  return time.isValid() ? time.locale(language).format(pattern) : '';
}

/** Weekday and time as the title bars show them: "MO 06:30". German short weekdays end with a dot; it goes. */
export function weekdayTime(moment: Parameters<typeof localTime>[0], language?: string): string {
  return localTime(moment, 'ddd HH:mm', language).toUpperCase().replace('.', '');
}
