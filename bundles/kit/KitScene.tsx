import { ActionButton, CallButton, IconButton, TextButton } from "./buttons";
import { icons } from "./icons";
import { MoneyChip, NightBar, NightBox } from "./night";
import { DialogFrame, FieldBox, ListRow, Shade } from "./paper";

export default (
  <scene name="KitScene" width={1334} height={750}>
    <DialogFrame title="创建房间" onClose={() => {}} y={-11}>
      <Shade x={-453} width={172} height={580} />
      <ActionButton x={-100} y={-240} width={190} mood="jade" text="重置" />
      <ActionButton x={200} y={-240} width={260} height={72} text="创建房间" />
      <ActionButton x={430} y={-240} width={150} height={62} mood="red" text="出牌" />
      <CallButton x={0} text="碰" />
      <CallButton x={120} text="吃" mood="amber" />
      <CallButton x={240} text="过" mood="jade" />
      <IconButton x={0} y={120} icon={icons.gear} />
      <IconButton x={80} y={120} width={60} icon={icons.headphone} caption="客服" />
      <TextButton x={200} y={120} text="复制" />
      <TextButton x={330} y={120} text="详情" mood="night" />
      <MoneyChip x={0} y={220} icon={icons.coin} amount="28.6万" onPlus={() => {}} />
      <MoneyChip x={250} y={220} icon={icons.gem} amount="1,280" onPlus={() => {}} width={210} />
      <NightBox x={-300} y={200} width={104} height={72} />
      <NightBar x={-300} y={120} width={200} />
      <ListRow x={-200} y={-100} width={300} />
      <FieldBox x={-200} y={-180} width={300} />
    </DialogFrame>
  </scene>
);
