import type { Options, OptionTable } from "#games/shared/options/table";
import { isPlayed } from "#games/shared/options/telling";
import type { AllGameID } from "#protocol/const";

/**
 * The rules of games as players read them: plain texts in which a line in 【】 is a heading. Each family keeps its own in
 * `games/<name>/how-to-play.ts`, as the default export; the rules dialog finds them there.
 *
 * In the lobby all of a text is read, at a gold table only what holds there. The words decide: what is left out there is
 *
 * - a clause, up to the next 。 or ；, that begins with `选了“报听”，` or `没选“报听”，` where the room is otherwise,
 * - what is said under the name of an option that isn't chosen: `报听：...`, to the end of the line, or a section 【报听】,
 * - a clause or a section that begins with 好友房.
 *
 * Options are called as in the create-room dialog.
 */
export type HowToPlay = Readonly<Partial<Record<AllGameID, string>>>;

/** A gold room, with the table that its options are from; none where nobody can choose anything. */
export interface GoldRoom {
  table?: OptionTable | undefined;
  params: Options;
}

const CHOICES = "房间可选";
/** What this section is called for who has no choice. */
const MORE = "另外";
const CONDITION = /^(选了|没选)“(.+?)”，/;

/** The rules as a gold room plays them. Games that are there for gold only are told so everywhere. */
export const rulesFor = (room: GoldRoom, text: string): string =>
  text
    .split("\n\n")
    .map((section) => sectionFor(room, section))
    .filter((section) => section)
    .join("\n\n");

function sectionFor(room: GoldRoom, section: string): string {
  const [first = "", ...lines] = section.split("\n");
  const heading = first.slice(1, -1);
  const told = lines.map((line) => lineFor(room, line)).filter((line) => line);
  if (!told.length || !isTold(room, heading)) return "";
  return [`【${heading === CHOICES ? MORE : heading}】`, ...told].join("\n");
}

const plays = ({ table, params }: GoldRoom, option: string) => table && isPlayed(table, params, option);

const isTold = (room: GoldRoom, name: string): boolean =>
  !name.startsWith("好友房") && name.split("、").some((one) => plays(room, one) !== false);

function lineFor(room: GoldRoom, line: string): string {
  let told = "";
  let isNamed = true;
  for (const clause of line.match(/[^。；]+[。；]?/g) ?? []) {
    const name = nameIn(clause);
    if (name) isNamed = isTold(room, name);
    const [condition = "", how, option = ""] = CONDITION.exec(clause) ?? [];
    const holds = how ? plays(room, option) === (how === "选了") : !clause.startsWith("好友房");
    if (isNamed && holds) told += clause.slice(condition.length);
    else if (clause.endsWith("。")) told = told.replace(/；$/, "。");
  }
  return told;
}

/** What a clause explains: the name before its colon. */
const nameIn = (clause: string): string | undefined => /^([^：“]+)：/.exec(clause)?.[1];

/** The options that have to be there for a text: those of its conditions, and those that a room can choose. */
export function optionsIn(text: string): string[] {
  const conditions = text.split(/[。；\n]/).flatMap((clause) => CONDITION.exec(clause)?.[2] ?? []);
  const [, choices = ""] = text.split(`【${CHOICES}】\n`);
  const lines = choices
    .split("\n\n")[0]!
    .split("\n")
    .filter((line) => !line.startsWith("好友房"));
  return [...conditions, ...lines.flatMap((line) => nameIn(line)?.split("、") ?? [])];
}
