/*
 * Draws a row of filter titles and one popup of options for each. One open title is shared by the
 * whole row, so at most one popup is visible. A tap on a title measures where it ends and opens
 * its popup; a tap on an option closes the popup and hands the option to that tab's onChoose. The
 * choice itself stays with the caller, who passes it back as chosen.
 */
import caretDown from '@tabler/icons/outline/chevron-down.svg?raw';
import { type ReactNode, useState } from 'react';
import { Icon } from '@/framework/frame/Icon';
import { Popup } from './Popup';
import { Tap } from './Tap';
import './FilterTabs.css';
import './HeaderMenu.css';

interface FilterOption {
  label: string;
  value: unknown;
}

interface FilterTab<T extends FilterOption> {
  title: string;
  options?: readonly T[];
  /**
   * Options are matched to it by value, not by identity, so an equal copy from another load still
   * shows as active.
   */
  chosen?: T;
  onChoose: (option: T) => void;
  /** In place of options that are not there: why, and a way to try again. */
  missing?: ReactNode;
}

/** The filters of a list, side by side under the header. Each shows what was chosen, and its options hang below. */
export function FilterTabs<T extends FilterOption>({ tabs }: { tabs: readonly FilterTab<T>[] }) {
  // The title is also the React key and what marks a tab as open, so titles must differ within one
  // row.
  const [openTitle, setOpenTitle] = useState<string>();
  // With large type the titles may take two lines.
  const [bottom, setBottom] = useState(0);
  const close = () => setOpenTitle(undefined);
  return (
    <div className="adm-dropdown">
      <nav className="adm-dropdown-nav">
        {tabs.map(({ title, chosen }) => (
          <Tap
            key={title}
            className={`adm-dropdown-item ${chosen || title === openTitle ? 'adm-dropdown-item-highlight' : ''}`}
            aria-haspopup
            aria-expanded={title === openTitle}
            onClick={({ currentTarget }) => {
              // Measured at each tap, since the height of the titles can change between taps.
              setBottom(currentTarget.getBoundingClientRect().bottom);
              // A tap on the open title closes it; a tap on another switches straight over.
              setOpenTitle(title === openTitle ? undefined : title);
            }}
          >
            <div className="adm-dropdown-item-title">
              <span className="adm-dropdown-item-title-text">{chosen?.label ?? title}</span>
              <Icon className="adm-dropdown-item-title-arrow" svg={caretDown} />
            </div>
          </Tap>
        ))}
      </nav>
      {tabs.map(({ title, options, chosen, onChoose, missing }) => (
        <Popup
          key={title}
          name={title}
          position="filter"
          top={bottom}
          visible={title === openTitle}
          onClose={close}
        >
          {options?.length
            ? options.map(option => (
                <button
                  key={String(option.value)}
                  type="button"
                  className={`header-menu-item ${option.value === chosen?.value ? 'active' : ''}`}
                  onClick={() => {
                    close();
                    onChoose(option);
                  }}
                >
                  {option.label}
                </button>
              ))
            : (missing ?? <div className="no-data">暂无选项</div>)}
        </Popup>
      ))}
    </div>
  );
}
