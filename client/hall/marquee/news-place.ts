import { centred } from "#client/framework/x-widget";
import { Component } from "#engine";

/** Where a scene has room for the marquee. */
export class NewsPlace extends Component {
  config = centred();
  width = 620;
}
