import type { HttpInterceptorFn } from '@angular/common/http';
import { inject } from '@angular/core';
import { from, switchMap } from 'rxjs';
import { FirstScreen } from '../device/first-screen';

/** What the first screen asks the back end goes out when it can be seen: in a cellar it would only wait longer. */
export const firstScreenFirst: HttpInterceptorFn = (request, next) =>
  request.url.includes('/vexo/api/')
    ? from(inject(FirstScreen).shown).pipe(switchMap(() => next(request)))
    : next(request);
