import { centred } from "#client/framework/x-widget";
import { Component } from "#engine";

/** Where a scene has room for the marquee. */
export class NewsPlace extends Component {
  config = centred();
  width = 620;
  /** How far to the right of the screen's middle others need the room: on narrow screens the marquee is shorter for it. */
  taken = Number.NEGATIVE_INFINITY;
}
