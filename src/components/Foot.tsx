export interface FootButton {
  text: string;
  onTap: () => unknown;
  /** The one that goes on. */
  primary?: boolean;
  disabled?: boolean;
}

/** The buttons at the bottom of a page, within reach of the thumb. */
export const Foot = ({ buttons }: { buttons: readonly FootButton[] }) => (
  <footer className="foot flex-collapse">
    {buttons.map(({ text, onTap, primary, disabled }) => (
      <button
        key={text}
        type="button"
        className={`adm-button adm-button-block ${primary ? 'adm-button-primary' : ''}`}
        disabled={disabled}
        onClick={() => void onTap()}
      >
        {text}
      </button>
    ))}
  </footer>
);
