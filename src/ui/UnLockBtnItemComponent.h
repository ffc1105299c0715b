#pragma once

#include "engine/ui/Widgets.h"
#include "ui/Refreshed.h"

namespace game {

class RedPointNode;

// A button that leads to a feature. What isn't open yet is grey and locked, or hidden; once the player has
// won it, he sees the lock go, and is told.
class UnLockBtnItemComponent final : public Refreshed {
 public:
  std::string Type;  // the name of its FeatureDoor
  bool IsHiddenWhileLocked = false;
  std::string LockedSprite;  // in place of the grey icon
  engine::Ref<engine::ui::Sprite> Icon;
  engine::Ref<engine::ui::Label> Text;  // its name
  engine::Ref<engine::SceneObject> LockObj;
  engine::Ref<engine::Localizer> Condition;  // how to open it
  engine::Ref<RedPointNode> RedPoint;
  FIELDS(Refreshed, Type, IsHiddenWhileLocked, LockedSprite, Icon, Text, LockObj, MAYBE(Condition), RedPoint)

  void OnClick();
  METHODS(Refreshed, OnClick)

  // Open, but the player has not seen it open yet.
  bool IsNew() const;
  // Shows what has opened on a screen, one after the other. Meanwhile nothing can be touched.
  static engine::Routine PlayUnlocks(const engine::SceneObject* screen);

  void OnCreate() override;
  void Refresh() override;
  bool IsTimed() const override { return true; }

 private:
  void ShowCondition();
  engine::Routine OnPlayLockTween();
};

}  // namespace game
