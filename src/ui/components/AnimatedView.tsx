import Animated from 'react-native-reanimated';

export { css as animations } from 'react-native-reanimated';

/** A view whose style can name an animation made by `animations.create`. */
export const AnimatedView = Animated.View;
