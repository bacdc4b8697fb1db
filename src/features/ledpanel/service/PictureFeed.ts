import { pause } from './panelDriver';

const RETRY_MS = 1000;

/**
 * What a tool shows while it goes on: one picture is under way, and then comes the newest. What lay between is
 * skipped; what failed is tried again after a second, unless there is something newer.
 */
export class PictureFeed<Picture> {
  private newest: { picture: Picture } | null = null;
  private isBusy = false;

  constructor(
    /** Answers whether the panel got it, and never rejects. */
    private readonly send: (picture: Picture) => Promise<boolean>,
    /** From the beginning of one picture to that of the next. */
    private readonly gapMs = 0,
  ) {}

  show(picture: Picture): void {
    this.newest = { picture };
    if (!this.isBusy) void this.run();
  }

  /** Nothing more is sent until something else is shown. */
  stop(): void {
    this.newest = null;
  }

  private async run(): Promise<void> {
    this.isBusy = true;
    let shown: { picture: Picture } | null = null;
    while (this.newest && this.newest !== shown) {
      const tried: { picture: Picture } = this.newest;
      const startedAt = Date.now();
      const isShown = await this.send(tried.picture);
      if (isShown) shown = tried;
      // No longer than the gap, whatever the phone's clock was set to meanwhile.
      const wait = isShown ? this.gapMs - Math.max(0, Date.now() - startedAt) : RETRY_MS;
      if (wait > 0) await pause(wait);
    }
    this.isBusy = false;
  }
}
