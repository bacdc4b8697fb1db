import type { CoverLastPress } from './coverLastPress.types';

/** Forms and screens take their time to slide in and out here. */
export const coverLastPress: CoverLastPress = () => {};
