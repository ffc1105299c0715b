#pragma once

#include "engine/scene/Component.h"
#include "engine/ui/Widgets.h"

namespace game {

// A button that leads to a feature. What the player has yet to win is grey and locked; once it is open, he
// sees the lock go.
class UnLockBtnItemComponent final : public engine::Component {
 public:
  std::string Type;  // the name of its FeatureDoor
  bool IsHiddenWhileLocked = false;
  std::string LockedSprite;  // in place of the grey icon
  engine::Ref<engine::ui::Sprite> Icon;
  engine::Ref<engine::SceneObject> LockObj;
  engine::Ref<engine::Localizer> Condition;  // how to open it
  engine::Ref<engine::SceneObject> RedPoint;
  FIELDS(Component, Type, IsHiddenWhileLocked, LockedSprite, Icon, LockObj, MAYBE(Condition), RedPoint)

  void OnClick();
  METHODS(Component, OnClick)

  // Shows what has opened on a screen, one after the other. Meanwhile nothing can be touched.
  static engine::Routine PlayUnlocks(const engine::SceneObject* screen);

  void OnEnable() override { Show(); }

 private:
  void Show();
  // Open, but the player has not seen it open yet.
  bool IsNew() const;
  engine::Routine OnPlayLockTween();
};

}  // namespace game
