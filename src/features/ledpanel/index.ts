/** What the panels offer to the rest of the app. It is loaded when a screen first needs it. */
export { ledPanelState } from './ledPanelState';
export {
  encodeBrightnessCommand,
  encodeClearCommand,
  encodeClockCommand,
  encodePowerCommand,
  IPIXEL_UUIDS,
} from './model/iPixelProtocol';
export { isNarrowGlyph, isRenderableChar, RENDERABLE_CHARS } from './model/panelFonts';
export { pixelsToRgbBuffer, renderCountdownToPixels } from './model/panelFrames';
export {
  composePanelMessage,
  foldPanelText,
  PANEL_TEXT_MAX_LENGTH,
  panelTextRows,
  sanitisePanelText,
} from './model/panelText';
export { MAX_COUNTDOWN_DISPLAY_SECONDS, planLedClockDisplay } from './model/panelTimes';
export { createSimplePng } from './model/png';
export { renderTargetToPixels } from './model/targetFrame';
export { setDebugLogCallback } from './service/debugLog';
export { ledPanelService } from './service/ledPanelService';
