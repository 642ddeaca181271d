/*
 * Lets each bridge operation be called by hand and shows the answer in its own row. A tap runs the
 * operation, describeAnswer turns whatever comes back into text or an image, and the result is
 * stored under the operation's label. Failures land in the same place as answers, so every run
 * replaces its waiting text once the call settles. Pushes arrive separately, through a function
 * placed on window while the component is mounted.
 */
import { type ReactNode, useEffect, useState } from 'react';
import { FormRow } from '@/components/FormRow';
import * as bridge from '@/framework/bridge';
import { PageBase } from '@/framework/PageBase';
import { PageRoute } from '@/framework/PageRoute';
import type { Match } from '@/framework/routing';
import { readAsDataUrl } from '@/framework/utils/dataUrls';

/** A red dot, for the shell to re-encode. */
async function drawPicture(): Promise<File> {
  const canvas = Object.assign(document.createElement('canvas'), { width: 40, height: 40 });
  const pen = canvas.getContext('2d')!;
  pen.fillStyle = '#d93a2b';
  // The end angle of 7 radians exceeds a full turn of about 6.28, so the arc closes into a circle.
  // Radius 16 around (20, 20) leaves 4 pixels free on each side.
  pen.arc(20, 20, 16, 0, 7);
  pen.fill();
  // toBlob answers through a callback, so a promise wraps it. With no type given it encodes PNG,
  // which agrees with the file's type below.
  const picture = await new Promise<Blob | null>(resolve => canvas.toBlob(resolve));
  return new File([picture!], '现场.png', { type: 'image/png' });
}

/**
 * A simulated answer is passed through untouched; any other is taken as bare base64 and gets the
 * prefix that makes it a data URL, which describeAnswer then shows as an image.
 */
async function takeFace() {
  const photo = await bridge.callBridge('faceCollection');
  return bridge.isSimulated(photo) ? photo : `data:image/jpg;base64,${photo}`;
}

/**
 * The labels are both React keys and the keys of the stored answers, so two operations must not
 * share one.
 */
const operations: [label: string, call: () => Promise<unknown>][] = [
  ['版本号', bridge.getVersion],
  ['当前位置', bridge.getLocation],
  ['人脸照片', takeFace],
  ['扫名片', bridge.scanBusinessCard],
  ['压缩图片', async () => bridge.transformPic(await drawPicture(), { isCompressed: true })],
  ['开始录音', bridge.startRecord],
  ['结束录音', bridge.stopRecord],
  ['清理缓存', () => bridge.callBridge('cleanCache')],
  // The shell may stay silent: after a second that counts as a failure.
  ['扫一扫', () => bridge.callBridge('scan', undefined, { timeout: 1000 })],
];

async function describeAnswer(answer: unknown): Promise<ReactNode> {
  const isFile = answer instanceof File;
  // Files are read as data URLs, so an image file and an image string take the same path below.
  const said = isFile ? await readAsDataUrl(answer) : answer;
  const name = isFile && `${answer.name}，${answer.size} 字节`;
  if (typeof said === 'string' && said.startsWith('data:image/')) {
    return (
      <>
        <img src={said} alt="" style={{ maxWidth: '100%', borderRadius: 8 }} />
        <p>{name}</p>
      </>
    );
  }
  // A file that is no image shows its name and size. Strings stay as they are and other values
  // become JSON. An empty string, or undefined, for which JSON.stringify gives undefined, ends as
  // （空）.
  return name || (typeof said === 'string' ? said : JSON.stringify(said)) || '（空）';
}

function Bridge() {
  const [answers, setAnswers] = useState<Record<string, ReactNode>>({});
  const [notice, setNotice] = useState<string>();
  useEffect(() => {
    // The setter itself is the handler, so a pushed text goes straight to the notice. It is
    // removed on unmount, so that no later push reaches a component that is gone.
    window.openJpush = setNotice;
    return () => {
      delete window.openJpush;
    };
  }, []);

  const run = async (label: string, call: () => Promise<unknown>) => {
    // The updater form merges into the latest answers, so operations running at the same time do
    // not erase each other's rows.
    const show = (answer: ReactNode) => setAnswers(others => ({ ...others, [label]: answer }));
    show('等待中...');
    try {
      show(await describeAnswer(await call()));
    } catch (failure) {
      // A rejection without a value stringifies to undefined and therefore reads 没有回答.
      show(<span className="color-red">失败：{JSON.stringify(failure) ?? '没有回答'}</span>);
    }
  };

  return (
    <>
      <section className="card">
        <div className="soft">
          在地址中加 <a href="?shell=ios#/shell">?shell=ios</a> 或{' '}
          <a href="?shell=android#/shell">?shell=android</a>，即由模拟外壳回答。
        </div>
        {notice && <p role="status">推送：{notice}</p>}
      </section>
      <section className="adm-list">
        {operations.map(([label, call]) => (
          <FormRow key={label} title={label} onClick={() => void run(label, call)}>
            <span style={{ overflowWrap: 'anywhere' }}>{answers[label]}</span>
          </FormRow>
        ))}
      </section>
    </>
  );
}

class ShellPage extends PageBase {
  override headerContent = '外壳';
  override showloading = false;
  override canBack = true;

  override renderBody() {
    return <Bridge />;
  }
}

export default {
  title: '外壳与其回答',
  // With no pages given, the gallery links the title straight to the exhibit's own path.
  routes: (match: Match) => <PageRoute path={match.path} component={ShellPage} />,
};
