// @vitest-environment jsdom
import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { provideStore } from '@ngrx/store';
import { expect, it, vi } from 'vitest';
import { AppConfigService, configReducer } from './app-config';

it('takes the configuration as it is, and keeps its secret off the console', async () => {
  const log = vi.spyOn(console, 'log').mockReturnValue();
  TestBed.configureTestingModule({
    providers: [provideStore({ AppConfig: configReducer }), provideHttpClient(), provideHttpClientTesting()],
  });
  const service = TestBed.inject(AppConfigService);
  const loaded = service.loadConfig();
  const config = { Titel: 'Vexo', appInsightsInstrumentationKey: 'secret' };
  TestBed.inject(HttpTestingController).expectOne('assets/config/app.json').flush(config);
  await loaded;
  expect(service.getConfig()).toEqual(config);
  expect(log.mock.calls).toEqual([['app config loaded', { Titel: 'Vexo' }]]);
});
