import {
  ALL_FORMATS,
  BlobSource,
  EncodedPacketSink,
  Input,
  type InputVideoTrack,
  type Rotation,
  type VideoSample,
  VideoSampleSink,
} from 'mediabunny';
import { readFile } from '@/platform/files.web';
import { drawUnstretched, hasShapeOf } from './drawUnstretched.web';
import { smallPictures } from './smallPicture.web';
import { UnreadableFormat } from './UnreadableFormat';

/** Frames decoded before the wanted one, for steps backwards: the decoder passes them anyway. */
const BEHIND = 8;
/** Frames decoded beyond it, for steps forwards and slow motion. */
const AHEAD = 16;
const LEAST_KEPT = BEHIND + AHEAD + 4;
/** Beyond these as many more as small pictures leave room for: about 50 MB a clip. */
const KEPT_PIXELS = 12_000_000;

interface Wish {
  /** So many wait for it. */
  count: number;
  promise: Promise<HTMLCanvasElement>;
  resolve: (picture: HTMLCanvasElement) => void;
  reject: (cause: unknown) => void;
}

export async function openVideo(path: string) {
  const file = await readFile(path);
  const input = new Input({ source: new BlobSource(file), formats: ALL_FORMATS });
  try {
    if (/^RIFF.{4}AVI /s.test(await file.slice(0, 12).text())) {
      throw new UnreadableFormat('AVI', true);
    }
    const track = await input.getPrimaryVideoTrack();
    if (!track) throw new Error('The file has no video');
    if (!(await track.canDecode())) throw await whyUnreadable(track);
    return { input, track };
  } catch (error) {
    input.dispose();
    throw error instanceof UnreadableFormat
      ? error
      : new DOMException(String(error), 'EncodingError');
  }
}

/** What older cameras write, by the names that files have for it. */
const OUTDATED: Record<string, string> = {
  mp4v: 'MPEG-4 Visual',
  'V_MPEG4/ISO/ASP': 'MPEG-4 Visual',
  jpeg: 'Motion JPEG',
  mjpa: 'Motion JPEG',
  mjpb: 'Motion JPEG',
  V_MJPEG: 'Motion JPEG',
};

/** All browsers read H.264, but not each of its kinds: no other format would help there. */
async function whyUnreadable(track: InputVideoTrack): Promise<Error> {
  const codec = await track.getCodec();
  const outdated = OUTDATED[String(await track.getInternalCodecId())];
  if (!codec && outdated) return new UnreadableFormat(outdated, true);
  if (!codec || codec === 'avc') return new Error('This video can’t be decoded here');
  return new UnreadableFormat(codec === 'prores' ? 'ProRes' : codec.toUpperCase());
}

/** A small image file of what the clip shows first. */
export async function readFirstPicture(path: string, maxEdge: number): Promise<Blob> {
  const { input, track } = await openVideo(path);
  try {
    const sample = await new VideoSampleSink(track).getSample(await track.getFirstTimestamp());
    if (!sample) throw new Error('The clip has no pictures');
    const { displayWidth, displayHeight } = sample;
    const scale = Math.min(1, maxEdge / Math.max(displayWidth, displayHeight));
    const canvas = new OffscreenCanvas(displayWidth * scale, displayHeight * scale);
    sample.draw(canvas.getContext('2d')!, 0, 0, canvas.width, canvas.height);
    sample.close();
    return await canvas.convertToBlob({ type: 'image/jpeg', quality: 0.85 });
  } finally {
    input.dispose();
  }
}

/**
 * Reads the frames of one clip as pictures of at most `maxEdge` pixels. It keeps those around the last wanted one,
 * and goes on from where it is as long as that is the shortest way: a jump decodes from the key frame before. A slow
 * device that did so for each picture of slow motion would come to none.
 */
class FrameReader {
  readonly #pictures = new Map<number, HTMLCanvasElement>();
  readonly #wishes = new Map<number, Wish>();
  #wanted = 0;
  #isReading = false;
  #isClosed = false;
  #samples: AsyncGenerator<VideoSample, void, unknown> | null = null;
  /** The next frame that has no picture yet. */
  #next = 0;
  /** What is shown until the next sample begins. */
  #shown: VideoSample | null = null;
  readonly #paint = smallPictures();

