/*
 * Shows the player's gold on a chip; the amount written here stands until the client's component
 * sets another.
 */
import { icons } from "#bundles/kit/icons";
import { MoneyChip } from "#bundles/kit/night";
import { UserGold } from "#client/hall/players/user-gold";
import { Label, ref } from "#engine";

export default (
  <MoneyChip name="UserGold" icon={icons.coin} amount="00.00万" onPlus="openShop">
    <UserGold amount={ref("amount", Label)} plus={ref("plus")} />
  </MoneyChip>
);
