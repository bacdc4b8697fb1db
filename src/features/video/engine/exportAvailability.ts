interface ExportAvailability {
  state: string;
  detail: string;
}

const pending: ExportAvailability = { state: 'pending', detail: 'native bootstrap not finished' };
let current = pending;

export const getExportAvailability = () => current;
export const setExportAvailability = (state: string, detail: string) => {
  current = { state, detail };
};
export const resetExportAvailability = () => {
  current = pending;
};

/** Why a module could not be loaded, by the words of its failure. */
export function classifyModuleError(failure: unknown): ExportAvailability {
  const detail = failure instanceof Error ? failure.message : String(failure);
  if (/cannot find module|unable to resolve/i.test(detail)) {
    return { state: 'packageMissing', detail };
  }
  if (/could not be found|doesn't seem to be linked|pod install|not.{0,12}linked/i.test(detail)) {
    return { state: 'nativeMissing', detail };
  }
  return { state: 'unknown', detail };
}

export const describeExportAvailability = ({ state, detail } = current) => `${state}: ${detail}`;
