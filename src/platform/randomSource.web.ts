// Every browser brings `crypto.getRandomValues`.
export {};
