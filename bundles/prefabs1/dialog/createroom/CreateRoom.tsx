/*
 * Builds the dialog for creating a room: kinds and their games at the left, the options of the
 * chosen game at the right, buttons below. The CreateRoom component gets the option tables and, by
 * path, the toggles, both scroll views and the RuleView that `RuleList` puts on its "content"
 * node. Clicks come back to handlers by name, with the kind as a string in `data`. The samples
 * fill the shared HostConfig first and then open the dialog on one game.
 */
import { GameTab } from "#bundles/hall/game-tab";
import { Text } from "#bundles/kit/basics";
import { ActionButton } from "#bundles/kit/buttons";
import { Divider, Tab } from "#bundles/kit/choices";
import { Curtain } from "#bundles/kit/dialogs";
import { ScrollHints } from "#bundles/kit/lists";
import { DialogFrame, Shade } from "#bundles/kit/paper";
import { paper } from "#bundles/kit/theme";
import { HostConfig } from "#client/config/host-config";
import { CreateRoom } from "#client/hall/create-room/create-room";
import { Question } from "#client/online/question";
import { RuleView } from "#client/rules/rule-view";
import { Layout, Mask, type Node, ref, ScrollView, Toggle, ToggleGroup } from "#engine";
import { optionTables } from "#games/option-tables";
import { AllGameID, allGameDef, GameState, GameType } from "#protocol/const";
import { RuleList } from "./rule-list";

/**
 * The order counts: the index makes the names kind0 to kind2, both for the tabs and for the refs
 * given to CreateRoom, while the click carries the GameType itself.
 */
const KINDS = [
  ["字牌", GameType.ZIPAI],
  ["麻将", GameType.MAHJONG],
  ["扑克", GameType.POKER],
] as const;
/**
 * Shared by the three kinds, 246 / 3 = 82 for each tab. A fourth kind needs another divisor below.
 */
const TABS = 246;
/** What is left for the games below their kinds. */
const GAMES = 486;

/**
 * The heights in "games" depend on one another: 596, less 16 of padding, 88 for the kinds and 6 of
 * spacing, leaves the 486 of `GAMES`. Change one of them and `GAMES` must follow.
 */
export default (
  <node name="CreateRoom">
    <Question />
    <CreateRoom
      tables={optionTables}
      kinds={KINDS.map((_, i) => ref(`content/games/kinds/kind${i}`, Toggle))}
      games={ref("content/games/view", ScrollView)}
      rules={ref("content/rules", ScrollView)}
      view={ref("content/rules/content", RuleView)}
    />
    <Curtain />
    <DialogFrame name="content" title="创建房间" tabs width={1234} height={660} y={-14} onClose="onBtnClose">
      <Shade name="games" width={TABS} height={596} x={-474} y={-4}>
        <Layout type="column" grow={ref("view")} padding={{ top: 8, bottom: 8 }} spacing={6} />
        <node name="kinds" width={TABS} height={88}>
          <Layout type="row" align="spread" besides={[ref("line")]} />
          {KINDS.map(([text, kind], i) => (
            <Tab name={`kind${i}`} text={text} width={TABS / 3} onClick="onKind" data={String(kind)} />
          ))}
          <Divider name="line" width={TABS - 20} y={-44} />
        </node>
        <node name="view" width={TABS}>
          <Mask />
          <ScrollView content={ref("content")} />
          <node name="content" width={TABS}>
            <ToggleGroup />
            <Layout type="column" spacing={7} fit="content" />
            <GameTab width={TABS} onClick="onSelectGame" />
          </node>
          <ScrollHints width={TABS} height={GAMES} ground={[paper.shade, paper.shade]} bar={false} />
        </node>
      </Shade>
      <RuleList name="rules" height={506} x={132} y={34} />
      <Text look="note" string="游戏仅供娱乐休闲，禁止赌博" x={-183} y={-274} />
      <ActionButton name="reset" mood="jade" text="重置" width={150} x={84} y={-274} onClick="onBtnReset" />
      <ActionButton
        name="help"
        mood="jade"
        text="规则"
        width={150}
        x={248}
        y={-274}
        onClick="onShowGameRule"
      />
      <ActionButton name="create" text="创建房间" width={250} x={464} y={-274} onClick="onCreate" />
    </DialogFrame>
  </node>
);

/** As if every game could be played. */
const showing = (kind: GameType, game: AllGameID) => (node: Node) => {
  // `sortID` and `state` come after the spread so that they win over what the definition may hold.
  const games = allGameDef.map((one, i) => ({ ...one, sortID: i, state: GameState.normal }));
  // Goes in before the dialog is set up, so the list is in place for whatever reads it on opening.
  HostConfig.setAllGameCfg({ allPrivateCfg: games });
  node.need("", CreateRoom).initWithGameType(kind, game);
};

export const samples = {
  pdk: showing(GameType.POKER, AllGameID.PDK),
  cdphz: showing(GameType.ZIPAI, AllGameID.CDPHZ),
  zzmj: showing(GameType.MAHJONG, AllGameID.ZZMJ),
  sss: showing(GameType.POKER, AllGameID.SSS),
  scrolled: (node: Node) => {
    // `showing` returns a function, hence the second call. It runs before the scrolling, so that
    // the rules of the game are asked for first.
    showing(GameType.ZIPAI, AllGameID.CDPHZ)(node);
    node.need("", CreateRoom).rules.scrollTo({ y: 100 });
  },
};
