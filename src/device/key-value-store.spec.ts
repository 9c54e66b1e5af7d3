// @vitest-environment jsdom
import { expect, it, vi } from 'vitest';
import { KeyValueStore } from './key-value-store';

it('keeps apart from the mirrored slices, and a broken entry counts as absent', async () => {
  const errors = vi.spyOn(console, 'error').mockImplementation(() => undefined);
  const store = new KeyValueStore();
  localStorage.setItem('lang', '{"currentLang":"pl"}');
  await store.set('lang', 'de');
  expect(await store.get('lang')).toBe('de');
  expect(localStorage.getItem('lang')).toBe('{"currentLang":"pl"}');

  // JSON that breaks off makes the parsing throw; the store reports it and answers null. Exactly
  // one report also means that the good entry above caused none.
  localStorage.setItem('vexo/vexo/lang', '{"cut');
  expect(await store.get('lang')).toBeNull();
  expect(errors).toHaveBeenCalledOnce();

  await store.remove('lang');
  // Only the slice's own entry is left.
  expect(localStorage).toHaveLength(1);
});
