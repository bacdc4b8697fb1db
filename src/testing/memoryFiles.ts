import type { Files } from '@/platform/files.types';

const documentsUri = 'file:///documents/';

interface MemoryFiles extends Files {
  /** Lays a file outside the documents folder, as a camera would. */
  placeOutside(uri: string, text: string): void;
  clear(): void;
}

/** A documents folder that lives as long as the test. */
function createMemoryFiles(): MemoryFiles {
  const contents = new Map<string, { text: string; modifiedAt: Date }>();
  const at = (path: string) => documentsUri + path;
  const read = (uri: string) => {
    const file = contents.get(uri);
    if (!file) throw new Error(`No such file: ${uri}`);
    return file.text;
  };
  const write = (uri: string, text: string) => {
    contents.set(uri, { text, modifiedAt: new Date() });
  };
  return {
    documentsUri,
    info: async (path) => {
      const file = contents.get(at(path));
      return file ? { size: Buffer.byteLength(file.text), modifiedAt: file.modifiedAt } : null;
    },
    list: async (folder) => {
      const start = at(`${folder}/`);
      const inside = [...contents.keys()].filter((uri) => uri.startsWith(start));
      return [...new Set(inside.map((uri) => uri.slice(start.length).split('/')[0]!))];
    },
    readText: async (path) => read(at(path)),
    readBase64: async (path) => Buffer.from(read(at(path))).toString('base64'),
    writeText: async (path, text) => write(at(path), [text].flat().join('')),
    copyFrom: async (sourceUri, path) => write(at(path), read(sourceUri)),
    move: async (from, to) => {
      write(at(to), read(at(from)));
      contents.delete(at(from));
    },
    delete: async (path) => {
      contents.delete(at(path));
    },
    placeOutside: write,
    clear: () => contents.clear(),
  };
}

/** Stands in for the device's files in every test file. */
export const files = createMemoryFiles();
