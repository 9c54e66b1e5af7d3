import type { Action } from '@ngrx/store';
import type { TextRef } from '../text/texts';

export interface DialogButton {
  text: TextRef;
  /** Dispatched in order; then the dialog goes back, unless a reaction has opened a page meanwhile. */
  actions?: readonly Action[];
  /** In place of the way back, for a button that does something else. */
  run?: () => unknown;
  disabled?: boolean;
}

/** What a dialog shows and does; the frame draws it. A button without `actions` and `run` goes back. */
export interface DialogView {
  /** Name of the header's icon; "ios-alert" unless told otherwise. */
  headerIcon?: string;
  /** One or two title lines. */
  titles: readonly TextRef[];
  /** A picture below "assets/tesk/icons/" by its file name, or the name of an icon. */
  icon?: string;
  headline?: TextRef;
  label?: TextRef;
  /** Shown below the label as errors. */
  errors?: readonly TextRef[];
  /** None: the dialog brings a footer of its own. */
  buttons?: readonly DialogButton[];
}
