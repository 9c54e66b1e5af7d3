/*
 * Turns a table of dialogs into child routes below one parent, which provides the icons for all of
 * them. No dictionary is set up here; the parent route in home.routes does that.
 */
import type { Route, Routes } from '@angular/router';
import { provideIcons } from '../../screens/elements/icons';
import { FahrzeugPageComponent } from '../../screens/start/fahrzeug/fahrzeug-page.component';
import { FalschesStartwerkDialogComponent } from '../../screens/start/falsches-startwerk/falsches-startwerk-dialog.component';
import { KeineTourDialogComponent } from '../../screens/start/keine-tour/keine-tour-dialog.component';
import { StandortPageComponent } from '../../screens/start/standort/standort-page.component';
import { AuthGuard } from '../../session/auth.guard';
import type { HomeDialog } from '../../state/pages';

/**
 * The Record type makes the compiler ask for a row per dialog. The key serves as path unless the
 * row brings one, because the row is spread last: 'falsches-startwerk' thus gets its two
 * parameters.
 */
const dialogs: Record<HomeDialog, Route> = {
  standort: { component: StandortPageComponent },
  fahrzeug: { component: FahrzeugPageComponent },
  'keine-tour': { component: KeineTourDialogComponent },
  'falsches-startwerk': {
    path: 'falsches-startwerk/:standort_id/:werk_id',
    component: FalschesStartwerkDialogComponent,
    canActivate: [AuthGuard],
  },
};

/** The dialogs behind the home screen. They share its dictionary. */
export default [
  {
    path: '',
    providers: [provideIcons()],
    children: Object.entries(dialogs).map(([path, route]) => ({ path, ...route })),
  },
] satisfies Routes;
