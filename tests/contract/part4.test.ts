/*
 * Calls holdTables with 3, as its siblings do with other numbers.
 */
import { holdTables } from "./contract";

holdTables(3);
