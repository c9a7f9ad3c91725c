/*
 * Speaks card counts from 1 to 84 in a man's voice.
 */
import { groupVoices } from "../../voices";

export default groupVoices("man");
