/** In milliseconds: when the touch that is being handled happened. Only differences mean anything. */
export type TouchTime = () => number;
