#pragma once

#include "engine/scene/Component.h"
#include "engine/ui/Widgets.h"
#include "model/Refusal.h"

namespace game {

class CostCell;
class StarComponent;
struct RelicData;

// A relic: pieces mend it, and each time it gets another star; dust polishes it.
class RelicItem final : public engine::Component {
 public:
  enum class Work { Mending, Polishing };
  void SetData(const std::shared_ptr<RelicData>& relic, Work work);

  engine::Ref<engine::ui::Sprite> Frame, Icon;
  engine::Ref<engine::Localizer> RelicName, Count, Level;
  engine::Ref<StarComponent> Stars;
  engine::Ref<engine::ui::Sprite> Glow;  // of the highest stars
  engine::Ref<engine::SceneObject> Mending, MendButton, Polishing, LastLevel;
  engine::Ref<engine::ui::Button> PolishButton;
  engine::Ref<engine::ui::ProgressBar> Bar;
  engine::Ref<engine::ui::Grid> Gains;  // of one level
  engine::Ref<engine::SceneObject> GainTemplate;
  engine::Ref<CostCell> Price;
  FIELDS(Component, Frame, Icon, RelicName, Count, Level, Stars, Glow, Mending, MendButton, Polishing,
         PolishButton, LastLevel, Bar, Gains, GainTemplate, Price)

  void OnMend();
  void OnPolish();
  // Its picture does the present work, too.
  void OnPress();
  METHODS(Component, OnMend, OnPolish, OnPress)

 private:
  void ShowPieces();
  void ShowNextLevel();
  Refusal WhyNotMend() const;
  Refusal WhyNotPolish() const;

  std::shared_ptr<RelicData> m_Relic;
};

}  // namespace game
