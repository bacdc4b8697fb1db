/** Runs tasks one at a time, in the order in which they were given; a failed one stops no other. */
export class TaskChain {
  private last: Promise<unknown> = Promise.resolve();

  run<Result>(task: () => Promise<Result>): Promise<Result> {
    const result = this.last.then(task);
    this.last = result.catch(() => {});
    return result;
  }
}
