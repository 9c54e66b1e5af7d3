import type { Routes } from '@angular/router';
import { HomePageComponent } from '../../screens/home/home-page.component';
import { provideScreenModule } from '../screen-module';

export const homeTexts = [
  '',
  'home/',
  'update/',
  'dialoge/fahrzeug/',
  'dialoge/standort/',
  'dialoge/keine-benutzerrechte/',
  'dialoge/keine-tour/',
  'dialoge/falsches-startwerk/',
];

export default [
  {
    path: '',
    providers: provideScreenModule(...homeTexts),
    children: [
      { path: '', component: HomePageComponent },
      { path: 'dialoge', loadChildren: () => import('./home-dialoge.routes') },
    ],
  },
] satisfies Routes;
