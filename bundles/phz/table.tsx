/** The scene of a zipai table: what all its games have. */
import finger from "icon:fluent-emoji-flat/backhand-index-pointing-up";
import { GainLayer } from "#bundles/game/results/gains";
import { operation, type Place, TableFrame } from "#bundles/game/table";
import { Image, Text } from "#bundles/kit/basics";
import { CallButton, IconButton } from "#bundles/kit/buttons";
import { zipaiStock } from "#bundles/kit/cards/zipai";
import { enamel } from "#bundles/kit/enamel";
import { Glow } from "#bundles/kit/festive";
import { iconPicture } from "#bundles/kit/icons";
import { Call, PlayLine } from "#bundles/kit/moves";
import { Dial } from "#bundles/kit/players";
import { Seal } from "#bundles/kit/values";
import { pinned, XWidget } from "#client/framework/x-widget";
import { type Children, ClipPlayer, type Clips, Layout, ref, Sprite, tween } from "#engine";
import { HandPoker } from "#games/shared/poker/table/hand-poker";
import type { ColumnStyle } from "#games/shared/zipai/columns";
import { BroughtCard } from "#games/shared/zipai/table/brought-card";
import { ZipaiWords } from "#games/shared/zipai/table/calls";
import { PHZHandCardManager } from "#games/shared/zipai/table/phz-hand-card-manager";
import { PlayClock } from "#games/shared/zipai/table/play-clock";
import {
  ChiView,
  type LogoFacts,
  LogoView,
  StockView,
  type WaitFacts,
  WaitsView,
} from "#games/shared/zipai/table/views";
import { NEWS } from "#games/shared/zipai/table/zipai-table";
import { shortFace, wholeFace } from "./cards";
import { ChiChooser } from "./chi";
import { SeatWords, ZipaiSide } from "./seats";
import { WaitStrip } from "./waits";

const SEATS = ["own", "right", "topLeft", "left"] as const satisfies readonly Place[];

/** Below the buttons, whom everybody waits for can be read above the player's own cards. */
const MOVES_Y = -6;

/** Three round buttons fit below what the seat on the right says, and above the one that sorts the hand. */
const CHAT_Y = -176;

/** Cards lie beside all seats, and behind the upper one. */
const GAINS = { clearOfCards: true, beforeTop: true };

const card = (
  <node width={88} height={100}>
    <Sprite />
    <HandPoker face={shortFace} />
    <Seal name="ting" text="听" x={-28} y={34} active={false} />
  </node>
);

const sweeping: Clips = {
  up: (node) => tween(node).set({ y: -50 }).by(0.8, { y: 70 }, "quadOut").by(0.4, { y: -70 }, "quadIn"),
};

/**
 * The player's own columns, along the lower edge between the seat and the buttons of the chat. The finger that shows how
 * to play a card passes over them.
 */
const OwnColumns = ({ style }: { style: ColumnStyle }) => (
  <>
    <node name="HandCardManager0" width={1040} height={2} anchorY={0} y={-354}>
      <XWidget config={pinned({ left: 154, right: 84, bottom: 8 })} />
      <PHZHandCardManager
        card={card}
        style={style}
        dragged={ref("dragged", HandPoker)}
        outCardLine={ref("../outCardLine")}
      />
      <node name="dragged" width={82} height={242} zIndex={9} active={false}>
        <Sprite />
        <HandPoker face={wholeFace} />
      </node>
    </node>
    <PlayLine name="outCardLine" y={4}>
      <Image name="finger" picture={iconPicture(finger, 64)} x={120}>
        <ClipPlayer clips={sweeping} autoPlay="up" />
      </Image>
    </PlayLine>
  </>
);

/** What the calls are named that not all games call the same. */
const CALLS = { ti: "提", pao: "跑", wei: "偎" };

/** The calls on the card in the middle. */
const Calls = ({ ti, pao, wei }: typeof CALLS) => (
  <node name="callButtons" width={560} height={96} anchorX={1} x={556} y={-52}>
    <XWidget config={pinned({ right: 84 })} />
    <Layout type="row" align="end" spacing={8} />
    <CallButton text="胡" width={98} {...operation("hu")} />
    <CallButton text={ti} width={88} {...operation("ti")} />
    <CallButton text="炸" width={88} {...operation("zha")} />
    <CallButton text={pao} width={88} {...operation("pao")} />
    <CallButton text={wei} width={88} {...operation("wei")} />
    <CallButton text="碰" width={88} {...operation("peng")} />
    <CallButton text="吃" mood="amber" width={88} {...operation("chi")} />
    <CallButton text="过" mood="jade" width={88} {...operation("cancel")} />
    <CallButton text="出" width={88} {...operation("chupai")} />
  </node>
);

