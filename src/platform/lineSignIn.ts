import line, { Scope } from "@xmartlabs/react-native-line";
import type { LineSignIn } from "./lineSignIn.types";

export const lineSignIn: LineSignIn = {
  async signIn(channelId) {
    await line.setup({ channelId });
    const { accessToken } = await line.login({ scopes: [Scope.Profile, Scope.OpenId] });
    return { accessToken: accessToken?.accessToken, idToken: accessToken?.idToken };
  },
  async signOut(channelId) {
    // The library has to be told again in each run of the program, and refuses otherwise.
    await line.setup({ channelId });
    await line.logout();
  },
};
