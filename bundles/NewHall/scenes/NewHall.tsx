import { River } from "#bundles/kit/scenery";
import { Hall } from "#client/hall/hall";

export default (
  <scene name="NewHall" width={1334} height={750}>
    <Hall />
    <River />
  </scene>
);
