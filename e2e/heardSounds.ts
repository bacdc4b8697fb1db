import type { Device } from './device';

interface Heard {
  /** On the page's clock, in milliseconds. */
  at: number;
  hertz: number;
}

const heard = () => (globalThis as unknown as { heard: Heard[] }).heard;

/** From its next page on, the device remembers what it plays. */
export async function listen({ context }: Device): Promise<void> {
  await context.addInitScript(() => {
    const played: Heard[] = [];
    Object.assign(globalThis, { heard: played });
    const { start } = OscillatorNode.prototype;
    OscillatorNode.prototype.start = function (this: OscillatorNode, when) {
      if (this.context.state === 'running') {
        played.push({ at: Date.now(), hertz: this.frequency.value });
      }
      start.call(this, when);
    };
  });
}

export const soundsOf = ({ page }: Device): Promise<Heard[]> => page.evaluate(heard);
