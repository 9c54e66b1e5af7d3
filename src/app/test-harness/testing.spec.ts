// @vitest-environment jsdom
import { Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { expect, it } from 'vitest';
import { TestingComponent } from './testing.component';
import { TestingService } from './testing.service';

@Component({ selector: 'app-first-panel', template: 'first' })
class FirstPanel {}
@Component({ selector: 'app-second-panel', template: 'second' })
class SecondPanel {}

it('keeps the panel of the last screen that brought one, and shows a prepared one', async () => {
  const testing = TestBed.inject(TestingService);
  const view = TestBed.createComponent(TestingComponent);
  // Waits until the view is stable, so that a new signal value has been rendered before the text
  // is read.
  const shown = async () => (await view.whenStable(), view.nativeElement.textContent);
  const testComponentResolver = { resolveComponentFactory: <Type>(type: Type) => type };

  testing.publishTest({ testComponentType: FirstPanel, testComponentResolver });
  expect(await shown()).toContain('first');
  // Brings no panel type, so publishTest returns early and the first one stays.
  testing.publishTest({ testComponentResolver });
  // Without a resolver only the type moves on; the instance, which the view shows, is still the
  // first panel.
  testing.publishTest({ testComponentType: SecondPanel });
  expect(testing.testComponentType$.value).toBe(SecondPanel);
  expect(await shown()).toContain('first');
});
