import { Image, Veil } from "../basics";
import { ChatPanel } from "../chat";
import { emoji } from "../emoji";
import { AtSide, Cards, CHAT_BUTTON, SampleTable } from "./sample";

/** The faces to choose from, and one that is shown. */
export default (
  <scene name="EmojiScreen" width={1280} height={720}>
    <SampleTable>
      <Cards small codes={[0x07, 0x26, 0x15, 0x34, 0x23]} step={62} x={-264} y={150} />
    </SampleTable>
    <Veil opacity={70} />
    <Image picture={emoji["06"]!} x={556} y={164}>
      <AtSide side={1} />
    </Image>
    <ChatPanel page="faces" phrases={{}} target={CHAT_BUTTON} />
  </scene>
);
