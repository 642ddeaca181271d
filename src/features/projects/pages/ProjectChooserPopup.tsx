/*
 * Adapts the shared ChooserPopup to projects by naming its rows and passing on the search
 * parameters of whoever opens it.
 */
import type { RentalProjectRow } from '@/api/projects/records';
import { connectPage } from '@/framework/connectPage';
import { ChooserPopup } from '@/shared/choosers/ChooserPopup';
import { projectChose } from '../models/projectChose';

/** Picks one of the user's projects. */
class ProjectChooserPopup extends ChooserPopup<RentalProjectRow, { params: object }> {
  static override namespace = projectChose.namespace;
  protected readonly title = '选择项目';
  protected readonly searchText = '请输入客户名称 ';

  protected override open(): void {
    // Has to come before super.open(), so that the opening finds the parameters of this use and
    // not those left from an earlier one.
    this.inputAt({ params: this.props.params });
    super.open();
  }

  protected named({ RentalProject: { ID, ProjectName } }: RentalProjectRow) {
    return { ID, name: ProjectName };
  }
}

export const Page = connectPage(ProjectChooserPopup);
