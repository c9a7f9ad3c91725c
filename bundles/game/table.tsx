/** What the scene of every table has; each game adds its cards and its own buttons. */
import { EffectLayer } from "#bundles/game/effects/layer";
import { GainLayer } from "#bundles/game/results/gains";
import { clothsOn } from "#bundles/hall/cloths";
import { NoviceBadge } from "#bundles/hall/novice-task";
import { type Piece, Text } from "#bundles/kit/basics";
import { ActionButton } from "#bundles/kit/buttons";
import { type Cloth, Felt } from "#bundles/kit/felt";
import { Tag } from "#bundles/kit/marks";
import { MoveRow } from "#bundles/kit/moves";
import { Dial } from "#bundles/kit/players";
import { FreeSeat, Seat } from "#bundles/kit/seats";
import { RoomBar, TableButtons } from "#bundles/kit/table-bars";
import { ink } from "#bundles/kit/theme";
import { RecordingPanel } from "#bundles/kit/voice";
import { WaitingCard } from "#bundles/kit/waiting";
import { Marquee } from "#bundles/NewHall/marquee";
import { Background } from "#client/framework/background";
import { Head } from "#client/framework/head";
import { SystemTime } from "#client/framework/system-time";
import { pinned, XWidget } from "#client/framework/x-widget";
import { NewsPlace } from "#client/hall/marquee/news-place";
import { Battery } from "#client/table/battery";
import { GamePlayer } from "#client/table/game-player";
import type { OperationName } from "#client/table/operation-name";
import { RecordingSign } from "#client/table/social/voice";
import { TimeClock } from "#client/table/time-clock";
import { WaitingPlace } from "#client/table/waiting-room";
import { Button, type Children, Label, type Prefab, ProgressBar, ref, Sprite } from "#engine";
import { AutoPlayCover } from "./cover";

/** Where seats stand: beside the player's own cards, and at the other sides of the table. */
const PLACES = {
  own: { at: "left", y: -88, x: -556, side: { left: 22 } },
  left: { at: "left", y: 164, x: -556, side: { left: 22 } },
  right: { at: "right", y: 164, x: 556, side: { right: 22 } },
  // Where panels hang from the upper corners, and a hand as wide as the screen lies below the player.
  ownAbove: { at: "left", y: -54, x: -556, side: { left: 22 } },
  leftBelow: { at: "left", y: 112, x: -556, side: { left: 22 } },
  rightBelow: { at: "right", y: 112, x: 556, side: { right: 22 } },
  top: { at: "top", x: -40, y: 300, side: { top: 14 } },
  // Where cards lie beside it: a host's menu and the buttons need the corner.
  topLeft: { at: "top", x: -124, y: 300, side: { top: 14 } },
  // Where all round buttons stand in one row with a host's menu.
  besideButtons: { at: "top", x: -148, y: 300, side: { top: 14 } },
  lowerLeft: { at: "left", y: -76, x: -556, side: { left: 22 } },
  lowerRight: { at: "right", y: -76, x: 556, side: { right: 22 } },
  middleLeft: { at: "left", y: 184, x: -556, side: { left: 22 } },
  middleRight: { at: "right", y: 38, x: 556, side: { right: 22 } },
  overHand: { at: "bottom", x: -574, y: -58, side: { left: 16 } },
  bottom: { at: "bottom", x: -470, y: -296, side: { bottom: 18 } },
  topRight: { at: "right", x: 296, y: 298, side: { top: 12 } },
} as const;
export type Place = keyof typeof PLACES;

/** What a game shows on portraits; where it matters, with the way to the side that nothing else needs. */
type Marks = Children | ((outwards: number) => Children);

/**
 * Where the buttons are while the card of a friends' room is above them, and how far below them is whom the player waits
 * for.
 */
const BELOW_THE_CARD = -264;
const WAITING_BELOW = 72;

const SeatPlace = ({ seat, place, marks }: { seat: number; place: Place; marks: Marks }) => {
  const { side, ...at } = PLACES[place];
  return (
    <>
      <FreeSeat name={`Free${seat}`} onClick="onOperate" data="invite" x={at.x} y={at.y} active={false}>
        <XWidget config={pinned(side)} />
      </FreeSeat>
      <Seat name={`Player${seat}`} {...at} head={<Head spHead={ref("head/picture", Sprite)} />}>
        <GamePlayer />
        <Button />
        <XWidget config={pinned(side)} />
        {typeof marks === "function" ? marks(at.at === "right" ? 1 : -1) : marks}
      </Seat>
    </>
  );
};

