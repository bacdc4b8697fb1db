import { config } from 'zod';

// Else its first schema tries whether it may make code from text. The content policy forbids that, and
// browsers report the try as an error. So this file is loaded before any schema.
config({ jitless: true });
