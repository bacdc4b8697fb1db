/** All that the rest of the app uses of the live map. It is loaded when a screen first needs it. */
export { LiveMapBroadcaster, type LiveMapState, liveMapBroadcaster } from './liveMapBroadcaster';
export { LIVE_MAP_BUFFER_KEY, LiveMapBuffer, liveMapBuffer } from './liveMapBuffer';
export {
  isLiveMapBusyError,
  isLiveMapSupersededError,
  LiveMapBusyError,
  type LiveMapSession,
  LiveMapSupersededError,
} from './liveMapSession';
export * from './model/joinPayload';
export * from './model/liveMapLimits';
export { maxBatchesPerFlush } from './model/sendingRules';
