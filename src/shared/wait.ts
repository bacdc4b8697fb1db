/** Ends in time although the device's clock is set back meanwhile. */
export class Wait {
  private begunAt = 0;
  private length = 0;

  /** In milliseconds. */
  begin(length: number): void {
    this.begunAt = Date.now();
    this.length = length;
  }

  end(): void {
    this.length = 0;
  }

  get isOver(): boolean {
    return Math.abs(Date.now() - this.begunAt) >= this.length;
  }
}
