/*
 * Draws a dialog in which a player gives one to five stars and may add some words. `PingFen` hands
 * the opinion to `draw`, and `Content` only turns it into a picture. Taps and typing go out
 * through handlers given by name.
 */
import star from "icon:fluent-emoji-flat/star";
import { Image, Text } from "#bundles/kit/basics";
import { ActionButton } from "#bundles/kit/buttons";
import { Curtain } from "#bundles/kit/dialogs";
import { iconPicture } from "#bundles/kit/icons";
import { DialogFrame, FieldBox } from "#bundles/kit/paper";
import { ink } from "#bundles/kit/theme";
import { type Opinion, PingFen } from "#client/hall/activity/ping-fen";
import { Question } from "#client/online/question";
import { Button, EditBox, type Node } from "#engine";

/**
 * From the middle of one star to the next. A star is 96 wide, so 8 stay free between them, and the
 * five stand from -208 to 208.
 */
const STEP = 104;
/** What each number of stars says; none asks for them. */
const WORDS = ["点亮星星，给我们打个分", "很失望", "不太好", "还可以", "挺好的", "好极了！"];

/**
 * `given` must lie between 0 and 5, as it picks the words, and 0 means that no star is chosen yet.
 * Stars above it are grey and faint: with 3, the fourth and fifth. At 0 the spread adds nothing,
 * so the heading keeps its usual colour.
 */
const Content = ({ star: given, content }: Opinion) => (
  <DialogFrame name="content" title="玩家评价" width={800} height={580} y={-13} onClose="onBtnClose">
    <node name="stars" y={174}>
      {[1, 2, 3, 4, 5].map((place) => (
        <node name={`star${place}`} width={96} height={96} x={(place - 3) * STEP}>
          <Button onClick="onClickStar" data={String(place)} />
          <Image
            name="GoldStar"
            picture={iconPicture(star, 80)}
            grey={place > given}
            opacity={place > given ? 90 : 255}
          />
        </node>
      ))}
    </node>
    <Text look="heading" string={WORDS[given]!} y={98} {...(given && { color: ink.chosen })} />
    <FieldBox name="words" width={680} height={190} y={-32}>
      <EditBox
        string={content}
        placeholder="还想说点什么？（可以不写）"
        maxLength={200}
        multiline
        fontSize={24}
        color={ink.paper}
        onChange="onWrite"
      />
    </FieldBox>
    <ActionButton name="send" text="提交" width={270} height={80} y={-202} onClick="onTiJiao" />
  </DialogFrame>
);

export default (
  <node name="PingFen">
    <Question />
    <PingFen draw={(opinion) => <Content {...opinion} />} />
    <Curtain />
  </node>
);

/**
 * Goes through the handler of the stars, with the place as a string, just as the button's `data`
 * gives it.
 */
export const samples = { good: (node: Node) => node.need("", PingFen).onClickStar(null, "4") };
