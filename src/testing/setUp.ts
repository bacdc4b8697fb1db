import { configure } from '@testing-library/dom';
import { files } from './memoryFiles';
import { keyValueStore } from './memoryKeyValueStore';
import { secureStore } from './memorySecureStore';

// What `findBy` and `waitFor` wait for ends them; the limit is for what never comes.
configure({ asyncUtilTimeout: 30_000 });

// Jest's web environment lacks these.
if (typeof window !== 'undefined') {
  HTMLDialogElement.prototype.showModal ??= function show(this: HTMLDialogElement) {
    this.open = true;
  };
  HTMLDialogElement.prototype.close ??= function close(this: HTMLDialogElement) {
    this.open = false;
  };
  window.matchMedia ??= (query) =>
    ({
      matches: false,
      media: query,
      addListener: () => {},
      removeListener: () => {},
      addEventListener: () => {},
      removeEventListener: () => {},
    }) as unknown as MediaQueryList;
  window.ResizeObserver ??= class {
    observe() {}
    unobserve() {}
    disconnect() {}
  };
}

// Tests of failures make the app log them; whatever else reaches the console is worth seeing.
for (const level of ['warn', 'error'] as const) {
  const write = console[level];
  console[level] = (...values) => {
    if (!/^\[\d{4}-.*Z\] \[(WARN|ERROR)\]/.test(String(values[0]))) write(...values);
  };
}

beforeEach(async () => {
  files.clear();
  secureStore.clear();
  await keyValueStore.clear();
});