/**
 * The frame of a table: cloth, bars, seats and the card of a friends' room.
 *
 * - `seats` says where each seat stands, the player's own first; `marks` is what the game shows on portraits.
 * - `desk` lays a cloth on what it is played on, with the `title` woven into it if nothing is said. `onCloth` lies below
 *   everything else.
 * - `moves` are the buttons of the game, named after their operations, with the player's clock where the game puts it
 *   ({@link OwnClock}), at the height `movesY`; `turn` is where from their middle the player reads that all wait for them.
 * - `gains` says where there is room for what a round brings, `news` where there is for the marquee.
 */
export const TableFrame = ({
  title = "",
  titleY = 128,
  desk = (cloth) => <Felt cloth={cloth} title={title} titleY={titleY} />,
  seats,
  moves,
  movesY = -78,
  turn = { y: 66 },
  gains,
  chatY,
  chatAtTop = false,
  marks,
  news = seats.includes("top") ? besideTop : besideRoom,
  onCloth,
  children,
}: Piece<{
  title?: string;
  titleY?: number;
  desk?: (cloth: Cloth) => Prefab;
  seats: readonly Place[];
  moves?: Children;
  movesY?: number;
  turn?: Parameters<typeof MoveRow>[0]["turn"];
  gains?: Omit<Parameters<typeof GainLayer>[0], "name" | "takesTaps">;
  chatY?: number;
  chatAtTop?: boolean;
  marks?: Marks;
  news?: Pick<NewsPlace, "config" | "width"> & Partial<Pick<NewsPlace, "taken">>;
  onCloth?: Children;
}>) => (
  <>
    <node name="Background">
      <Background grounds={clothsOn(desk)} />
    </node>
    {onCloth}
    <RoomBar time="0:00" x={-624} y={323}>
      <SystemTime lbTime={ref("ly/SystemTime/time", Label)} isShort />
      <Battery cell={ref("ly/SystemTime/battery", ProgressBar)} colors={[ink.lightQuiet, 0xff7b5e]} />
      <Tag name="replay" text="回放" height={34} active={false} />
      <XWidget config={pinned({ left: 16, top: 14 })} />
    </RoomBar>
    <NoviceBadge x={-540} y={270} active={false}>
      <XWidget config={pinned({ left: 16, top: 66 })} />
    </NoviceBadge>
    <TableButtons
      x={640}
      rules={{ ...press("wanfa"), ...atTop }}
      menu={{ ...press("menu"), ...atTop }}
      voice={{}}
      voip={{ ...press("voip"), ...(!chatAtTop && atTop) }}
      pray={press("pray")}
      chat={press("chat")}
      chatAtTop={chatAtTop && atTop.children}
      {...(chatY !== undefined && { chatY })}
    >
      <XWidget config={pinned({ right: 1 })} />
    </TableButtons>
    {seats.map((place, seat) => (
      <SeatPlace seat={seat} place={place} marks={marks} />
    ))}
    <node name="news">
      <NewsPlace {...news} />
    </node>
    <node name="waitingPlace" y={178}>
      <WaitingPlace
        card={(facts) => <WaitingCard {...facts} copy={press("copy")} />}
        below={[ref("../OperationBtnManager0"), ref("../waiting")]}
        drop={movesY - BELOW_THE_CARD}
      />
    </node>
    {children}
    <MoveRow y={movesY} turn={turn}>
      <ActionButton text="邀请好友" width={204} height={76} {...operation("invite")} />
      <ActionButton mood="jade" text="叫陪练" width={150} height={76} {...operation("partner")} />
      <ActionButton mood="red" text="准备" width={164} height={76} {...operation("ready")} />
      {moves}
    </MoveRow>
    <node name="recording">
      <RecordingSign draw={(facts) => <RecordingPanel {...facts} />} />
    </node>
    <AutoPlayCover />
    <Text name="waiting" look="lightQuiet" fontSize={22} y={movesY - WAITING_BELOW} />
    <GainLayer {...gains} />
    <EffectLayer />
    <Marquee isSpare />
  </>
);

/** The upper edge has room for news between the room's line and a seat, or between a seat and the buttons. */
const besideRoom = { config: pinned({ top: 37, left: 482 }), width: 400 };
/** Right of what the player there says, and of their clock. */
const besideTop = { config: pinned({ top: 37, right: 156 + 330 }), width: 330, taken: 282 };

const press = (data: string) => ({ onClick: "onOperate", data });
const atTop = { children: <XWidget config={pinned({ top: 12 })} /> };

/** A button that stands for an operation. Several of the same one have names of their own. */
export const operation = (...[name, data = name]: [name: OperationName] | [name: string, data: string]) => ({
  name,
  ...press(data),
});

/** The player's own clock, among the buttons. */
export const OwnClock = () => (
  <Dial name="TimeClock0">
    <TimeClock pos={0} />
  </Dial>
);
