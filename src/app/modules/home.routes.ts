import type { Routes } from '@angular/router';
import { FahrzeugPageComponent } from '../../screens/fahrzeug/fahrzeug-page.component';
import { FalschesStartwerkDialogComponent } from '../../screens/falsches-startwerk/falsches-startwerk-dialog.component';
import { HomePageComponent } from '../../screens/home/home-page.component';
import { KeineTourDialogComponent } from '../../screens/keine-tour/keine-tour-dialog.component';
import { StandortPageComponent } from '../../screens/standort/standort-page.component';
import { AuthGuard } from '../../session/auth.guard';
import { provideScreenModule } from '../screen-module';

export default [
  {
    path: '',
    providers: provideScreenModule(
      '',
      'home/',
      'update/',
      'dialoge/fahrzeug/',
      'dialoge/standort/',
      'dialoge/keine-benutzerrechte/',
      'dialoge/keine-tour/',
      'dialoge/falsches-startwerk/',
    ),
    children: [
      { path: '', component: HomePageComponent },
      { path: 'dialoge/standort', component: StandortPageComponent },
      { path: 'dialoge/fahrzeug', component: FahrzeugPageComponent },
      { path: 'dialoge/keine-tour', component: KeineTourDialogComponent },
      {
        path: 'dialoge/falsches-startwerk/:standort_id/:werk_id',
        component: FalschesStartwerkDialogComponent,
        canActivate: [AuthGuard],
      },
    ],
  },
] satisfies Routes;
