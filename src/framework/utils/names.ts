const letters = 'ABCDEFGHJKLMNOPQRSTWXYZ';

/** Read differently as surnames. */
const surnames = { N: '乜佴', O: '区', Q: '仇', S: '单', T: '钭', X: '解', Y: '乐', Z: '查翟' };

/**
 * The code page GBK holds the 3755 commonest characters in the order of their readings, so every phone can name
 * their initials without a table. `starts` has the first character of each letter.
 */
function readCommon(): Map<string, string> {
  const starts = '啊芭擦搭蛾发噶哈击喀垃妈拿哦啪期然撒塌挖昔压匝';
  const codes = Array.from({ length: 40 * 94 }, (_, index) => [0xb0 + index / 94, 0xa1 + (index % 94)]);
  const initials = new Map<string, string>();
  let letter = -1;
  for (const character of new TextDecoder('gbk').decode(Uint8Array.from(codes.flat()))) {
    if (character === starts[letter + 1]) letter++;
    initials.set(character, letters[letter]);
  }
  for (const [initial, characters] of Object.entries(surnames)) {
    for (const character of characters) initials.set(character, initial);
  }
  return initials;
}

/** The others are rare enough to leave them to the phone's own order. It takes 10 ms to load. */
let collator: Intl.Collator | undefined;

function readRare(character: string): string {
  collator ??= new Intl.Collator('zh-CN-u-co-pinyin');
  const starts = [...'丷嚓咑妸发旮哈丌咔垃呣拏喔妑七呥仨他屲夕丫帀'];
  return letters[starts.filter(start => collator!.compare(start, character) <= 0).length];
}

let known: Map<string, string> | undefined;

/** The first letter of a Chinese character's reading, "Z" for "张"; anything else comes back unchanged. */
export function getPinyinInitial(character: string): string {
  if (!/^[\u4e00-\u9fa5]$/.test(character)) return character;
  known ??= readCommon();
  const initial = known.get(character) ?? readRare(character);
  known.set(character, initial);
  return initial;
}

/** The letter on a person's round mark: the one given, else that of the name. */
export function getAvatarLetter(name: unknown, letter?: string | null): string {
  if (letter) return letter.toUpperCase();
  const [first = ''] = typeof name === 'string' ? name : '';
  const [initial = ''] = getPinyinInitial(first).toUpperCase();
  return initial;
}
