// Else Zod's first schema tries whether it may make code from text. The content policy forbids that, and
// browsers report the try as an error. Zod reads this when it loads, which is long after the start.
Object.assign(globalThis, { __zod_globalConfig: { jitless: true } });

export {};
