/*
 * Fills in what the shared ContactLinkPage leaves open for projects: the texts, how a row is
 * named, and how a link is described and sent. The rows come from projectChose, while the link
 * itself is made by the model of the clues' contact form.
 */
import type { RentalProjectRow } from '@/api/projects/records';
import { clueAddLinkman } from '@/features/clues/models/clueAddLinkman';
import { connectPage } from '@/framework/connectPage';
import { type Binding, ContactLinkPage } from '@/shared/choosers/ContactLinkPage';
import { projectChose } from '../models/projectChose';

/** Links a contact person that was just made to one of the user's projects. */
class ProjectChoosePage extends ContactLinkPage<RentalProjectRow> {
  static override namespace = projectChose.namespace;
  override headerContent = '关联项目';
  protected readonly searchText = '请输入项目名称 ';
  protected readonly missing = '请选择项目!';

  protected named({ RentalProject: { ID, ProjectName } }: RentalProjectRow) {
    return { ID, name: ProjectName };
  }

  /**
   * BindTableName tells which kind of record is meant, so it must go with an ID of that same kind.
   * The project's name travels along as BindTableValue.
   */
  protected bindingOf({ RentalProject: { ID, ProjectName } }: RentalProjectRow): Binding {
    return { BindTableID: ID, BindTableName: 'TQRentalProject', BindTableValue: ProjectName };
  }

  protected link(ID: string, binding: Binding) {
    return clueAddLinkman.linkContact({ ID, binding });
  }
}

export const Page = connectPage(ProjectChoosePage);
