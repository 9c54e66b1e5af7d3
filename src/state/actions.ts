export * from './actions/lifecycle.actions';
export * from './actions/selection.actions';
export * from './actions/scan.actions';
export * from './actions/shuttle.actions';
export * from './actions/gandro.actions';
export * from './actions/unused.actions';
