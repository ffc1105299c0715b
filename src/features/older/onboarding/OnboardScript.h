#pragma once

#include "engine/core/Callback.h"
#include "ui/AbstractOBTaskScript.h"
#include "ui/TextBubble.h"

namespace game {

class GlassPaneManager;
class OnboardStep;

// Until the player has tapped what was lifted for him, or none of it is there any more.
class WaitForTap final : public engine::Wait {
 public:
  std::vector<engine::Ref<engine::SceneObject>> Lifted;
  bool IsTapped = false;

  bool KeepWaiting() override;
};

// A script that teaches: it keeps the player from everything but what it speaks about. When it ends, however
// that comes, the pane frees his touches and the game's time.
class OnboardScript : public AbstractOBTaskScript {
 public:
  // That it serves now; none when a developer has started it.
  OnboardStep* Step = nullptr;
  // When there is nothing left to do as its step begins, there is nothing to teach either.
  virtual bool IsSkippable() const { return true; }

 protected:
  static GlassPaneManager& Pane();
  // The player has done what the step asks for.
  static void Report(const std::string& id);
  // The moment has passed: the step waits for the next one.
  void HandBack();
  bool ShouldBreak() const;

  // A hand above it, or below what is near the upper edge.
  static void PointAt(engine::SceneObject* widget);
  // Lets him tap it, or one of several, and points at the first. What can't be tapped is left out.
  static engine::Pin<WaitForTap> Lift(engine::SceneObject* widget);
  static engine::Pin<WaitForTap> Lift(const std::vector<engine::SceneObject*>& widgets);
  // Lets him tap something in the battle.
  static engine::Pin<WaitForTap> LiftFromBattle(engine::SceneObject* object);
  // A drawing that goes with the script; with a target it stays on that.
  static engine::SceneObject* Show(const char* original, engine::SceneObject* target = nullptr);
};

}  // namespace game
