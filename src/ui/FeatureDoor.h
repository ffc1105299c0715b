#pragma once

#include <string>
#include <vector>

#include "engine/core/Event.h"

namespace game {

// What a door may tell of its feature. It is asked again whenever something of the player's changes, and once
// a second.
struct DoorOptions {
  // Whether the player can go there now. Buttons of what comes and goes are hidden meanwhile, others locked.
  bool (*IsOnOffer)() = nullptr;
  // Then a tap says this.
  const char* NotNow = "UI_ERROR_FEATURE_UNAVAILABLE";
  // Whether its button has a red point. Templates can name others: see RedPointNode.
  bool (*HasNews)() = nullptr;
};

// Where a button of the main screen or a place on the map of the world leads. The feature says it itself, in
// any of its .cpp files:
//   const FeatureDoor shop("SHOP", [] { DialogManager::PopDialog<NewShopDialog>()->SetData(1); });
//   const FeatureDoor pass("LEVELPASS", &OpenPass, {.IsOnOffer = &IsAnythingLeft, .HasNews = &CanClaim});
// The name is that of its row in the unlock table, if the player has to win it first.
class FeatureDoor {
 public:
  using Way = void (*)();
  FeatureDoor(const char* feature, Way way, DoorOptions options = {});
  FeatureDoor(const FeatureDoor&) = delete;

  static std::vector<std::string> All();
  static bool IsThere(const std::string& feature);
  // It is there, the player has won it, and it is on offer.
  static bool IsOpen(const std::string& feature);
  // The term that tells what opens it.
  static std::string ConditionOf(const std::string& feature);
  static bool HasNews(const std::string& feature);
  // Where the player can't go yet, he is told why.
  static void Enter(const std::string& feature);
  // Whenever he goes to one, from wherever.
  static engine::Event<const std::string&>& Entered();
};

}  // namespace game
