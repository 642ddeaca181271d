import { toast } from '@/framework/toast';
import { isWebAddress, resolveImageUrl } from '@/framework/utils/addresses';

const id = 'speekplayer';

function player(): HTMLAudioElement {
  const held = document.getElementById(id) as HTMLAudioElement | null;
  if (held) return held;
  const made = Object.assign(document.createElement('audio'), { id });
  document.body.append(made);
  return made;
}

/** Plays a recording in place of the one that is playing. */
export function playVoice(path?: string | null): void {
  const address = resolveImageUrl(path);
  if (!address || !isWebAddress(address)) {
    toast.fail('没有可播放的录音');
    return;
  }
  const audio = player();
  audio.src = address;
  audio.play().catch((failure: DOMException) => {
    // Another recording has taken its place.
    if (failure.name !== 'AbortError') toast.fail('录音没有加载出来，请重试');
  });
}
