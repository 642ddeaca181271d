import type { ClueListRow } from '@/api/clues/records';
import { connectPage } from '@/framework/connectPage';
import { ChooserPopup } from '@/shared/choosers/ChooserPopup';
import { cluesChose } from '../models/cluesChose';

/** Picks one of the clues that the user follows up. */
class ClueChoosePicker extends ChooserPopup<ClueListRow> {
  static override namespace = cluesChose.namespace;
  protected readonly title = '选择线索';
  protected readonly searchText = '请输入线索名称 ';

  protected named({ Clue: { ID, FullName } }: ClueListRow) {
    return { ID, name: FullName };
  }
}

export const Page = connectPage(ClueChoosePicker);
