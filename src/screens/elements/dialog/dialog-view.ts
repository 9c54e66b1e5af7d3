import type { Action } from '@ngrx/store';
import type { PanelView } from '../blocks/panel.component';
import type { TextRef } from '../text/texts';

/** Without `actions` and `run`, the button goes back. */
export interface DialogButton {
  text: TextRef;
  /** Name of an icon before the text. */
  icon?: string;
  /** Dispatched in order. */
  actions?: readonly Action[];
  /**
   * When a button with actions goes back: after them (unless told otherwise, and unless a reaction has opened a page
   * meanwhile), before them, so that what they open returns to the page below, or never.
   */
  back?: 'after' | 'before' | 'never';
  /** In place of all this. */
  run?: () => unknown;
}

/** What a dialog shows and does; the frame draws it. */
export interface DialogView extends PanelView {
  /** "ios-alert" unless told otherwise. */
  headerIcon?: string;
  /** One or two lines. */
  titles: readonly TextRef[];
  /** A round button on the header's lower edge goes back. */
  closeButton?: boolean;
  /** Picture and texts appear slowly. */
  fadesIn?: boolean;
  /** One button stands in the middle, two share the width. A null keeps its half free. */
  buttons?: readonly (DialogButton | null)[];
  /** What pull-to-refresh dispatches, `AppDatenRefreshAction` unless told otherwise. Null: there is none. */
  refresh?: readonly Action[] | null;
  /** The refresh leaves the request manager alone. */
  refreshKeepsQueries?: boolean;
  /** False hides the scan button of a dialog that scans. */
  scanButton?: boolean;
}
