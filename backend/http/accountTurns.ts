interface Account {
  amount: number;
  waiting: { amount: number; begin: () => void }[];
}

/**
 * What one account asks for at the same moment is done in turn beyond a limit, and so others get theirs in
 * between. Each server protects itself: nothing here has to be known to a second one.
 */
export class AccountTurns {
  private readonly accounts = new Map<string, Account>();

  constructor(private readonly atOnce: number) {}

  /** Waits for room, and gives what ends the turn; more than once does no harm. */
  async take(userId: string, amount = 1): Promise<() => void> {
    const account = this.accounts.get(userId) ?? { amount: 0, waiting: [] };
    this.accounts.set(userId, account);
    if (this.hasRoom(account, amount)) account.amount += amount;
    else await new Promise<void>((begin) => account.waiting.push({ amount, begin }));
    let isOver = false;
    return () => {
      if (isOver) return;
      isOver = true;
      // SQLite answers at once: whatever has come together would be done in one go, and nobody else be heard.
      setImmediate(() => {
        account.amount -= amount;
        this.beginNext(account);
        if (account.amount === 0) this.accounts.delete(userId);
      });
    };
  }

  async run<Result>(userId: string, work: () => Promise<Result>): Promise<Result> {
    const end = await this.take(userId);
    return work().finally(end);
  }

  /**
   * For what keeps the thread busy: the next turn waits for as long as this one took. An answer to somebody else takes
   * several steps, and with one of these turns before each of them it would take seconds.
   */
  async runWithRest<Result>(userId: string, work: () => Promise<Result>): Promise<Result> {
    const end = await this.take(userId);
    const begun = performance.now();
    return work().finally(() => setTimeout(end, performance.now() - begun));
  }

  /** Even too much is let in alone: whoever reads it refuses it. */
  private hasRoom({ amount }: Account, more: number): boolean {
    return amount === 0 || amount + more <= this.atOnce;
  }

  /** Little doesn't wait for the much before it. */
  private beginNext(account: Account): void {
    for (const next of account.waiting.splice(0)) {
      if (this.hasRoom(account, next.amount)) {
        account.amount += next.amount;
        next.begin();
      } else account.waiting.push(next);
    }
  }
}

/** Bytes in memory: one of the largest bodies, and beside it all that devices usually send and get. */
export const byteTurns = new AccountTurns(20 * 1024 * 1024);

/** Reads and changes of records, and the pieces of long answers. */
export const recordTurns = new AccountTurns(2);

export const documentTurns = new AccountTurns(1);

/** Photos, and other work on megabytes at once. */
export const heavyTurns = new AccountTurns(1);

/** Long answers whose rows all lie in memory until the last of them has left. */
export const wholeAnswerTurns = new AccountTurns(1);
