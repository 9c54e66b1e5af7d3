const cleanLaundry = '/saubere-waesche/';
const tourPage = '/saubere-waesche/tour';
const storagePlaceDialog = '/saubere-waesche/dialoge/kein-lagerplatz-gescannt';

/**
 * Where a dialog's back button leads, so that the driver never gets stuck. The dialog that asks for a storage place
 * is done once it has led on: returning to it would ask for the same scan again.
 */
export function wayBack(returnUrl: string, dialogUrl: string): string {
  if (!dialogUrl.startsWith(cleanLaundry)) return returnUrl || '/home';
  return !returnUrl || returnUrl.startsWith(storagePlaceDialog) ? tourPage : returnUrl;
}
