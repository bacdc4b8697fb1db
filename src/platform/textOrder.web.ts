// Browsers compare texts quickly.
export {};
