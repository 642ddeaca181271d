import type { ReactNode } from 'react';
import { PickerPopup } from '../pickers/PickerPopup';
import { Chooser } from './Chooser';

export interface ChooserPopupProps<T> {
  isOpen?: boolean;
  /** Called with true once the choice has been carried out. */
  close: (isDone?: true) => void;
  /** Receives what was chosen, if anything. */
  selected: (row: T) => unknown;
}

interface PopupState {
  isBusy: boolean;
}

/**
 * A chooser over a page, which embeds it closed. Each opening begins without a choice: who was looked at for one
 * record is not taken for another.
 */
export abstract class ChooserPopup<T extends object, P = {}> extends Chooser<T, P & ChooserPopupProps<T>> {
  protected abstract readonly title: string;
  protected readonly cancelText: string = '取消';
  protected confirmText = '确定';
  protected busyText = this.confirmText;

  override componentDidMount(): void {}

  protected open(): void {
    void this.inputSearchWithCur({ Key: undefined, dataItem: undefined });
  }

  /** Without a choice the popup only closes. */
  protected confirm(): unknown {
    const chosen = this.getState('dataItem') as T | undefined;
    this.props.close();
    if (chosen) this.props.selected(chosen);
    return undefined;
  }

  private confirmOnce = async (): Promise<void> => {
    if ((this.state as PopupState).isBusy) return;
    this.setState({ isBusy: true });
    try {
      await this.confirm();
    } finally {
      this.setState({ isBusy: false });
    }
  };

  override render(): ReactNode {
    const { isOpen, close } = this.props;
    const { isBusy } = this.state as PopupState;
    return (
      <PickerPopup
        title={this.title}
        visible={isOpen}
        onClose={() => close()}
        onOpen={() => this.open()}
        head={this.renderSearch({ placeholder: this.searchText })}
        buttons={[
          { text: this.cancelText, onTap: () => close() },
          {
            text: isBusy ? this.busyText : this.confirmText,
            onTap: this.confirmOnce,
            primary: true,
            disabled: isBusy,
          },
        ]}
        scroll={this.refScroll}
      >
        {this.getListView()}
      </PickerPopup>
    );
  }
}
