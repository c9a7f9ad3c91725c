/*
 * Shows the common zipai table with the Paohuzi columns, and puts it into many sample states
 * without a running game. The samples are put together from four helpers: hold fills the player's
 * own hand, lay seats the players and lays out their cards, say fills the middle, and offer
 * chooses the visible buttons. Each helper writes straight to components found by node path. Where
 * a sample wants something different from what a helper has set, it has to write it after that
 * helper's call.
 */
import { Background } from "#client/framework/background";
import { seated } from "#client/table/fixtures";
import { GamePlayer } from "#client/table/game-player";
import { GameTable } from "#client/table/game-table";
import { Label, type Node, TouchInput } from "#engine";
import { PAOHUZI_COLUMNS } from "#games/paohuzi/rules/columns";
import { CardGroupType } from "#games/shared/zipai/codes";
import { BroughtCard } from "#games/shared/zipai/table/brought-card";
import { PHZHandCardManager } from "#games/shared/zipai/table/phz-hand-card-manager";
import { ChiView, LogoView, StockView, WaitsView, ZipaiSeatView } from "#games/shared/zipai/table/views";
import { ZipaiTableView } from "./table";

/** Its buttons ask the table. */
export const hosts = [GameTable];

/** What zipai tables do with cards; the samples show it. */
export default (
  <scene name="ZipaiTableScene" width={1280} height={720}>
    <ZipaiTableView style={PAOHUZI_COLUMNS} moves={null} />
  </scene>
);

/**
 * Twenty-one codes in rising order: 1 to 10 are the small cards, 17 to 26 the big ones, so 24 is
 * the big eight. Samples cut shorter hands and rows from the front, which takes the small cards
 * first: the first eleven contain just one big card.
 */
const FULL = [1, 2, 3, 5, 5, 6, 8, 8, 8, 10, 17, 17, 19, 20, 21, 22, 23, 24, 24, 26, 26];
/**
 * The type is the same whatever the cards are, so even the run 17, 18, 19 is marked T_PENG. These
 * groups are for looking at, not for testing rules.
 */
const group = (...cards: number[]) => ({ typ: CardGroupType.T_PENG, cards });
const MELDS = [group(7, 7, 7), group(17, 18, 19), group(26, 26, 26, 26), group(4, 20, 20), group(2, 7, 10)];

/**
 * Returns the manager so that a sample can go on to allow playing a card or to mark some.
 */
const hold = (scene: Node, codes: readonly number[]): PHZHandCardManager => {
  const hand = scene.need("HandCardManager0", PHZHandCardManager);
  hand.data = codes;
  return hand;
};

/**
 * Seats are places at a table for four, not a count: three players sit at 0, 1 and 3, two at 0 and
 * 1 or, opposite each other, at 0 and 2.
 */
function lay(scene: Node, seats: readonly number[], melds: number, row: number, hand: number[][] = []): void {
  scene.need("Background", Background).lay(1);
  const players = seated(4);
  // All four places are written, and those not in use get null, so no player stays there from
  // before.
  for (const [seat, player] of players.entries())
    scene.need(`Player${seat}`, GamePlayer).data = seats.includes(seat) ? player : null;
  // The keys are node paths below lefttop, and the values their texts.
  const line = { RoomNumber: "房号 110 534", "ly/RoundInfo": "第 10/16 局" };
  for (const [name, text] of Object.entries(line)) {
    const label = scene.need(`lefttop/${name}`, Label);
    label.string = text;
    label.node.active = true;
  }
  for (const button of ["VoipChat"]) scene.need(`right/chat/${button}`).active = false;
  for (const seat of seats) {
    const players = seats.length;
    // Seat 0 gets an empty hand here, because its cards are shown by the hand manager that hold
    // fills. The others get the groups passed in, or none outside the replays.
    const laid = { melds: MELDS.slice(0, melds), row: FULL.slice(0, row), hand: seat ? hand : [], players };
    scene.need(`Side${seat}`, ZipaiSeatView).show(laid);
    scene.need(`Head${seat}/xi`, Label).string = "胡息 9";
    scene.need(`Head${seat}/bet`, Label).string = "打鸟";
    // Each seat gets the text of the mark, but it is switched on for seat 1 alone.
    scene.need(`Head${seat}/mark`).active = seat === 1;
    scene.need(`Head${seat}/mark/text`, Label).string = "死手";
  }
}

/** What the middle says during a round of so many players. */
function say(scene: Node, players: number, left = 19): void {
  for (const name of ["logo", "stock"]) scene.need(name).active = true;
  scene.need("logo", LogoView).show({
    name: "衡阳十胡卡",
    rule: "10 胡息起胡 · 不可放炮",
    hasTop: players > 3,
    isGold: false,
  });
  scene.need("stock", StockView).show(left);
}

/**
 * Sets every child of callButtons, so buttons that are not named go dark and a call without names
 * hides them all. A name that matches no child is passed over silently.
 */
const offer = (scene: Node, ...names: readonly string[]) => {
  scene.need("OperationBtnManager0").active = false;
  for (const node of scene.need("callButtons").children) node.active = names.includes(node.name);
};

