export interface LineTokens {
  accessToken?: string;
  idToken?: string;
}

/** The sign-in of the LINE service, whose app shows its own screens for it. */
export interface LineSignIn {
  /** Rejects when it fails; when the person changed their mind, the message contains "cancel". */
  signIn(channelId: string): Promise<LineTokens>;
  /** Forgets who signed in, so that the next one is asked. May reject. */
  signOut(channelId: string): Promise<void>;
}
