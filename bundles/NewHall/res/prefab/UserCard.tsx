/*
 * Shows the player's gems on a chip and hands its amount label and plus button to the client's
 * component.
 */
import { icons } from "#bundles/kit/icons";
import { MoneyChip } from "#bundles/kit/night";
import { UserCard } from "#client/hall/players/user-gold";
import { Label, ref } from "#engine";

export default (
  <MoneyChip name="UserCard" icon={icons.gem} width={210} onPlus="openShop">
    <UserCard amount={ref("amount", Label)} plus={ref("plus")} />
  </MoneyChip>
);
