/** The display stays on until the returned function is called. */
export type KeepAwake = () => () => void;
