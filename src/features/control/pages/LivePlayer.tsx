import { useEffect, useRef, useState } from 'react';

const hlsType = 'application/vnd.apple.mpegurl';

/** Feeds a stream to a video element, with a library where the browser can't read it itself; answers how to stop. */
async function playStream(video: HTMLVideoElement, url: string, fail: () => void): Promise<() => void> {
  const isPlaylist = /\.m3u8($|\?)/i.test(url);
  if (!isPlaylist || video.canPlayType(hlsType)) {
    video.src = url;
    return () => video.removeAttribute('src');
  }
  const { default: Hls } = await import('hls.js/light');
  const hls = new Hls();
  hls.on(Hls.Events.ERROR, (_, { fatal }) => fatal && fail());
  hls.loadSource(url);
  hls.attachMedia(video);
  return () => hls.destroy();
}

/** The live picture of a camera. */
export function LivePlayer({ url }: { url: string }) {
  const ref = useRef<HTMLVideoElement>(null);
  const [hasFailed, setFailed] = useState(false);
  useEffect(() => {
    const video = ref.current!;
    const fail = () => setFailed(true);
    setFailed(false);
    video.volume = 0.8;
    const playing = playStream(video, url, fail);
    playing.catch(fail);
    return () => void playing.then(stop => stop()).catch(() => {});
  }, [url]);
  return (
    <>
      <video
        ref={ref}
        className="video"
        autoPlay
        controls
        playsInline
        aria-label="实时画面"
        onError={() => setFailed(true)}
      />
      {hasFailed && <p className="video-failed">画面没有加载出来，请稍后再试</p>}
    </>
  );
}
