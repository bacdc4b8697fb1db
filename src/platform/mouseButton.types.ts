/** Whether the press that is being handled is one of a mouse's other buttons. */
export type IsOtherButton = () => boolean;
