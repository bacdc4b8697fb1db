/** Controls that hide let touches through. */
export const fading = (isShown: boolean) =>
  ({
    opacity: isShown ? 1 : 0,
    pointerEvents: isShown ? 'auto' : 'none',
    transitionProperty: 'opacity',
    transitionDuration: '180ms',
  }) as object;
