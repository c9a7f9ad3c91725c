/*
 * Calls holdTables with 4, so this number can run alone.
 */
import { holdTables } from "./contract";

holdTables(4);
