// Android's own keyboard needs no help.
export {};