  private constructor(
    private readonly input: Input,
    private readonly sink: VideoSampleSink,
    private readonly packets: EncodedPacketSink,
    private readonly fps: number,
    readonly frameCount: number,
    readonly size: { width: number; height: number },
    readonly rotation: Rotation,
  ) {}

  static async open(path: string, fps: number, maxEdge: number): Promise<FrameReader> {
    const { input, track } = await openVideo(path);
    const [width, height, duration, rotation] = await Promise.all([
      track.getDisplayWidth(),
      track.getDisplayHeight(),
      track.computeDuration(),
      track.getRotation(),
    ]);
    const scale = Math.min(1, maxEdge / Math.max(width, height));
    return new FrameReader(
      input,
      new VideoSampleSink(track),
      new EncodedPacketSink(track),
      fps,
      Math.max(1, Math.round(duration * fps)),
      {
        width: Math.max(2, Math.round(width * scale)),
        height: Math.max(2, Math.round(height * scale)),
      },
      rotation,
    );
  }

  /** The frame's picture, if it is there already. */
  kept = (index: number) => this.#pictures.get(index);

  read(index: number): Promise<HTMLCanvasElement> {
    const frame = this.#within(index);
    this.#wanted = frame;
    const picture = this.#pictures.get(frame);
    if (picture) {
      // What was looked at last is forgotten last.
      this.#pictures.delete(frame);
      this.#pictures.set(frame, picture);
      void this.#readOn();
      return Promise.resolve(picture);
    }
    let wish = this.#wishes.get(frame);
    if (!wish) {
      wish = { count: 0, ...Promise.withResolvers<HTMLCanvasElement>() };
      this.#wishes.set(frame, wish);
    }
    wish.count += 1;
    void this.#readOn();
    return wish.promise;
  }

  hasPassed = (index: number) => index < this.#next;

  /** For a frame that hasn't come yet, and is no longer waited for. */
  giveUp(index: number): void {
    const frame = this.#within(index);
    const wish = this.#wishes.get(frame);
    if (!wish) return;
    wish.count -= 1;
    if (wish.count === 0) this.#wishes.delete(frame);
  }

  dispose(): void {
    this.#isClosed = true;
    this.#fail(new Error('The clip was closed'));
    void this.#samples?.return();
    this.#show(null);
    this.input.dispose();
  }

  #within = (index: number) => Math.max(0, Math.min(this.frameCount - 1, index));

  async #readOn(): Promise<void> {
    if (this.#isReading) return;
    this.#isReading = true;
    try {
      for (let frame = this.#goal(); frame !== null; frame = this.#goal()) {
        if (!this.#samples || frame < this.#next || (await this.#isBeyondKey(frame))) {
          await this.#startAt(Math.max(0, frame - BEHIND));
        }
        await this.#readSample();
      }
    } catch (error) {
      this.#samples = null;
      this.#fail(error);
    } finally {
      this.#isReading = false;
    }
  }

  /** The latest wish comes first, then older ones, then what lies ahead. */
  #goal(): number | null {
    if (this.#wishes.has(this.#wanted)) return this.#wanted;
    const [older] = this.#wishes.keys();
    if (older !== undefined) return older;
    const isAhead = this.#next > this.#wanted && this.#next <= this.#wanted + AHEAD;
    return isAhead && this.#samples && this.#next < this.frameCount ? this.#next : null;
  }

  #timeOf = (frame: number) => (frame + 0.5) / this.fps;

  /** Whether a new start comes there sooner. */
  async #isBeyondKey(frame: number): Promise<boolean> {
    if (frame <= this.#next + BEHIND + AHEAD) return false;
    const time = this.#timeOf(frame - BEHIND);
    const key = await this.packets.getKeyPacket(time, { metadataOnly: true });
    return key !== null && key.timestamp > this.#timeOf(this.#next);
  }

