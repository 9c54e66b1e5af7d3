import type { HttpInterceptorFn } from '@angular/common/http';
import { inject } from '@angular/core';
import { race, switchMap, timer } from 'rxjs';
import { FirstScreen } from '../device/first-screen';

/** A command must get out even if the first screen never becomes complete, for instance for want of a text. */
const longestWait = 3000;

/** What the first screen asks the back end goes out when it can be seen: in a cellar it would only wait longer. */
export const firstScreenFirst: HttpInterceptorFn = (request, next) =>
  request.url.includes('/vexo/api/')
    ? race(inject(FirstScreen).shown, timer(longestWait)).pipe(switchMap(() => next(request)))
    : next(request);
