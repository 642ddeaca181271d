/*
 * Shows the form for a follow-up or an instruction and sends either through the detail model's
 * postTrack. The state says which one it is: isInstruction switches the heading, the fields, the
 * required entries and the shape of what is sent. The project has to be in editeTrackingProject
 * before saving; it is put there by the page before, by a load when the address names a project,
 * or by the chooser in shortcut mode. Date and methods are prepared only once that start is
 * settled.
 */
import type { ReactNode } from 'react';
import { currentUser } from '@/api/account/currentUser';
import { type RentalProjectRow, RentalProjectStatus } from '@/api/projects/records';
import { connectPage } from '@/framework/connectPage';
import { formatToday } from '@/framework/utils/dates';
import { FollowUpFormPage } from '@/shared/followUps/FollowUpFormPage';
import type { FormCheckItem, FormEntry } from '@/shared/pages/formFields';
import { trackOf } from '../followUps';
import { type ProjectDetailState, projectdetail } from '../models/projectdetail';
import { Page as ProjectChooserPopup } from './ProjectChooserPopup';

const running = { NotStatus: RentalProjectStatus.Fail };

/** Writes or changes a follow-up of a project, or as a manager an instruction. */
export class AddTrackPage extends FollowUpFormPage<ProjectDetailState> {
  static override namespace = projectdetail.namespace;
  static override ownState = [
    'editeTrackingProject',
    'editeTrackingName',
    'editeTrackingItem',
    'isInstruction',
    'TrackMethod',
    'TrackMethodCode',
    'editeTrackingDate',
    'editeTrackingCotent',
    'currentSelectedRooms',
  ];

  private readonly isShortcut = this.getSearchParam('isShortcut') === 'true';

  private readonly projectID = this.props.match!.params.projectID as string | undefined;
  /**
   * Must stand after projectID, since class fields are initialised in order. Without an ID in the
   * address there is nothing to wait for.
   */
  override needs = this.projectID ? (['editeTrackingProject'] as const) : [];

  /** The page of the project has said what it is about, unless this one was opened by its address. */
  override componentDidMount(): void {
    const { projectID } = this;
    if (!projectID || this.getState('editeTrackingProject')) this.begin();
    else {
      // It is null when the address names no follow-up. One that is named but not found makes
      // getFollowedUp throw.
      const trackID = this.getSearchParam('trackID');
      void this.dispatch(projectdetail.getFollowedUp({ projectID, trackID }, { callback: this.begin }));
    }
  }

  /**
   * An arrow function, so that it keeps its this when handed over as a callback.
   */
  private begin = (): void => {
    if (this.isInstruction) return;
    const now = formatToday('yyyy-MM-dd hh:mm');
    // A date that is already there, such as that of a follow-up being changed, is kept; otherwise
    // the current time is filled in.
    this.inputData({ editeTrackingDate: this.getState('editeTrackingDate') ?? now });
    this.loadMethods();
  };

  private get isInstruction(): boolean {
    return !!this.getState('isInstruction');
  }

  override renderHeaderContent(): ReactNode {
    return this.isInstruction ? '我要批示' : '跟踪记录';
  }

  /**
   * In shortcut mode a tap on the name opens the chooser through selectProjectOpen; elsewhere the
   * project is fixed.
   */
  private get nameField(): FormEntry<keyof ProjectDetailState> {
    const field = { title: '项目名称', required: true, valueAttr: 'editeTrackingName' } as const;
    return this.isShortcut
      ? { type: 'clickItem', ...field, openAttr: 'selectProjectOpen' }
      : { type: 'readonly', ...field, placeholder: '请输入项目名称' };
  }

  override getFields(): readonly FormEntry<keyof ProjectDetailState>[] {
    if (this.isInstruction) return [this.nameField, this.renderText('批示内容')];
    return [
      this.nameField,
      this.dateField,
      { type: 'readonly', title: '跟踪人', value: currentUser.name, required: true },
      this.methodField,
      this.renderText('过程纪要', '洽谈纪要'),
    ];
  }

  /**
   * The keys are the titles of the fields, the values the state entries that must be filled.
   */
  override getCheckData(): FormCheckItem[] {
    return this.isInstruction
      ? this.requires({ 项目名称: 'editeTrackingName', 批示内容: 'editeTrackingCotent' })
      : this.requires({
          跟踪方式: 'TrackMethod',
          项目名称: 'editeTrackingName',
          过程纪要: 'editeTrackingCotent',
        });
  }

  /**
   * Both entries change together: submit reads the project, while the form shows the name.
   */
  private choose = ({ RentalProject }: RentalProjectRow): void => {
    this.inputData({ editeTrackingProject: RentalProject, editeTrackingName: RentalProject.ProjectName });
  };

  /** A follow-up that is changed keeps its recording and its rooms, unless there are others. */
  override submit(): unknown {
    const project = this.getState('editeTrackingProject')!;
    const changed = this.getState('editeTrackingItem');
    const [attach, rooms] = [this.getState('attach'), this.getState('currentSelectedRooms')];
    const { ProjectManager, ProjectManagerID } = project;
    // The manager comes first, then whoever was tracker before, then the user. It takes || rather
    // than ??, because a manager of 0 or an empty name has to fall through as well.
    const said = {
      Content: this.getState('editeTrackingCotent'),
      TrackMethod: this.getState('TrackMethod'),
      TrackMethodCode: this.getState('TrackMethodCode'),
      Tracker: ProjectManager || changed?.Tracker || currentUser.name,
      TrackerID: ProjectManagerID || changed?.TrackerID || currentUser.id,
    };
    // An instruction hangs below the follow-up it answers, so editeTrackingItem must be set. It
    // carries no ID and therefore counts as newly created. For a follow-up, rooms left undefined
    // keep the former ones, whereas an empty list joins to an empty text, which ?? lets stand, and
    // so clears them.
    const track = this.isInstruction
      ? {
          Layer: 2,
          ParentID: changed!.ID,
          ToInputer: changed!.Inputer,
          ToInputerID: changed!.InputerID,
          Attachs: attach ? [attach] : [],
        }
      : {
          ID: changed?.ID,
          Layer: 1,
          Inputer: ProjectManager || currentUser.name,
          InputerID: ProjectManagerID || currentUser.id,
          Attachs: attach ? [attach] : (changed?.Attachs ?? []),
          IntentionalRoomIDs: rooms?.map(({ ID }) => ID).join() ?? changed?.IntentionalRoomIDs ?? '',
          IntentionalRooms: rooms?.map(({ RoomName }) => RoomName).join() ?? changed?.IntentionalRooms ?? '',
        };
    // Without a date TrackDate is left out altogether instead of being passed as undefined.
    const date = this.getState('editeTrackingDate');
    return this.send(
      projectdetail.postTrack(trackOf(project, { ...said, ...track, ...(date && { TrackDate: date }) })),
      { creates: !track.ID, done: '操作成功' },
    );
  }

  /**
   * The chooser exists only in shortcut mode, where the name field can open it.
   */
  override renderFooter(): ReactNode {
    return (
      <>
        {super.renderFooter()}
        {this.isShortcut && (
          <ProjectChooserPopup
            params={running}
            isOpen={!!this.getState('selectProjectOpen')}
            close={() => this.inputData({ selectProjectOpen: false })}
            selected={this.choose}
          />
        )}
      </>
    );
  }
}

export const Page = connectPage(AddTrackPage);
