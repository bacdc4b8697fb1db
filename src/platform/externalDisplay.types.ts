/** A screen beside the device's own: one plugged in, or a television that the device sends its picture to. */
export interface ExternalDisplay {
  /** Asked whenever something could be shown; a display that is attached later counts the next time. */
  isConnected(): Promise<boolean>;
  /** Fills it with the root that `index.ts` has registered by this name. */
  show(root: string): Promise<void>;
  hide(): Promise<void>;
}
