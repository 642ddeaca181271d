/*
 * Checks the initials of common surnames, of rare and traditional characters, and of names that
 * give no Chinese character. Common characters are looked up in a map decoded from GBK, the others
 * placed by the phone's collation, so both ways need cases.
 */
import { expect, test, vi } from 'vitest';
import { getAvatarLetter, getPinyinInitial } from './names';

const initials: Record<string, string> = {
  A: '安艾敖',
  B: '白包毕卞鲍边柏',
  C: '陈程蔡曹崔常岑褚谌长晁',
  D: '邓董丁杜戴段邸',
  E: '鄂',
  F: '冯方范傅付樊符',
  G: '高郭龚顾葛关管桂耿',
  H: '黄胡何韩贺侯洪郝霍华',
  J: '江蒋贾金姜季纪靳焦荆',
  K: '孔康柯匡邝阚',
  L: '李刘林梁罗卢陆吕廖黎赖雷蔺',
  M: '马孟毛莫苗梅牟穆闵缪',
  N: '倪聂宁牛乜',
  O: '欧区',
  P: '潘彭裴庞蒲朴逄',
  Q: '钱秦邱齐戚祁仇瞿綦',
  R: '任阮饶冉芮',
  S: '孙宋沈苏石史邵施申单佘',
  T: '唐田谭汤陶童佟',
  W: '王吴魏汪万武温韦翁邬',
  X: '徐许谢萧肖熊薛夏向解冼邢郗',
  Y: '杨叶于余袁姚尹严易闫乐晏',
  Z: '张赵周朱郑郑曾钟邹翟查詹祝',
};

test.each(Object.entries(initials))('%s: %s', (initial, surnames) => {
  // The surname stands in both texts so that a failure names the character.
  for (const surname of surnames) expect(surname + getPinyinInitial(surname)).toBe(surname + initial);
});

test('first characters that are no surnames, and none at all', () => {
  expect([...'珺昊婧鑫玥劉張龍'].map(getPinyinInitial).join('')).toBe('JHJXYLZL');
  // `〇` lies outside the range of characters that are looked up, so it comes back as it is.
  expect(['a', '7', '', '〇'].map(getPinyinInitial)).toEqual(['a', '7', '', '〇']);
});

test('a phone that reads 吖 as "ya" has rare characters under the same letters', async () => {
  const { compare } = new Intl.Collator('zh-CN-u-co-pinyin');
  const readOlder = (character: string) => (character === '吖' ? '丫' : character);
  class OlderOrder {
    compare = (one: string, other: string) => compare(readOlder(one), readOlder(other));
  }
  vi.spyOn(Intl, 'Collator').mockImplementation(OlderOrder as any);
  // The module keeps its collator and the initials it has found; a fresh copy has to build them
  // with the replaced order.
  vi.resetModules();
  const older = await import('./names');
  expect([...'珺昊婧鑫玥劉張龍'].map(older.getPinyinInitial).join('')).toBe('JHJXYLZL');
});

// A name is split by code points, which keeps the emoji whole.
test.each([
  ['王小明', undefined, 'W'],
  ['王小明', 'x', 'X'],
  ['amy', undefined, 'A'],
  ['😀', undefined, '😀'],
  ['', undefined, ''],
  [undefined, null, ''],
])('the mark of %s with %s', (name, letter, mark) => expect(getAvatarLetter(name, letter)).toBe(mark));
