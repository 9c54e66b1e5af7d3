import { type EnvironmentProviders, provideEnvironmentInitializer } from '@angular/core';
import { addIcons } from 'ionicons/components';
import {
  add,
  addCircleOutline,
  alertCircle,
  arrowBack,
  arrowDown,
  arrowUp,
  business,
  caretDownCircle,
  caretUpCircle,
  checkmarkCircle,
  checkmarkCircleOutline,
  chevronDown,
  close,
  cog,
  ellipsisVertical,
  flag,
  home,
  informationCircleOutline,
  list,
  listCircle,
  location,
  lockClosed,
  logIn,
  logOut,
  menu,
  play,
  radioButtonOff,
  search,
  sync,
  trash,
  warning,
} from 'ionicons/icons';

const icons = {
  add,
  'add-circle-outline': addCircleOutline,
  alert: alertCircle,
  'arrow-back': arrowBack,
  'arrow-dropdown-circle': caretDownCircle,
  'arrow-dropup-circle': caretUpCircle,
  'arrow-up': arrowUp,
  'checkmark-circle': checkmarkCircle,
  'checkmark-circle-outline': checkmarkCircleOutline,
  'chevron-down': chevronDown,
  close,
  cog,
  flag,
  home,
  'ios-alert': alertCircle,
  'ios-arrow-round-down': arrowDown,
  'ios-business': business,
  'ios-checkmark-circle': checkmarkCircle,
  'ios-information-circle-outline': informationCircleOutline,
  'ios-lock': lockClosed,
  'ios-log-out': logOut,
  'ios-more': ellipsisVertical,
  'ios-pin': location,
  'ios-warning': warning,
  list,
  'list-box': listCircle,
  'log-in': logIn,
  'log-out': logOut,
  menu,
  play,
  'radio-button-off': radioButtonOff,
  search,
  sync,
  trash,
};

/** The icons that screens call by name. A name that is missing here shows an empty place. */
export function registerIcons(): void {
  addIcons(icons);
}

/** For every screen module but the home screen's: that one would have to wait for the drawings of all others. */
export function provideIcons(): EnvironmentProviders {
  return provideEnvironmentInitializer(registerIcons);
}
