/** Answers true when it went back, false to leave the action to an earlier handler. */
export type BackHandler = () => boolean;

/** The handler that came last is asked first. Returns the way to remove it. */
export type OnBackAction = (handler: BackHandler) => () => void;
