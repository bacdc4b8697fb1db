export interface Network {
  /** Whether the device has a connection; what lies behind it may still be out of reach. */
  isConnected(): Promise<boolean>;
  /** Gives the function that ends it. A report may repeat the last one. */
  onChange(report: (isConnected: boolean) => void): () => void;
}
