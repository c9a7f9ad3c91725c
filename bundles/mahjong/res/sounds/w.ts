/*
 * Exports what `mahjongVoices` returns for "woman", made once on loading.
 */
import { mahjongVoices } from "../../voices";

export default mahjongVoices("woman");
