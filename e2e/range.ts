import assert from 'node:assert/strict';
import type { CDPSession, Locator, Page } from 'playwright-core';

/** In percent of the side of the target's square. */
type Place = readonly [x: number, y: number];

type TouchType = 'touchStart' | 'touchMove' | 'touchEnd';

/** Fingers on a target of the recorder. */
export class Range {
  private touchscreen?: CDPSession;

  constructor(
    readonly page: Page,
    private readonly target = page.getByTestId('recorder-target'),
  ) {}

  get saveState(): Locator {
    return this.page.getByTestId('recorder-save-state');
  }

  marker(number: number): Locator {
    return this.page.getByLabel(new RegExp(`^Shot ${number}\\. `));
  }

  /** One shot after the other, as fast as they come: a second tap right after one is a bounce. */
  async shoot(...places: Place[]): Promise<void> {
    const before = await this.page.getByLabel(/^Shot \d+\. /).count();
    for (const [index, place] of places.entries()) {
      await this.becomesFree(place);
      await this.tap(place);
      await this.marker(before + index + 1).waitFor();
      await this.page.waitForTimeout(300);
    }
  }

  /** For a moment, a new screen is covered where it was opened: a double tap's second half is no shot. */
  private async becomesFree(place: Place): Promise<void> {
    const target = await this.target.elementHandle();
    // Playwright's own trial would be a touch, and the shot after it a bounce.
    await target!.waitForElementState('stable');
    const point = await this.onScreen(place);
    await this.page.waitForFunction(
      ({ target, point }) => target?.contains(document.elementFromPoint(point.x, point.y)),
      { target, point },
    );
  }

  async tap(place: Place): Promise<void> {
    const { x, y } = await this.onScreen(place);
    await this.page.touchscreen.tap(x, y);
  }

  /** A glove that slips to the right before it leaves, in exactly this time on any machine. */
  async slip(place: Place, ms: number, px: number): Promise<void> {
    const { x, y } = await this.onScreen(place);
    const start = Date.now();
    await this.touchAt(start, 'touchStart', { x, y });
    await this.touchAt(start + ms / 2, 'touchMove', { x: x + px, y });
    await this.touchAt(start + ms, 'touchEnd');
  }

  /** Holds the finger on one place, moves it to another and lifts it. */
  async drag(from: Place, to: Place): Promise<void> {
    const [start, end] = [await this.onScreen(from), await this.onScreen(to)];
    await this.touch('touchStart', start);
    for (const share of [0.25, 0.5, 0.75, 1]) {
      await this.touch('touchMove', {
        x: start.x + (end.x - start.x) * share,
        y: start.y + (end.y - start.y) * share,
      });
    }
    await this.touch('touchEnd');
  }

  async hold(place: Place, ms: number): Promise<void> {
    await this.touch('touchStart', await this.onScreen(place));
    await this.page.waitForTimeout(ms);
    await this.touch('touchEnd');
  }

  /** Two fingers, each from one place to another. */
  async pinch(from: [Place, Place], to: [Place, Place]): Promise<void> {
    await this.touch(
      'touchStart',
      ...(await Promise.all(from.map((place) => this.onScreen(place)))),
    );
    await this.touch('touchMove', ...(await Promise.all(to.map((place) => this.onScreen(place)))));
    await this.touch('touchEnd');
  }

  /** The strip of targets, to the right. */
  async pullTargets(): Promise<void> {
    const target = this.page.getByRole('button', { name: / target, / }).first();
    // Right after a change of athlete it is drawn anew.
    await target.waitFor();
    const strip = await target.boundingBox();
    assert(strip);
    const y = strip.y + strip.height / 2;
    await this.touch('touchStart', { x: strip.x + 20, y });
    for (const moved of [10, 20, 40, 80, 120]) {
      await this.touch('touchMove', { x: strip.x + 20 + moved, y });
    }
    await this.touch('touchEnd');
  }

  /** The marker's middle lies there. */
  async seeShotAt(number: number, [x, y]: Place): Promise<void> {
    const [left, top] = await this.placeOf(number);
    assert(Math.hypot(left - x, top - y) < 1, `Shot ${number} lies at ${left}, ${top}`);
  }

  private async placeOf(number: number): Promise<Place> {
    // A phone that is turned draws its target anew.
    await this.marker(number).waitFor();
    const [square, marker] = [
      await this.target.boundingBox(),
      await this.marker(number).boundingBox(),
    ];
    assert(square && marker);
    return [
      (100 * (marker.x + marker.width / 2 - square.x)) / square.width,
      (100 * (marker.y + marker.height / 2 - square.y)) / square.height,
    ];
  }

  private async onScreen([x, y]: Place) {
    const square = await this.target.boundingBox();
    assert(square);
    return { x: square.x + (square.width * x) / 100, y: square.y + (square.height * y) / 100 };
  }

  private touch(type: TouchType, ...fingers: { x: number; y: number }[]) {
    return this.touchAt(Date.now(), type, ...fingers);
  }

  private async touchAt(time: number, type: TouchType, ...fingers: { x: number; y: number }[]) {
    this.touchscreen ??= await this.page.context().newCDPSession(this.page);
    const touchPoints = fingers.map((finger, id) => ({ ...finger, id }));
    await this.touchscreen.send('Input.dispatchTouchEvent', {
      type,
      touchPoints,
      timestamp: time / 1000,
    });
  }
}
