/** The posters in the middle of the lobby: for each style the same games, another one in front. */
import { Fan, MahjongTile, PokerCard, ZipaiCard } from "#bundles/kit/cards/shown";
import { type Hue, hues, Poster } from "#bundles/kit/poster";
import { HallNewGame } from "#client/hall/entries/hall-new-game";
import { HALL_POSTERS, type PosterGame } from "#client/hall/entries/posters";
import { Question } from "#client/online/question";
import type { Element } from "#engine";
import { AllGameID } from "#protocol/const";
import { PosterWall } from "./poster-wall";

/**
 * The three kinds of pieces come in different sizes of their own; each has the scale that lets it
 * stand in the same fan as the others.
 */
const poker = (code: number) => <PokerCard code={code} scale={0.95} />;
const zipai = (code: number) => <ZipaiCard code={code} whole scale={0.66} />;
const tile = (code: number) => <MahjongTile code={code} scale={1.2} />;

interface Look {
  hue: Hue;
  title: string;
  subtitle: string;
  /**
   * Shown as a fan, the first piece at one end, each next one a step further.
   */
  pieces: readonly Element[];
  /** Those of a poster that has a row for itself. */
  more?: readonly Element[];
}

/**
 * Keyed by every PosterGame, so a game added to that type doesn't compile until it has a look
 * here.
 */
const looks: Readonly<Record<PosterGame, Look>> = {
  [AllGameID.SDH]: {
    hue: hues.red,
    title: "三打哈",
    subtitle: "长沙·湘潭·岳阳",
    pieces: [0x27, 0x32, 0x0d].map(poker),
  },
  [AllGameID.PDK]: {
    hue: hues.blue,
    title: "扑克合集",
    subtitle: "跑得快·十三张",
    pieces: [0x31, 0x2a, 0x1c].map(poker),
    more: [0x2a, 0x2b, 0x2c, 0x2d, 0x21].map(poker),
  },
  [AllGameID.BOPI]: {
    hue: hues.green,
    title: "跑胡子",
    subtitle: "常德·邵阳·衡阳",
    pieces: [0x12, 0x17, 0x1a].map(zipai),
  },
  [AllGameID.HZMJ]: {
    hue: hues.violet,
    title: "麻将合集",
    subtitle: "长沙·转转·红中",
    pieces: [5, 65, 35].map(tile),
  },
  [AllGameID.S27K]: {
    hue: hues.brown,
    title: "二七王",
    subtitle: "三人乐",
    pieces: [0x02, 0x17, 0x4f].map(poker),
  },
};

/** For stores that take no mahjong. */
const runFast: Look = {
  hue: hues.violet,
  title: "跑得快",
  subtitle: "十六张·十五张",
  pieces: [0x33, 0x23, 0x13].map(poker),
};

/**
 * From one piece of a fan to the next. The wide art goes closer, 0.9 * 84 = 75.6, so its five
 * cards span about 302 between the first and the last, where three pieces span 168.
 */
const STEP = 84;

const GamePoster = ({
  game,
  large = false,
  alone = false,
}: {
  game: PosterGame;
  large?: boolean;
  /**
   * Takes the look from `runFast` whatever the game is; `game` then matters only to HallNewGame.
   */
  alone?: boolean;
}) => {
  // `more` is taken out so that it isn't spread into Poster with the rest. `runFast` has none, so
  // such a poster gets no wide art.
  const { pieces, more, ...look } = alone ? runFast : looks[game];
  return (
    <Poster
      name={look.title}
      {...look}
      large={large}
      art={<Fan pieces={pieces} step={STEP} />}
      wideArt={more && <Fan pieces={more} step={0.9 * STEP} />}
      onClick="onSelBtn"
    >
      <HallNewGame poster={game} alone={alone} />
      <Question />
    </Poster>
  );
};

/** One of each kind. */
const more = [poker(0x3d), <ZipaiCard code={0x17} />, tile(65)];

/**
 * The order of `games` is the order on the wall: PosterWall makes the first active child the tall
 * one, which is why the first game is drawn large. The poster for run-fast alone follows the
 * mahjong one directly, and so comes up in the same place.
 */
const posters = (games: readonly PosterGame[]) => (
  <node name="posters">
    <PosterWall />
    {games.map((game, i) => (
      <>
        <GamePoster game={game} large={i === 0} />
        {game === AllGameID.HZMJ && <GamePoster game={AllGameID.PDK} alone />}
      </>
    ))}
    <Poster
      name="more"
      hue={hues.teal}
      title="更多游戏"
      subtitle="全部金币场"
      art={<Fan pieces={more} step={STEP} />}
      onClick="moreGameClick"
    />
  </node>
);

/**
 * Built once, while the module loads, so `more` and GamePoster have to be declared above this.
 */
export const posterStyles = {
  sdh: posters(HALL_POSTERS.sdh),
  phz: posters(HALL_POSTERS.phz),
  eqw: posters(HALL_POSTERS.eqw),
} as const;
