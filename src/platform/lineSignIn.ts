import line, { Scope } from "@xmartlabs/react-native-line";
import type { LineSignIn } from "./lineSignIn.types";

export const lineSignIn: LineSignIn = {
  async signIn(channelId) {
    await line.setup({ channelId });
    const { accessToken } = await line.login({ scopes: [Scope.Profile, Scope.OpenId] });
    return { accessToken: accessToken?.accessToken, idToken: accessToken?.idToken };
  },
  signOut: () => line.logout(),
};
