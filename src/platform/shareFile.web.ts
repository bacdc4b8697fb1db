import { readFile } from './files.web';
import type { ShareFile } from './shareFile.types';

/** The browser may ask where to put the file, and reads it only then. */
const KEPT_MS = 60_000;

/** Downloads the file: a browser has no share sheet on every device. */
export const shareFile: ShareFile = async ({ name, type, content }) => {
  const isStored = typeof content === 'object' && 'uri' in content;
  const part = isStored ? await readFile(content.uri) : content;
  const url = URL.createObjectURL(new Blob([part], { type }));
  const link = document.createElement('a');
  link.href = url;
  link.download = name;
  link.click();
  setTimeout(() => URL.revokeObjectURL(url), KEPT_MS);
};
