// Who may see something, as the server counts them: each includes the ones before.
export const ONLY_ME = 0;
export const FOLLOWERS = 1;
/** Whoever is signed in. */
export const MEMBERS = 2;
/** Also strangers, by its address. */
export const EVERYBODY = 3;
