export * from './selectors/fields';
export * from './selectors/tour';
export * from './selectors/groups';
export * from './selectors/histories';
export * from './selectors/permission';
export * from './selectors/covered';
