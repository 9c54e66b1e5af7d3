import { Injectable, inject } from '@angular/core';
import { Router } from '@angular/router';

/** The way from page to page for reactions and dialogs alike. */
@Injectable({ providedIn: 'root' })
export class Navigation {
  private readonly router = inject(Router);
  private requests: Promise<boolean>[] = [];

  /** The current address without its query: the way back that an opened page is given. */
  get address(): string {
    return this.router.url.split('?')[0];
  }

  /**
   * Opens a page. Every segment is encoded on its own, so that a scanned id can't lead elsewhere. The page gets
   * the current address as its way back unless `returnUrl` says otherwise; null gives it none.
   */
  open(segments: readonly string[], returnUrl: string | null = this.address): Promise<boolean> {
    const request = this.router.navigate(['/', ...segments], { queryParams: returnUrl ? { returnUrl } : {} });
    return this.keep(request);
  }

  /** Leaves a page. One that can't be opened leads home: a button that does nothing would hold the driver up. */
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
