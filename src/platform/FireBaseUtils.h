#pragma once

#include "engine/device/services/SignIn.h"

namespace game {

// Who plays, as a sign-in service knows him. It proves that to the publisher, and so finds the player's
// account on every device.
class FireBaseUtils {
 public:
  using Provider = engine::SignIn::Provider;

  // Hears a token for the publisher; an empty one when the player is not signed in. Who is signed in already
  // stays, unless he is to be asked anew.
  enum class Earlier { Stays, IsAskedAnew };
  static void LoginFirebase(Provider provider, Earlier earlier,
                            engine::Callback<void(const std::string& token)> done);

  // A further way to sign in for who is signed in. Hears his name.
  enum class Linked { Done = 0, NobodySignedIn = 1, Failed = 3 };
  static void LinkAccount(Provider provider, engine::Callback<void(Linked, const std::string& name)> done);

  // As his accounts are shown.
  static std::string NameOf(const engine::SignIn::User& user);
};

}  // namespace game
