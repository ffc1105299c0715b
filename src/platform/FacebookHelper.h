#pragma once

#include "engine/core/Callback.h"

namespace game {

// The social network, in the builds of the stores that allow it. Elsewhere its methods do nothing, and tell
// so.
class FacebookHelper {
 public:
  // At the start of the program.
  static void InitFB();
  static bool FacebookOpen();
  // Whether the game may offer anything of it.
  static bool IsFacebookShow();

  static void AppEvent(const std::string& name);

  // Hears a token that proves who the player is there; an empty one when he is not signed in.
  static void Login(engine::Callback<void(const std::string& token)> done);
  // Where to get the game, with a picture. Signs the player in first.
  static void ShareLink(const std::string& photoAddress, const std::string& title, const std::string& text,
                        engine::Callback<void(bool isShared)> done);
  // Hears whom the player has invited; nobody is an empty text.
  static void Invite(const std::string& message, engine::Callback<void(const std::string& friends)> done);
};

}  // namespace game
