/** @jest-environment node */
import { mkdirSync, mkdtempSync, readdirSync, rmSync, utimesSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { DatabaseSync } from 'node:sqlite';
import { copySqlite, removeStopped } from './copySqlite';
import { openDatabase } from './openDatabase';

const dataDir = mkdtempSync(join(tmpdir(), 'kestrova-backup-'));
afterAll(() => rmSync(dataDir, { recursive: true }));

test('a copy that fails is not listed, and the server starts with no empty one', async () => {
  const copies = join(dataDir, 'copies');
  mkdirSync(copies);
  writeFileSync(join(dataDir, 'kestrova.sqlite'), 'snow'.repeat(1000));
  expect(() => copySqlite(dataDir, join(copies, 'latest'))).toThrow('not a database');
  expect(readdirSync(copies)).toEqual([]);

  writeFileSync(join(dataDir, 'kestrova.sqlite'), '');
  await expect(openDatabase({ dataDir })).rejects.toThrow(`in ${dataDir} is empty`);
});

test('what a stopped copy left goes a day later, and nothing else', () => {
  const target = join(dataDir, 'target');
  const [stopped, running] = ['.2026-01-02T03-04-05.678Z', '.2026-01-03T03-04-05.678Z'];
  const others = ['.snapshots', '2026-01-01T03-04-05.678Z'];
  for (const name of [stopped, running, ...others])
    mkdirSync(join(target, name), { recursive: true });
  const longAgo = new Date(Date.now() - 25 * 60 * 60 * 1000);
  for (const name of [stopped, ...others]) utimesSync(join(target, name), longAgo, longAgo);
  removeStopped(target);
  expect(readdirSync(target).sort()).toEqual([running, ...others].sort());
});

test('a server that finds an empty file waits for another one that has begun to fill it', async () => {
  const file = join(dataDir, 'kestrova.sqlite');
  rmSync(file);
  writeFileSync(file, '');
  const opening = openDatabase({ dataDir });
  const other = new DatabaseSync(file);
  other.exec('create table migrations (name text primary key, applied_at text not null)');
  other.close();
  await (await opening).destroy();
});
