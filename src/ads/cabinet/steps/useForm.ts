/*
 * Reads the form out of the wizard for the step components, and cleans up typed numbers.
 */
import { useSource } from "../../../core/screens/useSource";
import type { CampaignForm } from "../form";
import type { Wizard } from "../wizard";

export interface StepProps {
  wizard: Wizard;
}

export const useForm = (wizard: Wizard): CampaignForm => useSource(wizard, ({ form }) => form);

/**
 * Strips first and cuts after, so "1a23" with most 2 gives "12".
 */
export const onlyDigits = (text: string, most = 9): string => text.replace(/\D/g, "").slice(0, most);
