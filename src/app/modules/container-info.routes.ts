import type { Routes } from '@angular/router';
import { provideIcons } from '../../screens/elements/icons';
import { ContainerInfoPageComponent } from '../../screens/service/container-info/container-info-page.component';
import { provideScreenModule } from '../screen-module';

export default [
  {
    path: '',
    providers: [provideIcons(), provideScreenModule('', 'container-info/')],
    children: [{ path: '', component: ContainerInfoPageComponent }],
  },
] satisfies Routes;
