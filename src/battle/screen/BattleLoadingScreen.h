#pragma once

#include "engine/scene/Component.h"
#include "engine/ui/Widgets.h"

namespace game {

// Covers the way into a battle: the squad crosses the river while that is loaded. It stands on the template
// of the effect behind which the screens change.
class BattleLoadingScreen final : public engine::Component {
 public:
  engine::Ref<engine::ui::Sprite> Backdrop;
  engine::Ref<engine::Localizer> StageName;
  engine::Ref<engine::SceneObject> Lanterns;  // burn one after another; the last one when all is there
  engine::Ref<engine::SceneObject> Crew;      // a place for the hero, and one for each soldier
  engine::Ref<engine::SceneObject> Hint, HintParentNode;
  engine::Ref<engine::ui::Label> HintLabel;
  FIELDS(Component, Backdrop, StageName, Lanterns, Crew, Hint, HintParentNode, HintLabel)

  // The picture of a stage, or of the one whose weather it is: that of heron-marsh for heron-marsh-rain.
  static void ShowScenery(engine::ui::Sprite& picture, std::string stage);

  void OnStart() override;
  void OnUpdate() override;

 private:
  void ShowStage();
  void ShowCrew();
  void LoadHintInfo();
  void Light(int lantern);

  float m_Seconds = 0;
  int m_Lit = 0;
};

}  // namespace game
