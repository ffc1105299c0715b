#pragma once

#include <string>
#include <vector>

#include "engine/text/Localizer.h"
#include "engine/ui/TouchRouter.h"
#include "model/RewardData.h"

namespace game {

class TooltipWidget;

// A screen whose icons explain themselves. It stands above them.
class IHaveToolTip {
 public:
  // The term of a text; "" when there is nothing to say.
  virtual std::string GetToolTipContent(engine::SceneObject* iconObject) = 0;

 protected:
  ~IHaveToolTip() = default;
};

// Explains its object while the player holds a finger on it, or after a tap where nothing else is to be done.
// The object needs a collider. It shows the rewards or the text that it was given.
class ToolTipHandler final : public engine::Component {
 public:
  std::string ToolTipKeyTitle, ToolTipKeyText;  // terms, or texts that are final already
  // Otherwise the nearest IHaveToolTip above knows the text.
  bool IsConstantText = true;
  // The object stands in the world that the battle's camera shows.
  bool UseWorldCoordinate = false;
  engine::Vector2 PositionOffset{0};
  float PopUpDelay = 0.3f;
  bool IsForTaps = false;  // a tap shows it, too, until the next touch
  FIELDS(Component, ToolTipKeyTitle, ToolTipKeyText, IsConstantText, UseWorldCoordinate, PositionOffset,
         PopUpDelay, IsForTaps)

  // A term for it, of the items that say so; "" for others.
  static std::string WhereItemIsFrom(int itemId);

  void SetParam(const std::string& name, const std::string& value);
  void OnSetRewardDatas(std::vector<RewardData> rewards) { m_Rewards = std::move(rewards); }
  void DestroyToolTip();

  void OnPress(bool isPressed);
  void OnClick();
  METHODS(Component, OnPress, OnClick)

  void OnUpdate() override;
  void OnDisable() override { DestroyToolTip(); }

 private:
  engine::Routine ShowLater(engine::Pin<engine::ui::TouchRecord> touch);
  void ShowFor(const engine::Pin<engine::ui::TouchRecord>& touch);
  TooltipWidget* Show(engine::Vector3 position);
  engine::Vector3 PositionOnScreen() const;

  std::vector<RewardData> m_Rewards;
  std::vector<engine::TextParameter> m_Parameters;
  engine::RoutineHandle m_Waiting;
  engine::Ref<TooltipWidget> m_ToolTip;
  engine::Pin<engine::ui::TouchRecord> m_Touch;
  engine::Vector2 m_TouchedAt{0};  // when the tooltip appeared
};

}  // namespace game