  #show(sample: VideoSample | null): void {
    this.#shown?.close();
    if (this.#isClosed) sample?.close();
    this.#shown = sample;
  }

  async #startAt(frame: number): Promise<void> {
    await this.#samples?.return();
    this.#samples = this.sink.samples(this.#timeOf(frame));
    this.#next = frame;
    this.#show(null);
  }

  async #readSample(): Promise<void> {
    const { value: sample } = await this.#samples!.next();
    const end = sample ? sample.timestamp : Number.POSITIVE_INFINITY;
    // Before its first picture a clip shows that one.
    const shown = this.#shown;
    let picture: HTMLCanvasElement | undefined;
    try {
      while (shown && this.#next < this.frameCount && this.#timeOf(this.#next) < end) {
        // On the way to a frame further on most pictures only cost time.
        if (this.#next >= this.#wanted - BEHIND || this.#wishes.has(this.#next)) {
          picture ??= await this.#draw(shown);
          this.#keep(this.#next, picture);
        }
        this.#next += 1;
      }
    } finally {
      this.#show(sample ?? null);
    }
    if (sample) return;
    this.#samples = null;
    if (!shown) throw new Error('The clip has no pictures');
  }

  async #draw(sample: VideoSample): Promise<HTMLCanvasElement> {
    const picture = document.createElement('canvas');
    picture.width = this.size.width;
    picture.height = this.size.height;
    if (!hasShapeOf(picture, sample) || !(await this.#paint(picture, sample))) {
      drawUnstretched(picture.getContext('2d')!, sample, { left: 0, top: 0, ...this.size });
    }
    return picture;
  }

  #keep(frame: number, picture: HTMLCanvasElement): void {
    this.#pictures.set(frame, picture);
    this.#wishes.get(frame)?.resolve(picture);
    this.#wishes.delete(frame);
    const room = KEPT_PIXELS / (this.size.width * this.size.height);
    if (this.#pictures.size <= Math.max(LEAST_KEPT, room)) return;
    const [oldest] = this.#pictures.keys();
    this.#pictures.delete(oldest!);
  }

  #fail(cause: unknown): void {
    for (const wish of this.#wishes.values()) wish.reject(cause);
    this.#wishes.clear();
  }
}

/** So long a decoder waits for a view that draws its clip anew. */
const KEPT_MS = 1000;

interface Shared {
  key: string;
  opening: Promise<FrameReader>;
  reader?: FrameReader;
  /** Nobody looks through it: until then another view may take it over. */
  closing?: ReturnType<typeof setTimeout>;
}

const readers = new Set<Shared>();

/** What lies at a path never changes. */
const readersOf = (path: string, fps: number, maxEdge: number) => {
  const key = `${fps} ${maxEdge} ${path}`;
  return { key, open: [...readers].filter((each) => each.key === key) };
};

/** A frame of a clip that has just been shown in the same way. */
export const keptPicture = (path: string, fps: number, maxEdge: number, index: number) =>
  readersOf(path, fps, maxEdge)
    .open.map(({ reader }) => reader?.kept(index))
    .find(Boolean);

/**
 * A view takes over the decoder of the last one. Two at once, as of two shots in one film, have one each: they would
 * send a single one to and fro.
 */
export async function shareReader(path: string, fps: number, maxEdge: number) {
  const { key, open } = readersOf(path, fps, maxEdge);
  const entry: Shared = open.find(({ closing }) => closing) ?? {
    key,
    opening: FrameReader.open(path, fps, maxEdge),
  };
  readers.add(entry);
  clearTimeout(entry.closing);
  entry.closing = undefined;
  let reader: FrameReader;
  try {
    reader = await entry.opening;
  } catch (error) {
    readers.delete(entry);
    throw error;
  }
  entry.reader = reader;
  let isReleased = false;
  const release = () => {
    if (isReleased) return;
    isReleased = true;
    entry.closing = setTimeout(() => {
      readers.delete(entry);
      reader.dispose();
    }, KEPT_MS);
  };
  return { reader, release };
}
