import type { Routes } from '@angular/router';
import { provideIcons } from '../../screens/elements/icons';
import { testPages } from '../../screens/service/playground/navigation-tests';
import { PgInfoPageComponent } from '../../screens/service/playground/pg-info-page.component';
import { PlaygroundPageComponent } from '../../screens/service/playground/playground-page.component';
import { provideScreenModule } from '../screen-module';

export default [
  {
    path: '',
    // The field for a container number speaks as it does on the page that shows a container.
    providers: [provideIcons(), provideScreenModule('', 'container-info/')],
    children: [
      { path: '', component: PlaygroundPageComponent },
      { path: 'info', component: PgInfoPageComponent, data: testPages['playground/info'] },
      { path: 'info2', component: PgInfoPageComponent, data: testPages['playground/info2'] },
    ],
  },
] satisfies Routes;
