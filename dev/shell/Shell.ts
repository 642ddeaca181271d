import card from './card.jpg?inline';
import type { Answer, ShellCall } from './connectShell';
import face from './face.jpg?inline';
import recording from './recording.wav?inline';

/** Stands in for the phone: answers what the client asks and keeps a list of it. */
export class Shell {
  readonly calls: ShellCall[] = [];
  private isGestureOn = 0;
  private endRecording?: () => void;

  /** `answers` come before the usual ones, by action. */
  constructor(readonly answers: Record<string, Answer> = {}) {}

  private usual: Record<string, (data: any) => unknown> = {
    getVersion: () => '3.2.1',
    getHotUpdateVersion: () => '3.2.1.16',
    getLocation: () => ({
      Latitude: 30.2086,
      Longitude: 120.2107,
      Address: '杭州市滨江区江南大道588号',
      DeviceID: 'A1C9-07',
    }),
    faceCollection: () => face.split(',')[1],
    scanBusinessCard: () => ({ data: card }),
    transformPic: picture => ({ data: picture }),
    gesture: isOn => {
      this.isGestureOn = isOn ? 1 : 0;
    },
    isGesture: () => this.isGestureOn,
    chargeMicrophone: () => true,
    startRecord: async () => {
      await new Promise<void>(resolve => {
        this.endRecording = resolve;
      });
      return { data: recording, name: 'record' };
    },
    stopRecord: () => this.endRecording?.(),
  };

  ask = async (call: ShellCall): Promise<Answer> => {
    this.calls.push(call);
    return this.answers[call.action] ?? { succeed: await this.usual[call.action]?.(call.data) };
  };

  /** The data that the client sent with an action, call by call. */
  sent(action: string): unknown[] {
    return this.calls.filter(call => call.action === action).map(({ data }) => data);
  }
}