/**
 * The name is woven into the cloth above the middle, and at gold tables it leaves room for the badge of new players. Where
 * somebody sits there, a line below that of the room says it, which names a gold table itself.
 */
const Logo = ({ name, rule, hasTop, isGold }: LogoFacts) => {
  if (hasTop)
    return (
      <node width={2} height={2}>
        <XWidget config={pinned({ left: isGold ? 246 : 32, top: 83 })} />
        <Text look="lightQuiet" fontSize={24} string={isGold ? rule : `${name}　${rule}`} align="left" />
      </node>
    );
  const [size, x, y] = isGold ? [32, 54, 312] : [46, 0, 311];
  return (
    <node x={x} y={y}>
      <Text string={name} font="brush" fontSize={size} spacing={size / 6} color={0x06251e} opacity={110} />
      <Text look="lightQuiet" fontSize={24} string={rule} y={-size} />
    </node>
  );
};

const PILE = { scale: 0.8, back: 142, middle: 23 };

/** The pile, and on it how many cards it has. */
const Stock = ({ left }: { left: number }) => {
  const text = `余 ${left} 张`;
  if (left === 0) return <Text look="lightQuiet" fontSize={24} string={text} />;
  const pile = zipaiStock(left);
  const { width, height } = pile.recipe;
  return (
    <node scale={PILE.scale} y={-24}>
      <Image picture={pile} anchorY={0} />
      <Text look="light" fontSize={28} string={text} x={(width - PILE.back) / 2} y={height - PILE.middle} />
    </node>
  );
};

export const ZipaiTableView = ({
  style,
  moves,
  calls = CALLS,
  sorts = true,
}: {
  style: ColumnStyle;
  moves: Children;
  calls?: typeof CALLS;
  /** Players can have their cards sorted again. */
  sorts?: boolean;
}) => (
  <TableFrame
    seats={SEATS}
    moves={moves}
    movesY={MOVES_Y}
    turn={{ y: -75 }}
    gains={GAINS}
    chatY={CHAT_Y}
    news={NEWS}
  >
    <node name="logo" active={false}>
      <LogoView draw={(facts) => <Logo {...facts} />} />
    </node>
    <node name="stock" y={212} active={false}>
      <StockView draw={(left) => <Stock left={left} />} />
    </node>
    {SEATS.map((place, seat) => (
      <ZipaiSide seat={seat} place={place} />
    ))}
    {SEATS.map((place, seat) => (
      <SeatWords seat={seat} place={place} />
    ))}
    <Text name="bringer" look="lightQuiet" y={176} />
    {/* Between whoever has brought the card and the ways to chi. */}
    <node name="clock" x={-126} y={144}>
      <Dial name="TimeClock0">
        <PlayClock pos={0} />
      </Dial>
    </node>
    <OwnColumns style={style} />
    {sorts && (
      <IconButton
        name="liPai"
        icon={enamel("cards")}
        caption="理牌"
        x={590}
        y={-280}
        onClick="onOperate"
        data="liPai"
      >
        <XWidget config={pinned({ right: 22 })} />
      </IconButton>
    )}
    <Calls {...calls} />
    <node name="waits" width={2} height={2} x={482} y={22}>
      <XWidget config={pinned({ right: 158 })} />
      <WaitsView draw={(waits: readonly WaitFacts[]) => <WaitStrip waits={waits} />} />
    </node>
    <node name="chi" width={2} height={2} x={352} y={6}>
      <XWidget config={pinned({ right: 286 })} />
      <ChiView draw={(facts) => <ChiChooser {...facts} />} />
    </node>
    <node name="handNames" y={40} active={false}>
      <Glow width={900} height={380} opacity={190} />
      <Call name="word" great scale={1.5}>
        <ZipaiWords />
      </Call>
    </node>
    <node name="xing" x={130} y={50} active={false}>
      <BroughtCard card={ref("card", HandPoker)} />
      <node name="card" width={74} height={219}>
        <Sprite />
        <HandPoker face={wholeFace} />
        <Seal text="醒" x={-37} y={100} scale={1.4} />
      </node>
      <Text name="worth" look="shout" fontSize={56} x={136} />
    </node>
    <Text name="question" look="number" fontSize={28} y={62} />
    <Text name="dealt" look="number" fontSize={26} y={62} />
    <GainLayer name="payments" takesTaps={false} {...GAINS} />
  </TableFrame>
);
