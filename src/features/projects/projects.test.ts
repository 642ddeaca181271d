/*
 * Checks the project models, the follow-up helpers and the picker labels against a
 * rentalProjectService whose methods are replaced by spies. The tests that dispatch share the one
 * application store, so state put there by one is still there for the next, and they set the
 * server's answers before they dispatch what asks for them. Several of them give the store and the
 * server a different Status, to show which of the two decides.
 */
import { expect, test, vi } from 'vitest';
import {
  addPickerLabels,
  ProjectAuditStatus,
  type RentalProject,
  RentalProjectStatus,
} from '@/api/projects/records';
import { rentalProjectService } from '@/api/projects/services';
import { store } from '@/framework/application';
import { mayHaveArrived, RequestFailure } from '@/framework/http/failures';
import { addressOf } from '@/shared/followUps/followUps';
import { formOf, threadsOf, trackOf } from './followUps';
import { businessTypes, projectadd } from './models/projectadd';
import { projectdetail } from './models/projectdetail';
import { projectHouses } from './models/projectHouses';

const project: RentalProject = {
  ID: 7,
  ProjectName: '云杉研发中心',
  Status: RentalProjectStatus.Being,
  AuditStatus: ProjectAuditStatus.Back,
  TrackMethod: '电话',
  EntryModel: '商铺租赁',
  EntryModelValue: '2',
};

const { Reserve, Being, Success, Fail } = RentalProjectStatus;
// Some people have left the name that counts empty.
const Contacts = [{ ID: 3, ContactName: '安娜' }];
/**
 * Makes getById answer with this project until it is called again. A second call in the same test
 * stands for a change on the server after the form was loaded.
 */
const serve = (RentalProject: RentalProject) =>
  vi.spyOn(rentalProjectService, 'getById').mockResolvedValue({ RentalProject, Contacts });

test('a project that is changed keeps what the form does not show, and goes to the audit again', async () => {
  serve(project);
  const put = vi.spyOn(rentalProjectService, 'putProjectDetail').mockResolvedValue(true);
  await store.dispatch(projectadd.projectDetail(7));
  const options = [
    { label: '办公租赁', value: '1' },
    { label: '商铺租赁', value: '2' },
  ];
  // Chosen in the reverse order of the options, so that the two orders can be told apart in what
  // is sent.
  const chosen = { EntryModelValue: ['2', '1'], EntryModel: ['商铺租赁', '办公租赁'] };
  await store.dispatch(projectadd.input({ [businessTypes]: options, ...chosen } as object));
  // Somebody has signed it meanwhile.
  serve({ ...project, Status: Success });
  // The form was loaded with Being, so the expected Success can only come from asking for the
  // project again while saving. The audit status goes from Back to Wait in the same step.
  await store.dispatch(projectadd.projectAdd({ projectID: 7 }));
  expect(put.mock.calls[0][0].RentalProject).toMatchObject({
    Status: Success,
    AuditStatus: ProjectAuditStatus.Wait,
    TrackMethod: '电话',
    ContactPerson: '安娜',
    // Values in the order of choosing, names in that of the list.
    EntryModelValue: '2,1',
    EntryModel: '办公租赁,商铺租赁',
  });
});

test('what is written about a project that was signed meanwhile leaves it signed, and nothing else moves it', async () => {
  serve({ ...project, Status: Success });
  const post = vi.spyOn(rentalProjectService, 'postTrack').mockResolvedValue(true);
  // Made from the copy that still says Being, while getById answers Success by now.
  const track = trackOf(project, { Content: '合同已寄出' });
  await store.dispatch(projectdetail.postTrack(track));
  expect(post.mock.lastCall).toMatchObject([{ BeforProjectStatus: Success, AfterProjectStatus: Success }]);

  // This one asks for a move of its own, from Being to Fail. The server's Success no longer fits
  // that start, so it has to be refused before anything is posted.
  const shelved = { ...track, BeforProjectStatus: Being, AfterProjectStatus: Fail };
  await expect(store.dispatch(projectdetail.postTrack(shelved))).rejects.toMatchObject({
    errmsg: expect.stringContaining('已变更'),
  });
  const reserve = vi.spyOn(rentalProjectService, 'projectToIntention').mockResolvedValue(true);
  // The same conflict for a reservation: the state says Reserve, the server still says Success.
  await store.dispatch(projectHouses.input({ project: { ...project, Status: Reserve } }));
  await expect(store.dispatch(projectHouses.projectToIntention())).rejects.toMatchObject({
    errmsg: expect.stringContaining('已变更'),
  });
  // One call is the track that went through; neither of the refused ones got as far as the
  // service.
  expect([post.mock.calls.length, reserve.mock.calls.length]).toEqual([1, 0]);
});

