import { TaskChain } from './taskChain';

test('tasks run in order, one at a time, also after a failed one', async () => {
  const chain = new TaskChain();
  const log: string[] = [];
  const task = (name: string, fails = false) =>
    chain.run(async () => {
      log.push(`${name} begins`);
      await Promise.resolve();
      log.push(`${name} ends`);
      if (fails) throw new Error(name);
      return name;
    });
  const results = await Promise.allSettled([task('a'), task('b', true), task('c')]);
  expect(results.map((result) => result.status)).toEqual(['fulfilled', 'rejected', 'fulfilled']);
  expect(log).toEqual(['a begins', 'a ends', 'b begins', 'b ends', 'c begins', 'c ends']);
});
