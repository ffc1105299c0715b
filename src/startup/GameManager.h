#pragma once

#include <string>

#include "foundation/Singleton.h"

namespace game {

class I18NManager;
enum class LocKey : int;
struct InsufficientUnitsEvent;

// The root of the managers: it brings up the event bus, the clocks, the sound, and all others. Features reach
// the older texts through it.
class GameManager final : public Singleton<GameManager> {
 public:
  // Never none, also while the game reloads.
  static game::I18NManager* I18NManager();
  // "[key]" when there is no such text.
  static std::string GetText(const std::string& key);
  static std::string GetText(LocKey key);

  // Frees what nothing uses any more, once what ends in this frame is gone.
  static void RequestMemoryClear();
  // Ends all managers and screens, and begins with the first scene, as at the start.
  static void ReloadGame();
  // The player would like to begin anew at the next start. No server does that yet.
  static void ResetPlayerOnStart();
  static bool ShouldResetPlayerOnStart();

  void OnCreate() override;
  // Only what the player looks at counts as played.
  void OnFocus(bool hasFocus) override;
  // Says why a card can't be unlocked or evolved.
  void OnUnitsRequired(const InsufficientUnitsEvent&);
};

}  // namespace game