test('a project that can not be asked for has got nothing either', async () => {
  vi.spyOn(rentalProjectService, 'getById').mockRejectedValue(new RequestFailure(503, '服务器忙'));
  // postTrack reads the project before it writes. When that read fails nothing was posted, so the
  // failure must not count as one that may have arrived, or the user would be left in doubt about
  // a track that was never sent.
  const failure: any = await store.dispatch(projectdetail.postTrack({ ProjectID: 7 })).catch(each => each);
  expect([failure.errmsg, mayHaveArrived(failure)]).toEqual(['服务器忙', false]);
});

test('an answer finds its follow-up also where the server says 0 for "no parent"', () => {
  const Track = { ID: 91, ParentID: 0, ProjectID: 7, Content: '已量房', Tracker: '', Inputer: '邹明辉' };
  // The spread leaves ParentID 0 in the child too, so the 91 expected for an answer to it has to
  // come from the track that it is nested in.
  const ChildTracks = [{ ...Track, ID: 92, Inputer: '顾晨' }];
  const [thread] = threadsOf({ RentalProject: project, TrackList: [{ Track, ChildTracks }] });
  expect(addressOf(thread)).toEqual({ ParentID: 91 });
  expect(thread.author).toBe('邹明辉');
  expect(addressOf(thread.replies[0])).toEqual({ ParentID: 91, ChildParentID: 92, ToInputer: '顾晨' });
});

test('an instruction goes out with what it is about', () => {
  const tapped = { ID: 91, ProjectID: 7, Content: '已量房', TrackMethod: '电话', TrackMethodCode: '2' };
  expect(formOf({ ...project, ProjectManagerID: 12 }, undefined, tapped)).toMatchObject({
    isInstruction: true,
    TrackMethod: '电话',
    editeTrackingItem: tapped,
  });
  expect(formOf(project, undefined, tapped)).not.toHaveProperty('editeTrackingCotent');
});

test('rooms are reserved from the first day to the last', async () => {
  // The state gets a project that says Being, yet the reservation goes through, because the
  // server's Reserve is what counts.
  serve({ ...project, Status: Reserve });
  const reserve = vi.spyOn(rentalProjectService, 'projectToIntention').mockResolvedValue(true);
  const [bookStartTime, bookEndTime] = ['2026-12-24', '2027-01-08'];
  void store.dispatch(projectHouses.input({ project, currentSelectedRooms: [], bookStartTime, bookEndTime }));
  await store.dispatch(projectHouses.projectToIntention());
  expect(reserve.mock.lastCall![0]).toMatchObject({ StartDate: bookStartTime, EndDate: bookEndTime });
});

// The list is [999, 0]. Status 0 must give 0, although it is falsy and stands second; Status 5 is
// in no row and gives 999, the first.
test.each([
  ['its own, also where that is 0', 0, 0],
  ['the first where it is none of them', 5, 999],
])('a choice of stages begins with the one of the project: %s', async (_, Status, begins) => {
  vi.spyOn(rentalProjectService, 'getEnumRentalProjectStatus').mockResolvedValue([
    { Value: 999, Description: '落地' },
    { Value: 0, Description: '在谈' },
  ]);
  vi.spyOn(rentalProjectService, 'getById').mockResolvedValue({ RentalProject: { ...project, Status } });
  // Has to come first: the choice of stages is asked for without an ID, so the project must be in
  // the store already.
  await store.dispatch(projectdetail.projectDetail(7));
  expect(await store.dispatch(projectdetail.getEnumRentalProjectStatus())).toBe(begins);
});

test('what is offered in a picker goes by the first name and the first value that it has', () => {
  const rows = [
    { TagName: '电话', TagValue: 'phone', UserName: '顾晨', ID: 3 },
    { UserName: '顾晨', ID: 3 },
    { Description: '在谈', Value: 0 },
    { ParkSTD: { ID: 2, ParkName: '二期' } },
  ];
  // Works on the rows in place. In the first row TagName and TagValue win over UserName and ID;
  // the third gets a label but no value; the last takes both from the nested ParkSTD.
  addPickerLabels(rows);
  expect(rows).toMatchObject([
    { label: '电话', value: 'phone' },
    { label: '顾晨', value: 3 },
    { label: '在谈', value: undefined },
    { label: '二期', value: 2 },
  ]);
});
