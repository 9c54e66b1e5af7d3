import { Injectable, inject } from '@angular/core';
import { NavigationEnd, NavigationError, Router } from '@angular/router';
import { Store } from '@ngrx/store';
import { filter, take } from 'rxjs';
import { askAgain } from '../device/app-files';
import type { Page } from './pages';
import { getTourStatus } from './selectors/tour';
import { WayBack } from './way-back';

/** The way from page to page for reactions and dialogs alike. */
@Injectable({ providedIn: 'root' })
export class Navigation {
  private readonly router = inject(Router);
  private readonly tourStatus = inject<Store<object>>(Store).selectSignal(getTourStatus);
  private requests: Promise<boolean>[] = [];
  private readonly wayBack = new WayBack();

  constructor() {
    const failed$ = this.router.events.pipe(filter((event) => event instanceof NavigationError));
    failed$.subscribe(() => void askAgain());
    // Where the first page's file is missing, the screen would stay empty. The home screen has come with the start; tried again
    // and again, it could send a signed-out driver round in circles.
    failed$
      .pipe(
        take(1),
        filter(() => !this.router.navigated),
      )
      .subscribe(() => void this.router.navigateByUrl('/home'));
    this.router.events.pipe(filter((event) => event instanceof NavigationEnd)).subscribe(() => {
      const { returnUrl } = this.router.parseUrl(this.router.url).queryParams;
      this.wayBack.entered(this.address, typeof returnUrl === 'string' ? returnUrl : undefined);
    });
  }

  /** The current address without its query: the way back that an opened page is given. */
  get address(): string {
    return this.router.url.split('?')[0];
  }

  /** Whether a dialog is shown or about to be. It may ask about the last scan. */
  get asks(): boolean {
    const next = this.router.currentNavigation()?.extractedUrl.toString() ?? this.router.url;
    return next.split('?')[0].split('/').includes('dialoge');
  }

  /**
   * Opens a page, alone or with the ids in its address. Every id is encoded on its own, so that a scanned one can't lead
   * elsewhere. The page gets the current address as its way back unless `returnUrl` says otherwise; null gives it none.
   */
  open(to: Page | readonly [Page, ...string[]], returnUrl: string | null = this.address): Promise<boolean> {
    const [page, ...ids] = typeof to === 'string' ? [to] : to;
    const way = ['/', ...page.split('/'), ...ids];
    const request = this.router.navigate(way, { queryParams: returnUrl ? { returnUrl } : {} });
    return this.keep(request);
  }

  /** Leaves the page shown now by its own way back. The phone's back key does the same. */
  leave(): Promise<boolean> {
    return this.back(this.wayBack.from(this.address, this.tourStatus()));
  }

  /** Leads to an earlier page. One that can't be opened leads home: a button that does nothing would hold the driver up. */
  back(returnUrl: string): Promise<boolean> {
    const request = this.router.navigateByUrl(returnUrl).catch((error) => {
      console.error('Navigation:: the way led home instead.', error);
      return this.router.navigateByUrl('/home');
    });
    return this.keep(request);
  }

  /**
   * Runs a dispatch and tells whether a page that a reaction asked for meanwhile has really opened. A dialog that
   * left all the same would wipe a refusal off the screen, and the driver would believe that all is well.
   */
  async openedDuring(dispatch: () => void): Promise<boolean> {
    const before = this.address;
    this.requests = [];
    dispatch();
    const opened = await Promise.all(this.requests);
    return opened.includes(true) && this.address !== before;
  }

  private keep(request: Promise<boolean>): Promise<boolean> {
    const settled = request.catch((error) => {
      console.error('Navigation:: the page could not be opened.', error);
      return false;
    });
    this.requests.push(settled);
    return settled;
  }
}
