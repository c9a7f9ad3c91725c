import { Image, Text } from "../basics";
import { CallButton } from "../buttons";
import { mahjongTiles } from "../cards/mahjong";
import { MahjongTile } from "../cards/shown";
import { MahjongDesk } from "../felt";
import { NightBox } from "../night";

/** How a mahjong table is put together. */
export default (
  <scene name="MahjongScreen" width={1280} height={720}>
    <MahjongDesk />
    {Array.from({ length: 13 }, (_, i) => (
      <>
        <Image picture={mahjongTiles.Erect_2_0!} x={-226 + i * 29} y={241} />
        <Image picture={mahjongTiles.Erect_3_0!} x={-407 - i * 7.4} y={195 - i * 24} />
        <Image picture={mahjongTiles.Erect_1_0!} x={407 + i * 7.4} y={195 - i * 24} />
      </>
    ))}
    {[34, 65, 17, 24, 4, 1].map((code, i) => (
      <MahjongTile code={code} pose="lying" x={-104 + i * 41} y={-36} scale={0.53} />
    ))}
    {[34, 65, 17, 24, 4, 1].map((code, i) => (
      <MahjongTile code={code} pose="lying" turn={180} x={104 - i * 41} y={146} scale={0.53} />
    ))}
    {[8, 65, 24, 33].map((code, i) => (
      <>
        <MahjongTile code={code} pose="lying" turn={-90} x={-194 - i * 4} y={107 - i * 33} scale={0.46} />
        <MahjongTile code={code + 1} pose="lying" turn={90} x={194 + i * 4} y={107 - i * 33} scale={0.46} />
      </>
    ))}
    <NightBox width={124} height={92} y={58}>
      <Text look="number" string="12" fontSize={44} color={0xffd978} y={14} />
      <Text look="lightQuiet" string="余 56" y={-26} />
    </NightBox>
    {[2, 3, 4, 7, 8, 18, 19, 20, 22, 22, 37, 38, 39].map((code, i) => (
      <MahjongTile code={code} pose="held" x={-490 + i * 77} y={-285} />
    ))}
    <MahjongTile code={9} pose="held" x={533} y={-285} />
    <CallButton text="碰" width={96} x={130} y={-138} />
    <CallButton text="杠" width={96} mood="amber" x={242} y={-138} />
    <CallButton text="胡" width={96} x={354} y={-138} />
    <CallButton text="过" width={96} mood="jade" x={466} y={-138} />
  </scene>
);
