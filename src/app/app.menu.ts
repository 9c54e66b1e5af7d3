/*
 * Holds the app's menu: one entry, which leads to /home and is marked for signed-in users only.
 */
import type { NaviMenuItem } from '../state/navi';

export const appMenu: readonly NaviMenuItem[] = [
  {
    title: 'Home ohne Zugriff',
    icon: '<ion-icon name="home"></ion-icon>',
    routerLink: '/home',
    translationKey: 'NAVI_HOME',
    showOnlyWhenLoggedIn: true,
    dev: false,
    hideWhenLoggedIn: false,
    mustAdmin: false,
    active: true,
    key: null,
  },
];
