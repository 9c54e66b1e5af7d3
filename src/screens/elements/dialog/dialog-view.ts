import type { Action } from '@ngrx/store';
import type { Page } from '../../../state/pages';
import type { PanelView } from '../blocks/panel.component';
import type { TextRef, TextValues } from '../text/texts';

/** What a button does. Without `actions` and `run` it goes back. */
export interface ButtonDeed {
  /** Dispatched in order. */
  actions?: readonly Action[];
  /**
   * When a button with actions goes back: after them (unless told otherwise, and unless a reaction has opened a page
   * meanwhile), before them, so that what they open returns to the page below, or never.
   */
  back?: 'after' | 'before' | 'never';
  /** What the button opens in place of the way back. */
  to?: Page;
  /** In place of all this. */
  run?: () => unknown;
}

export interface DialogButton extends ButtonDeed {
  text: TextRef;
  /** Name of an icon before the text. */
  icon?: string;
}

/** A question in the middle of the page, with its answers below it. */
export interface DialogPanel extends PanelView {
  buttons?: readonly DialogButton[];
}

/** What a dialog shows and does; the frame draws it. */
export interface DialogView extends PanelView {
  /** "ios-alert" unless told otherwise. Null: there is none. */
  headerIcon?: string | null;
  /** One or two lines. */
  titles: readonly TextRef[];
  /** A round button on the header's lower edge goes back. */
  closeButton?: boolean;
  /** Picture and texts appear slowly. */
  fadesIn?: boolean;
  /** Below the dialog's own picture and texts. */
  panels?: readonly DialogPanel[];
  /** One button stands in the middle, two share the width. A null keeps its half free. */
  buttons?: readonly (DialogButton | null)[];
  /** What pull-to-refresh dispatches, `AppDatenRefreshAction` unless told otherwise. Null: there is none. */
  refresh?: readonly Action[] | null;
  /** The refresh leaves the request manager alone. */
  refreshKeepsQueries?: boolean;
  /** False hides the scan button of a dialog that scans. */
  scanButton?: boolean;
}

/** The texts that a dialog has under its own name ("Dialog_NAME_Titel", …); `values` stand in the label. */
export function dialogTexts(
  name: string,
  values: TextValues = {},
): Pick<DialogView, 'titles' | 'headline' | 'label'> {
  return {
    titles: [`Dialog_${name}_Titel`, `Dialog_${name}_Titel2`],
    headline: `Dialog_${name}_HL_${name}`,
    label: [`Dialog_${name}_Lbl_${name}`, values],
  };
}
