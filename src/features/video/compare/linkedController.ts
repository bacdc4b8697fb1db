import type { FrameController } from '../engine/useFrameSource';
import { frameBeside } from '../model/alignment';
import type { VideoSlot } from '../model/videoProject';

/** Moves clip A, and clip B to what belongs beside it. */
export function linkedController(
  controllerA: FrameController,
  controllerB: FrameController,
  slotA: VideoSlot,
  slotB: VideoSlot,
): FrameController {
  const follow = (frameA: number) => {
    controllerB.goTo(frameBeside(frameA, slotA, slotB));
    return frameA;
  };
  return {
    ...controllerA,
    goTo: (frame) => follow(controllerA.goTo(frame)),
    step: (delta) => follow(controllerA.step(delta)),
    scrubTo: (share) => follow(controllerA.scrubTo(share)),
  };
}
