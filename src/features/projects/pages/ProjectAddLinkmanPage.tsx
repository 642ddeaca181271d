/*
 * Shows the shared contact fields as a form and saves what was entered as a contact person.
 * Mounting asks for the contact tags and, if the route names a project, for that project's detail.
 * The page for scanned cards extends this class and builds on its projectID, its loading and its
 * fields.
 */
import type { ReactNode } from 'react';
import { contactTagClass } from '@/api/contactPersons/records';
import { Foot } from '@/components/Foot';
import { connectPage } from '@/framework/connectPage';
import { contactFields } from '@/shared/contactFields';
import { FormPage } from '@/shared/pages/FormPage';
import type { FormEntry } from '@/shared/pages/formFields';
import { type ProjectAddLinkmanState, projectAddLinkman } from '../models/projectAddLinkman';

/** Adds a contact person to a project. */
export class ProjectAddLinkmanPage extends FormPage<ProjectAddLinkmanState> {
  static override namespace = projectAddLinkman.namespace;
  override headerContent = '添加联系人';
  override inModel = true;
  /**
   * linkmainClueID goes before projectID, which counts only if the former is absent. With neither,
   * Number(undefined) gives NaN; that is falsy, so `needs` stays empty and no project is loaded.
   */
  protected readonly projectID = Number(
    this.props.match!.params.linkmainClueID ?? this.props.match!.params.projectID,
  );
  override needs: readonly (keyof ProjectAddLinkmanState)[] = this.projectID ? ['projectDetail'] : [];

  override componentDidMount(): void {
    void this.getTags({ codes: contactTagClass });
    if (this.projectID) void this.dispatch(projectAddLinkman.getProjectDetail(this.projectID));
  }

  override getFields(): FormEntry<keyof ProjectAddLinkmanState>[] {
    return contactFields();
  }

  override submit(): unknown {
    return this.send(projectAddLinkman.addLinkMan(), { creates: true, done: '保存成功' });
  }

  override renderFooter(): ReactNode {
    return <Foot buttons={[{ text: '保存', onTap: this.beforeSubmit, primary: true }]} />;
  }
}

export const Page = connectPage(ProjectAddLinkmanPage);
