/*
 * Offers AsyncStorage, wrapped by inParts, as the app's text store.
 */
import AsyncStorage from "@react-native-async-storage/async-storage";
import type { KeyValue } from "./keyValue.types";
import { inParts } from "./longTexts";

export const keyValue: KeyValue = inParts(AsyncStorage);
