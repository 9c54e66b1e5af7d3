/** What the worker gets: the camera's own picture and the part of it to read, or a copy of that part. */
export type Picture =
  | { readonly frame: VideoFrame; readonly rect: { x: number; y: number; width: number; height: number } }
  | ImageBitmap;

/** The part of the picture that the strip shows, in the camera's own pixels. No code is read that can't be seen. */
function visiblePart(video: HTMLVideoElement) {
  const { videoWidth, videoHeight } = video;
  const scale = Math.max(video.clientWidth / videoWidth, video.clientHeight / videoHeight);
  // Cameras store the colours of four pixels together: an odd edge would cut through them.
  const even = (length: number) => 2 * Math.floor(length / 2);
  const width = even(video.clientWidth / scale);
  const height = even(video.clientHeight / scale);
  return { x: even((videoWidth - width) / 2), y: even((videoHeight - height) / 2), width, height };
}

/** Copied here, the pictures would cost a fifth of the main thread's time, and the battery, even while nobody scans. */
let copies = false;

/** The other way from now on, after a reading has failed. False: both have been tried. */
export function changeWay(): boolean {
  copies = !copies;
  return copies;
}

function ownPicture(video: HTMLVideoElement): VideoFrame | null {
  try {
    const frame = new VideoFrame(video);
    const { width, height } = frame.visibleRect!;
    if (width === video.videoWidth && height === video.videoHeight) return frame;
    // It lies as the sensor does, on its side.
    frame.close();
  } catch {
    // Old phones have none, others none yet when the camera starts.
  }
  return null;
}

/** Null when the camera has none just now. */
export async function takePicture(video: HTMLVideoElement): Promise<Picture | null> {
  const rect = visiblePart(video);
  const frame = copies ? null : ownPicture(video);
  if (frame) return { frame, rect };
  return createImageBitmap(video, rect.x, rect.y, rect.width, rect.height).catch(() => null);
}
