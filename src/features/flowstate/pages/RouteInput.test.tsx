/*
 * Mounts the submit bar and taps route buttons, to check that the dialog asks for what the tapped
 * route wants and nothing else. Each test shapes the record of a small form so that its routes ask
 * for chosen controls, then has the state service answer with that record. The stubs must be in
 * place before the mount.
 */
import { expect, test, vi } from 'vitest';
import { pictureService } from '@/api/files/services';
import { DataType, type FlowRoute, RouteShowType, type StateRecord } from '@/api/flowstate/records';
import { stateFlowProcessService } from '@/api/flowstate/services';
import { mount, tap } from '../../../../tests/mount';
import { smallForm } from '../../../../tests/smallForm';
import { FlowStateSubmitBar } from './FlowStateSubmitBar';

const asksFor = (ControlCode: string, RouteID: number, RouteName: string) => {
  const Permissions = [{ ControlCode, IsVisible: true, IsEditable: true }];
  // The route leaves node 1. getRouteList offers a route only where FromNodeID equals the
  // CurNodeID of the saved state, so the two have to agree.
  const way = { RouteID, RouteName, FromNodeID: 1, ToNodeID: 2, Permissions };
  return { ...way, ShowType: RouteShowType.ModalInput } as FlowRoute;
};

const answer = (open: () => StateRecord) => {
  // The record is built anew for each call, so that no load sees what an earlier page has done to
  // the object.
  vi.spyOn(stateFlowProcessService, 'getState').mockImplementation(async () => open());
  vi.spyOn(stateFlowProcessService, 'getStateVariables').mockResolvedValue([]);
};

test('a route that is taken while the question of another one still closes asks its own', async () => {
  const change = ({ Flow }: StateRecord) => {
    Flow.Process.Routes = [asksFor('延时原因', 5, '延时'), asksFor('转派原因', 6, '转派')];
  };
  const open = () => smallForm({ 延时原因: {}, 转派原因: {} }, { change }).record as StateRecord;
  answer(open);
  await mount(<FlowStateSubmitBar stateData={open()} isAutoSubmit />);
  const dialog = () => document.querySelector('[role=dialog]')!.textContent;
  await tap('延时');
  expect(dialog()).toContain('延时原因');
  await tap('取消');
  // Nothing waits here for the popup to close. Route 6 gives the embedded page another key than
  // route 5, so React mounts a new page instead of keeping the old questions.
  await tap('转派');
  expect(dialog()).toContain('转派原因');
  expect(dialog()).not.toContain('延时原因');
});

test('a route that asks for rows shows the photos of those that are there', async () => {
  const photo = { DataType: DataType.Picture, StorageRegion: 2 };
  const change = ({ State, Flow }: StateRecord) => {
    const Controls = ['before', 't_photo_aaaa'].map(ControlCode => ({ ...photo, ControlCode, Value: '7' }));
    State.FormData = JSON.stringify({ Controls });
    // The quotes belong to the pattern, so only the whole word "input" in the template text is
    // replaced.
    Flow.Template = Flow.Template.replaceAll('"input"', '"picture"');
    Flow.Process.Routes = [asksFor('photo', 5, '完成')];
    Flow.Process.Routes[0].Permissions!.push({ ControlCode: 'before', IsVisible: true, IsEditable: true });
  };
  const open = () => smallForm({ before: photo }, { columns: { photo }, change }).record as StateRecord;
  answer(open);
  const list = vi.spyOn(pictureService, 'getAll').mockResolvedValue([]);
  await mount(<FlowStateSubmitBar stateData={open()} isAutoSubmit />);
  await tap('完成');
  // Two photos are saved and the route lets both be seen, yet exactly one query may go out: a
  // second one would make the array longer and fail the test.
  expect(list.mock.calls.map(([query]) => query)).toEqual([expect.objectContaining({ customType: 4 })]);
});