export const samples = {
  full: (scene: Node) => {
    const hand = hold(scene, FULL);
    hand.enabledOutCard = true;
    hand.mark([], [10, 6]);
    offer(scene, "TimeClock0", "chupai");
  },
  offered: (scene: Node) => {
    hold(scene, FULL.slice(0, 11));
    lay(scene, [0, 1, 3], 3, 9);
    say(scene, 3);
    scene.need("Brought1", BroughtCard).show(24);
    // The second card has none left, which shows a wait that cannot be met beside one that can.
    scene.need("waits", WaitsView).show([
      { card: 24, worth: 18, unit: "息", left: 2 },
      { card: 5, worth: 15, unit: "息", left: 0 },
    ]);
    offer(scene, "TimeClock0", "hu", "peng", "chi", "cancel");
  },
  choosing: (scene: Node) => {
    hold(scene, FULL.slice(0, 11));
    const chi = (gid: number, ...cards: number[]) => ({ gid, typ: CardGroupType.T_JU, cards });
    offer(scene, "chi", "cancel");
    const first = [chi(1, 5, 6, 7), chi(2, 6, 7, 8), chi(3, 2, 7, 10)];
    // The path holds the chosen gid for each level. At level 0 it is 1, so the first way is
    // highlighted; level 1 has no entry yet, and its two ways stay plain.
    scene.need("chi", ChiView).show({ levels: [first, first.slice(1)], path: [1] });
  },
  twoOpposite: (scene: Node) => {
    hold(scene, FULL.slice(0, 8));
    lay(scene, [0, 2], 4, 21);
    say(scene, 2, 39);
    // This replaces what say has just put into the logo, so it must come after it.
    scene.need("logo", LogoView).show({ name: "碰胡", rule: "", hasTop: true, isGold: false });
    offer(scene);
  },
  four: (scene: Node) => {
    hold(scene, FULL.slice(0, 5));
    lay(scene, [0, 1, 2, 3], 4, 6);
    offer(scene);
    say(scene, 4, 9);
  },
  two: (scene: Node) => {
    hold(scene, FULL.slice(0, 8));
    lay(scene, [0, 1], 4, 21);
    say(scene, 2, 39);
    scene.need("Brought1", BroughtCard).show(24);
    // The remainder by 4 varies the number left: 0 for 24, 1 for 5, 9 and 17, and 2 for 10.
    scene
      .need("waits", WaitsView)
      .show([24, 5, 9, 17, 10].map((card) => ({ card, worth: 18, unit: "息", left: card % 4 })));
    offer(scene, "TimeClock0", "hu", "peng", "chi", "cancel");
  },
  replayOfTwo: (scene: Node) => {
    hold(scene, FULL.slice(0, 14));
    lay(scene, [0, 1], 2, 21, PAOHUZI_COLUMNS.group(FULL.slice(0, 14)));
    say(scene, 2, 9);
    offer(scene);
    scene.need("Brought0", BroughtCard).show(24);
  },
  replay: (scene: Node) => {
    hold(scene, FULL.slice(0, 14));
    lay(scene, [0, 1, 3], 3, 12, PAOHUZI_COLUMNS.group(FULL.slice(0, 11)));
    say(scene, 3, 9);
    offer(scene);
    scene.need("Brought3", BroughtCard).show(24);
  },
  replayOfFour: (scene: Node) => {
    hold(scene, FULL.slice(0, 14));
    lay(scene, [0, 1, 2, 3], 2, 12, PAOHUZI_COLUMNS.group(FULL.slice(0, 14)));
    say(scene, 4, 9);
    offer(scene);
  },
  won: (scene: Node) => {
    hold(scene, FULL.slice(0, 8));
    lay(scene, [0, 1, 3], 3, 6, PAOHUZI_COLUMNS.group(FULL.slice(0, 8)));
    offer(scene);
    scene.need("handNames").active = true;
    scene.need("handNames/word", Label).string = "对对胡";
  },
  called: (scene: Node) => {
    hold(scene, FULL).enabledOutCard = true;
    lay(scene, [0, 1, 2, 3], 4, 6);
    offer(scene);
    say(scene, 4, 9);
    scene.need("Brought1", BroughtCard).show(24);
    // The position of a word is the seat that says it.
    for (const [seat, word] of ["碰", "提龙连胡", "吃", "碰地胡"].entries()) {
      scene.need(`Words${seat}`).active = true;
      scene.need(`Words${seat}`, Label).string = word;
    }
  },
  dragged: (scene: Node) => {
    const hand = hold(scene, FULL.slice(0, 14));
    hand.enabledOutCard = true;
    lay(scene, [0, 1, 3], 3, 9);
    offer(scene);
    // The finger goes down on the hand and moves 200 up and 60 to the right, in the hand's own
    // coordinates turned into the world's. It is never lifted, so the sample stops in the middle
    // of the drag.
    const finger = new TouchInput(() => scene);
    finger.start(1, hand.node.toWorld({ x: 0, y: 50 }));
    finger.move(1, hand.node.toWorld({ x: 60, y: 250 }));
  },
};
