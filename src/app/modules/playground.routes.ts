import { testPages } from '../../screens/service/playground/navigation-tests';
import { PgInfoPageComponent } from '../../screens/service/playground/pg-info-page.component';
import { PlaygroundPageComponent } from '../../screens/service/playground/playground-page.component';
import { lazyModule } from './lazy-module';

export default lazyModule(
  // The field for a container number speaks as it does on the page that shows a container.
  ['', 'container-info/'],
  [
    { path: '', component: PlaygroundPageComponent },
    { path: 'info', component: PgInfoPageComponent, data: testPages['playground/info'] },
    { path: 'info2', component: PgInfoPageComponent, data: testPages['playground/info2'] },
  ],
);
