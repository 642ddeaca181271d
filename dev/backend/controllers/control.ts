/*
 * Answers requests about doors, lighting loops, equipment and cameras, and serves the video clips
 * and the map script. Commands to a door or a loop are written into the data that the call
 * carries, the same data from which the lists are read. The handlers that list or switch doors and
 * loops are wrapped in a check of the user's group. Camera answers hold only the address of a
 * clip, which the client then fetches through the second exported table.
 */
import { readFileSync } from 'node:fs';
import { type Call, type Controllers, FileAnswer, type Handler, Refusal } from '../backend.ts';
import { buildings, floors, projects } from '../data/building.ts';
import { parentTags } from '../data/ledger.ts';
import { groups } from '../data/people.ts';
import { asked, found, paged, requireFixed, requireRow } from '../lists.ts';

/** Whoever dispatches also opens doors and switches lights. */
const allowed =
  (handler: Handler): Handler =>
  call => {
    // This runs on each call and before the wrapped handler, so a refused user neither reads nor
    // changes anything.
    if (!call.user.GroupCodes.includes(groups.dispatcher)) throw new Refusal('您没有控制设备的权限', 403);
    return handler(call);
  };

/**
 * Fields that must equal the query's value of the same name. The door list extends them with the
 * equipment type, the loop list takes them as they are.
 */
const place = { same: ['ParkID', 'ProjectID', 'BuildingID', 'FloorID'] };

/**
 * Spread into both the lighting and the equipment controller, so a change here shows in both.
 */
const places: Record<string, Handler> = {
  'GET GetRoomProjectPagedList': ({ data, query }) => {
    // With the value 'true', only projects that have at least one lighting loop remain; with any
    // other value all of them do.
    const onlyEquipped = asked(query, 'EquipFilter') === 'true';
    const isEquipped = ({ ID }: { ID: number }) => data.loops.some(({ ProjectID }) => ProjectID === ID);
    const rows = projects.filter(project => !onlyEquipped || isEquipped(project));
    return paged(found(rows, query, { same: ['ParkID'] }), query);
  },
  'GET GetRoomBuildingPagedList': ({ query }) =>
    paged(found(buildings, query, { same: ['ProjectID'] }), query),
  'GET GetRoomFloorPagedList': ({ query }) => paged(found(floors, query, { same: ['BuildingID'] }), query),
};

/**
 * Refuses an unknown camera by throwing. GetVideoPreview calls it just for that, since the clip it
 * returns is the same for each camera.
 */
const camera = ({ data, query }: Call) => {
  const id = asked(query, 'CameraIndexCode');
  const row = data.cameras.find(({ OriginalDeviceID }) => OriginalDeviceID === id);
  if (!row) throw new Refusal('没有这个摄像头');
  return row;
};

/**
 * The path must keep matching the Video/Clip route below, which serves the file.
 */
const clip = (name: string) => `api/Video/Clip/Get/${name}`;

export const control: Controllers = {
  'Q7415SystemEquipmentControl/Q7415SystemEquipmentControls': {
    'GET GetPaged': allowed(({ data, query }) => {
      // The name sits inside the nested Equipment, so it is matched here and not by found. An
      // empty key matches each door.
      const key = asked(query, 'Key');
      const rows = data.doors.filter(({ Equipment }) => Equipment.EquipmentName.includes(key));
      return paged(found(rows, query, { same: [...place.same, 'EquipmentTypeID'] }), query);
    }),
    'PUT Put': allowed(({ data, id, body }) => {
      // The ID in the body is checked against that of the call before a row is touched.
      requireFixed(body, { ID: id });
      requireRow(data.doors, id, '没有这个门禁').DoorStatus = body.DoorStatus;
      return true;
    }),
  },
  'Q7415SystemEquipmentControl/Q7415SystemEquipmentLightingControl': {
    ...places,
    'GET GetPaged': allowed(({ data, query }) =>
      paged(found(data.loops, query, { ...place, search: { Key: ['LoopName'] } }), query),
    ),
    'PUT Publish': allowed(({ data, id, body }) => {
      requireFixed(body, { ID: id });
      // The comparison is strict, so the numbers 0 and 1 pass while the text '1' is refused. The
      // accepted value is stored unchanged as the loop's Status.
      if (![0, 1].includes(body.PublishType)) throw new Refusal('没有指明开关');
      requireRow(data.loops, id, '没有这个回路').Status = body.PublishType;
      return true;
    }),
  },
  'Q7415Equipment/Index': {
    ...places,
    'GET GetPaged': ({ data, query }) => {
      const filters = {
        search: { Key: ['EquipmentName'] },
        same: ['ProjectID', 'BuildingID', 'EquipmentParentTypeID'],
      };
      return paged(found(data.equipment, query, filters), query);
    },
    'GET Get': ({ data, id }) => requireRow(data.equipment, id, '没有这台设备'),
    'GET GetEquipmentParentTagPaged': ({ query }) => paged(parentTags, query),
    'GET GetVideoPaged': ({ data, query }) =>
      paged(found(data.cameras, query, { search: { Key: ['EquipmentName'] } }), query),
    'GET GetVideoPreview': call => ({ data: { url: camera(call) && clip('clip.m3u8') } }),
  },
  'SystemCollection/Index': {
    'GET GetHikCameraRealPlay': call => {
      const { EquipmentName, IsOnline } = camera(call);
      const [StartDate, EndDate] = ['StartDate', 'EndDate'].map(name => asked(call.query, name));
      // A camera that is offline is reported in the body with Code 500, unlike an unknown one, for
      // which camera throws.
      if (!IsOnline) return { Code: 500, Message: `${EquipmentName}没有录像` };
      return { Code: 200, Data: { Url: clip('clip.mp4'), StartDate, EndDate } };
    },
  },
};

/**
 * Doubles as the list of file extensions that may be served: one without an entry is answered with
 * 404.
 */
const types: Record<string, string> = {
  m3u8: 'application/vnd.apple.mpegurl',
  seg: 'video/mp2t',
  mp4: 'video/mp4',
  js: 'text/javascript',
};

/** The key that the development server gives the client for the stand-in map. */
export const mapKey = 'sample-map';

/** What cameras show, the stand-in for their maker's player, and the map. They are asked for without a token. */
export const video: Controllers = {
  'Map/Index': {
    'GET Script': ({ query }) => {
      requireFixed(query, { key: mapKey });
      // The path is relative to the working directory, so the server has to be started from the
      // project's root. Reading on each request makes an edited script show up without a restart.
      return new FileAnswer(types.js, readFileSync('dev/backend/map.js'));
    },
  },
  'Video/Clip': {
    'GET Get': ({ id }) => {
      const type = types[id.split('.').pop()!];
      // The name may hold word characters around a single dot and nothing else: 'clip.m3u8'
      // passes, '../map.js' does not. As the name goes straight into a file path, this test must
      // stay ahead of the read.
      if (!type || !/^\w+\.\w+$/.test(id)) throw new Refusal('没有这个文件', 404);
      return new FileAnswer(type, readFileSync(`dev/backend/video/${id}`));
    },
  },
};
