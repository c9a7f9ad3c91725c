/*
 * Draws the dialog with the ways to get free gold, one card for each gift that FreeGold hands
 * over. Content works out the grid and the size of the frame from the number of gifts, and Way
 * draws a card as open or done. The button of an open card carries the name of the dialog it leads
 * to.
 */
import { giftLooks } from "#bundles/hall/gift-looks";
import { Image, Text } from "#bundles/kit/basics";
import { ActionButton } from "#bundles/kit/buttons";
import { Curtain } from "#bundles/kit/dialogs";
import { GoodsCard, Stage } from "#bundles/kit/goods";
import { Stamp } from "#bundles/kit/marks";
import { DialogFrame } from "#bundles/kit/paper";
import { ink } from "#bundles/kit/theme";
import { type DailyGift, GIFTS } from "#client/hall/welfare/daily-gifts";
import { FreeGold } from "#client/hall/welfare/fuli";
import { SMessageControllerDelegate } from "#client/messages/s-message-controller-delegate";
import { Question } from "#client/online/question";
import { Layout, type Node } from "#engine";
import { NetId } from "#protocol/const";

const [WIDTH, HEIGHT, GAP] = [312, 270, 16];
const COLUMNS = 3;

/**
 * An open gift shows its award if one is known and its text otherwise; a finished one goes back to
 * the text and swaps the button for a stamp. Each key needs an entry in giftLooks.
 */
const Way = ({ key, dialog, title, text, isOpen, award }: DailyGift) => (
  <GoodsCard name={key} look={isOpen ? "plain" : "past"} width={WIDTH} height={HEIGHT}>
    <Stage mood={isOpen ? giftLooks[key].mood : "past"} width={WIDTH - 20} height={112} y={69} />
    <Image picture={giftLooks[key].icon} width={78} height={78} y={69} opacity={isOpen ? 255 : 110} />
    <Text look="heading" string={title} y={-12} />
    {isOpen && award ? (
      <Text string={`可领${award}`} color={ink.chosen} y={-46} />
    ) : (
      <Text look="note" string={text} y={-46} />
    )}
    {isOpen ? (
      <ActionButton name="go" text="去完成" width={196} height={58} y={-94} onClick="onBtnGo" data={dialog} />
    ) : (
      <Stamp text="已完成" fontSize={30} y={-94} />
    )}
  </GoodsCard>
);

const Content = ({ gifts }: { gifts: readonly DailyGift[] }) => {
  const columns = Math.min(COLUMNS, gifts.length);
  const lines = Math.ceil(gifts.length / COLUMNS);
  // The frame never gets narrower than 520 + 110, even for one card of 312. Four gifts take three
  // columns and two lines: 3 * 328 - 16 = 968 wide and 2 * 286 + 96 = 668 high with the frame.
  const width = Math.max(columns * (WIDTH + GAP) - GAP, 520);
  return (
    <DialogFrame
      name="content"
      title="免费金币"
      width={width + 110}
      height={lines * (HEIGHT + GAP) + 96}
      onClose="onBtnClose"
    >
      <node name="gifts" width={columns * (WIDTH + GAP) - GAP} y={-10}>
        <Layout type="grid" columns={columns} spacing={GAP} lineSpacing={GAP} fit="content" />
        {gifts.map(Way)}
      </node>
    </DialogFrame>
  );
};

export default (
  <node name="freeGold">
    <Question />
    <FreeGold draw={(gifts) => <Content gifts={gifts} />} />
    <Curtain />
  </node>
);

const some = () =>
  SMessageControllerDelegate.getInstance().emit(NetId.S2C_GET_POPUP_STATUS, {
    icons: [{ key: "relief", award_num: 3000 }],
  });
export const samples = {
  some,
  /** As in a mini-game, which has them all. */
  all: (node: Node) => {
    // The message goes first, then show brings the whole list. The second gift is closed, and from
    // the fifth on there is no award, so each look of a card appears.
    some();
    node
      .need("", FreeGold)
      .show(GIFTS.map((gift, i) => ({ ...gift, isOpen: i !== 1, gold: 0, award: i < 4 ? "3000金币" : "" })));
  },
};
