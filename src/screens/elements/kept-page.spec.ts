// @vitest-environment jsdom
import { Component, inject, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { expect, it } from 'vitest';
import { KeptPage } from './kept-page';

/**
 * Shared by both cases, so each sets it back to "none" before it leaves the page.
 */
const customers = signal('none');

@Component({ selector: 'app-kept', template: '', hostDirectives: [KeptPage] })
class KeptComponent {
  readonly customers = inject(KeptPage).keep(customers);
}

it.each([
  ['as he left it', true, 'none'],
  ['with what has come since, where nothing had come before he left', false, 'all'],
])('a page stays until the driver is back %s', (_, isRead, kept) => {
  const page = TestBed.createComponent(KeptComponent);
  const shown = page.componentInstance.customers;
  customers.set('none');
  // Reading decides what is kept: a value read before leaving stays, "none"; otherwise the first
  // one read afterwards does, "all".
  if (isRead) shown();
  page.nativeElement.dispatchEvent(new Event('ionViewWillLeave'));
  customers.set('all');
  expect(shown()).toBe(kept);
  // A second change while the page is left must not show in either case; entering again lets "one"
  // through.
  customers.set('one');
  expect(shown()).toBe(kept);
  page.nativeElement.dispatchEvent(new Event('ionViewWillEnter'));
  expect(shown()).toBe('one');
});
