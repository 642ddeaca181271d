/*
 * Holds one face photo, given by the caller or captured on a tap. A capture asks `collectFace`,
 * then `checkFace`, and sets the photo only if it is accepted. Effects do the rest: they report
 * the photo to the caller and save it once the record is known. Each capture has its own symbol,
 * by which an overtaken one notices that its answer no longer counts.
 */
import cameraPlus from '@tabler/icons/outline/camera-plus.svg?raw';
import cross from '@tabler/icons/outline/x.svg?raw';
import { useEffect, useRef, useState } from 'react';
import { Icon } from '@/framework/frame/Icon';
import { toastError } from '@/framework/toastError';
import { withBase64Prefix } from '@/framework/utils/texts';
import { Fault } from './FormRow';
import { checkFace, collectFace, faceRequirements, saveFace } from './faces';
import { ImageViewer } from './ImageViewer';
import './FaceCollect.css';

interface FaceCollectProps {
  title?: string;
  /** A photo that there is already. */
  defaultImg?: string;
  /** The record that the photo is stored for, as soon as both are known. */
  BindTableID?: number;
  BindTableName?: string;
  CustomType?: number;
  required?: boolean;
  imgChange?: (photo?: string) => void;
}

/** A shell may never say that its camera was closed: after so long the user can try again. */
const patience = 3000;

/** A field for a face photo, which the shell takes and the server checks. */
export function FaceCollect(props: FaceCollectProps) {
  const {
    title = '人脸信息',
    defaultImg,
    BindTableID,
    BindTableName,
    CustomType,
    required,
    imgChange,
  } = props;
  const [photo, setPhoto] = useState<string>();
  const [isBusy, setBusy] = useState(false);
  const [isOpen, setOpen] = useState(false);
  const [isRefused, setRefused] = useState(false);

  // A `defaultImg` that becomes empty doesn't take away the photo on show.
  useEffect(() => {
    if (defaultImg) setPhoto(withBase64Prefix(defaultImg));
  }, [defaultImg]);
  // Runs on mounting too, so the caller first hears undefined even when `defaultImg` is given.
  // `imgChange` is no dependency: a new function on each render would otherwise be called each
  // time.
  useEffect(() => {
    imgChange?.(photo);
  }, [photo]);
  // Photo and record may arrive in either order; the later one triggers the save. An ID of 0
  // counts as unknown, and a new name or type alone saves nothing.
  useEffect(() => {
    if (photo && BindTableID) void saveFace(photo, BindTableID, BindTableName, CustomType);
  }, [photo, BindTableID]);

  // A ref, because a running capture must read the current symbol, not the one of its own render.
  const newest = useRef<symbol>(undefined);
  // After unmounting no symbol matches, so a capture still waiting for the camera stops at its
  // comparison.
  useEffect(() => () => void (newest.current = undefined), []);

  const capture = async () => {
    const attempt = (newest.current = Symbol('photo'));
    setBusy(true);
    // This only frees the button. The attempt stays valid, and a photo that comes after four
    // seconds is still taken if no new capture has begun.
    const timer = setTimeout(() => setBusy(false), patience);
    try {
      const taken = await collectFace();
      if (attempt !== newest.current) return;
      const isAccepted = await checkFace(taken);
      // Only an exact false shows the fault. Any other falsy answer keeps the photo out without a
      // message.
      setRefused(isAccepted === false);
      if (isAccepted) setPhoto(taken);
    } catch (failure) {
      // The fallback text serves a rejection with null or undefined.
      if (attempt === newest.current) toastError(failure ?? '没有拍到照片，请重试');
    } finally {
      // Left running, the timer of a quick capture would enable the button in the middle of the
      // next one.
      clearTimeout(timer);
      // An overtaken attempt must not enable the button while the newer one is waiting.
      if (attempt === newest.current) setBusy(false);
    }
  };
  return (
    <section className={`card flowstate-pic ${isRefused ? 'failed' : ''}`}>
      <h2 className="title">
        <span>
          {title}
          {required && <b className="color-red"> *</b>}
        </span>
      </h2>
      <div className="photos face-collec-wrapper">
        {photo ? (
          <>
            <img className="face-collect-img" src={photo} alt={title} onClick={() => setOpen(true)} />
            <button
              type="button"
              className="face-collect-remove"
              aria-label="删除照片"
              onClick={() => setPhoto(undefined)}
            >
              <Icon svg={cross} />
            </button>
          </>
        ) : (
          <button
            type="button"
            className="face-collect-btn icon"
            aria-label="拍照"
            disabled={isBusy}
            onClick={capture}
          >
            <Icon svg={cameraPlus} />
          </button>
        )}
      </div>
      <Fault text={isRefused ? '人脸验证失败，请重新拍照' : undefined} />
      {faceRequirements()}
      <ImageViewer
        images={photo ? [photo] : []}
        start={isOpen && photo ? 0 : undefined}
        turnable
        onClose={() => setOpen(false)}
      />
    </section>
  );
}
