import { Matching } from "#bundles/game/matching";
import { type Piece, Text } from "#bundles/kit/basics";
import { ActionButton, TextButton } from "#bundles/kit/buttons";
import { Curtain } from "#bundles/kit/dialogs";
import { ArrowButton } from "#bundles/kit/lists";
import { River } from "#bundles/kit/scenery";
import { moods } from "#bundles/kit/theme";
import UserCard from "#bundles/NewHall/res/prefab/UserCard";
import UserGold from "#bundles/NewHall/res/prefab/UserGold";
import { pinned, XWidget } from "#client/framework/x-widget";
import { HallDoor } from "#client/hall/bars/hall-door";
import { Layout } from "#engine";

/** A page of the lobby in place of its own screen: the way back, a title on "top/title", what the player has. */
export const GoldPage = ({ title, children, ...node }: Piece<{ title: string }>) => (
  <node {...node}>
    <River moon={false} boat={false} />
    <Curtain opacity={50} />
    <node name="top" width={1334} height={100} y={325}>
      <XWidget config={pinned({ top: 0, left: 0, right: 0 })} />
      <node name="left" width={700} height={100}>
        <XWidget config={pinned({ left: 20, top: 0 })} />
        <ArrowButton name="back" to="left" x={-316} onClick="onSelBack" />
        <Text
          name="title"
          string={title}
          x={-266}
          align="left"
          font="brush"
          fontSize={46}
          color={0xfff6df}
          outline={0x0b3f34}
        />
      </node>
      <node name="right" width={460} height={100}>
        <XWidget config={pinned({ right: 32, top: 0 })} />
        <Layout type="row" spacing={20} align="end" />
        {UserGold}
        {UserCard}
      </node>
    </node>
    {children}
    <Matching x={80}>
      <XWidget config={pinned({ bottom: 36 })} />
    </Matching>
  </node>
);

/** The rules, and other ways to play; `left` is where they begin. */
export const SideDoors = ({ left }: { left: number }) => (
  <node name="doors" width={420} height={56}>
    <XWidget config={pinned({ left, bottom: 36 })} />
    <Layout type="row" spacing={14} />
    <TextButton name="rules" text="玩法" mood="night" onClick="onShowGameRule" />
    <TextButton name="create" text="创建房间" mood="night" width={140} onClick="openDialog">
      <HallDoor dialog="CreateRoom" />
    </TextButton>
    <TextButton name="invite" text="推荐官" mood="night" onClick="openDialog">
      <HallDoor dialog="Invite" />
    </TextButton>
  </node>
);

/** Leads to a table at once; `what` says to which. */
export const QuickStart = ({ what }: { what: string }) => (
  <ActionButton name="quick" width={250} height={88} onClick="onQucikGoGame">
    <XWidget config={pinned({ bottom: 24, right: 40 })} />
    <Text
      string="快速开始"
      y={15}
      font="title"
      fontSize={36}
      color={0xfff6df}
      outline={moods.amber.outline}
      spacing={3}
    />
    <Text
      name="what"
      look="light"
      string={what}
      y={-24}
      fontSize={22}
      width={220}
      height={30}
      overflow="shrink"
    />
  </ActionButton>
);
