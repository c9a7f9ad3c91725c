/*
 * Turns two lists of words into a column of tabs and rows of choices inside one dialog frame. Each
 * row of radios has a toggle group of its own, so a choice in one row leaves the others alone. The
 * row of checks has no group, as several may be checked at once.
 */
import { ToggleGroup } from "#engine";
import { Text, Veil } from "../basics";
import { ActionButton } from "../buttons";
import { Check, ChoiceRow, Radio, Tab, TabColumn } from "../choices";
import { DialogFrame } from "../paper";
import { River } from "../scenery";

const GAMES = ["跑得快", "跑胡子", "三打哈", "长沙麻将", "红中麻将", "打筒子", "十三张"];
/**
 * The label comes first, then the options, the first of which is checked. Rows start at 238 and go
 * down by 76; the checks lie at a fixed fifth place, -66, where a fifth rule would cover them.
 */
const RULES = [
  ["局数：", "8局", "16局", "24局"],
  ["人数：", "3人", "2人"],
  ["牌数：", "16张", "15张", "48张"],
  ["托管：", "不托管", "60秒", "120秒"],
] as const;

/** How a dialog full of choices is put together. */
export default (
  <scene name="DialogScreen" width={1334} height={750}>
    <River />
    <Veil />
    <DialogFrame title="创建房间" tabs y={-11} onClose={() => {}}>
      <TabColumn x={-453} y={-8} height={580}>
        {GAMES.map((text, i) => (
          <Tab text={text} checked={i === 0} />
        ))}
      </TabColumn>
      {RULES.map(([label, ...options], row) => (
        <ChoiceRow label={label} x={-240} y={238 - 76 * row}>
          <ToggleGroup />
          {options.map((text, i) => (
            <Radio text={text} x={i * 196 + 2} checked={i === 0} />
          ))}
        </ChoiceRow>
      ))}
      <ChoiceRow label="玩法：" x={-240} y={238 - 76 * 4}>
        {["黑桃三先出", "炸弹不可拆", "显示余牌"].map((text, i) => (
          <Check text={text} x={i * 196 + 2} checked={i < 2} />
        ))}
      </ChoiceRow>
      <Text look="note" string="房主扣 8 钻石，开局后不退还" x={63} y={-170} />
      <ActionButton mood="jade" text="重置" x={-107} y={-242} width={190} />
      <ActionButton text="创建房间" x={213} y={-242} width={260} height={72} />
    </DialogFrame>
  </scene>
);
