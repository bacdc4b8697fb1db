/** What the external display shows of an analysis. */
export interface ExternalAnalysisState {
  projectId: string;
  slotIndex: number;
  /** At the clip's frame rate. */
  frameIndex: number;
  /** The phone plays at normal speed, and the display plays by itself. */
  playing: boolean;
}
