import { generateId } from './ids';
import { logger } from './logger';

const RECORD_ID = /^[0-9a-f]{8}-[0-9a-f]{4}-4[0-9a-f]{3}-[89ab][0-9a-f]{3}-[0-9a-f]{12}$/;

afterEach(() => jest.restoreAllMocks());

function expectGoodIds() {
  const ids = Array.from({ length: 200 }, generateId);
  expect(ids.filter((id) => !RECORD_ID.test(id))).toEqual([]);
  expect(new Set(ids).size).toBe(ids.length);
}

test('ids are random and well formed', () => {
  const warn = jest.spyOn(logger, 'warn');
  expectGoodIds();
  expect(warn).not.toHaveBeenCalled();
});

test('without a strong random source they are too, after one warning', () => {
  jest.spyOn(globalThis, 'crypto', 'get').mockReturnValue(undefined as never);
  const warn = jest.spyOn(logger, 'warn');
  expectGoodIds();
  expect(warn).toHaveBeenCalledTimes(1);
});
