/*
 * Plays a finger on the button against a pretend shell and checks what the shell is asked, what
 * the recorder gives back and what the user is told. `recordingShell` has to be installed before
 * the press, since the button looks for a shell when it is pressed. Most steps run on fake timers,
 * which also move the clock by which the length of a press is measured.
 */
import { act } from 'react';
import { expect, test, vi } from 'vitest';
import { mount } from '../../../tests/mount';
import { toastText } from '../../../tests/toastText';
import { HoldToSpeak } from './HoldToSpeak';
import { record } from './recorder';

/** A shell that records from "startRecord" to "stopRecord". */
function recordingShell(allowed: unknown = true) {
  const asked: string[] = [];
  let open: { resolve: string } | undefined;
  // A request names the global function that takes its answer, so answering means calling that
  // function.
  const answer = (name: string, data?: unknown) => (globalThis as any)[name](data);
  const postMessage = (request: { action: string; resolve: string }) => {
    const { action, resolve } = request;
    asked.push(action);
    if (action === 'chargeMicrophone') answer(resolve, allowed);
    // Not answered yet: the request is held until `stopRecord`, which delivers the recording to it
    // first and then answers itself.
    if (action === 'startRecord') open = request;
    if (action === 'stopRecord') {
      if (open) answer(open.resolve, { data: 'data:audio/wav;base64,AAAA', name: 'said' });
      open = undefined;
      answer(resolve);
    }
  };
  window.webkit = { messageHandlers: { bridgeMessage: { postMessage } } } as any;
  return asked;
}

async function mountButton() {
  const said: unknown[] = [];
  // `said` gets a file for a finished recording and `undefined` for one that was called off; an
  // empty list means that recording never ended or never began.
  const speak = async () => said.push(await record());
  const mounted = await mount(
    <HoldToSpeak className="hold" hasLayer onSpeak={speak}>
      {isSpeaking => (isSpeaking ? '说话中...' : '按住说话')}
    </HoldToSpeak>,
  );
  const button = mounted.find('button')!;
  const point = (type: string, pageY = 700) =>
    act(async () => {
      const event = Object.assign(new MouseEvent(type, { bubbles: true, button: 0 }), { pointerId: 1 });
      // `pageY` has only a getter on mouse events, so it is defined on the event itself; assigning
      // it would fail.
      Object.defineProperty(event, 'pageY', { value: pageY });
      button.dispatchEvent(event);
    });
  const wait = (milliseconds: number) =>
    act(async () => void (await vi.advanceTimersByTimeAsync(milliseconds)));
  return { ...mounted, button, point, wait, said };
}

// The finger calls off beyond 100 pixels: from 700 to 599 is 101. In the third row no move reports
// this, so the position at lifting must be looked at as well. A cancelled pointer drops the
// recording wherever it is.
test.each([
  ['lifted where it came down', 700, 'pointerup', 700, true],
  ['slid up first', 599, 'pointerup', 599, false],
  ['flicked up at the last moment', 700, 'pointerup', 599, false],
  ['taken away by the phone', 700, 'pointercancel', 700, false],
])('what is said goes out when the finger is lifted: %s', async (_, moved, last, lifted, isSent) => {
  vi.useFakeTimers();
  const asked = recordingShell();
  const { button, point, wait, said, host } = await mountButton();
  await point('pointerdown');
  // Recording starts only after the 500 milliseconds that tell a press from a tap.
  await wait(600);
  expect([button.textContent, host.textContent]).toEqual(['说话中...', expect.stringContaining('正在说话')]);
  await point('pointermove', moved);
  await point(last, lifted);
  // Advancing by nothing still lets waiting promises settle, and with them the recording.
  await wait(0);
  expect(asked).toEqual(['chargeMicrophone', 'startRecord', 'stopRecord']);
  expect(said).toEqual([isSent ? expect.any(File) : undefined]);
  expect(host.textContent).toBe('按住说话');
  vi.useRealTimers();
});

test.each([
  ['a tap', true, 200, '说话时间太短!'],
  ['a refused microphone', 'false', 700, '无法使用麦克风，请在手机设置中允许后再试'],
])('%s records nothing, and is told why', async (_, allowed, held, told) => {
  vi.useFakeTimers();
  const asked = recordingShell(allowed);
  const { point, wait } = await mountButton();
  await point('pointerdown');
  await wait(held);
  await point('pointerup');
  // The tap ends after 200 milliseconds, but its message comes only when the 500 are over. The
  // refusal is the text `'false'`, which would be truthy if it were not compared as text.
  await wait(600);
  expect(asked).toEqual(['chargeMicrophone']);
  expect(toastText()).toBe(told);
  vi.useRealTimers();
});

test('a plain browser says at once where one can speak', async () => {
  // Earlier tests leave their shell on the window.
  delete window.webkit;
  const { point, said } = await mountButton();
  await point('pointerdown');
  expect([toastText(), said]).toEqual(['请在手机 App 中使用语音输入', []]);
});

test('whoever leaves the page while speaking closes the microphone, and nothing of it is sent', async () => {
  vi.useFakeTimers();
  const asked = recordingShell();
  const { point, wait, said, unmount } = await mountButton();
  await point('pointerdown');
  await wait(600);
  await unmount();
  await wait(0);
  // One `undefined` shows that the recording did end, and ended as called off.
  expect([asked.at(-1), said]).toEqual(['stopRecord', [undefined]]);
  vi.useRealTimers();
});
