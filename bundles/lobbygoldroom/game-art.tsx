import { Fan, MahjongTile, PokerCard, ZipaiCard } from "#bundles/kit/cards/shown";
import type { Element } from "#engine";
import { type AllGameID, allGameDef, GameType, gameTypeOf } from "#protocol/const";

const pieces: Readonly<Record<GameType, (codes: readonly number[]) => Element>> = {
  [GameType.POKER]: (codes) => (
    <Fan pieces={codes.map((code) => <PokerCard code={code} scale={0.84} />)} step={60} />
  ),
  [GameType.ZIPAI]: (codes) => (
    <Fan pieces={codes.map((code) => <ZipaiCard code={code} scale={0.8} />)} step={68} />
  ),
  [GameType.MAHJONG]: (codes) => (
    <node>
      {codes.map((code, i) => (
        <MahjongTile code={code} x={(i - (codes.length - 1) / 2) * 82} />
      ))}
    </node>
  ),
};

/** What stands for each game: its cards as a hand holds them, or its tiles. */
export const gameArt: Readonly<Partial<Record<AllGameID, Element>>> = Object.fromEntries(
  allGameDef.map(({ subID, cards }) => [subID, pieces[gameTypeOf(subID)](cards)]),
);
