import { createAction } from '@ngrx/store';

/** The phone's shell put the app to the back; the scanner has been stopped by then. */
export const GandroPauseAction = createAction(
  '[GandroActions] App in den Pause Modus versetzt (Pause Event)',
);
export const GandroResumeAction = createAction('[GandroActions] App Ausführung fortsetzen. (Resume Event)');
