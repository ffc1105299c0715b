#pragma once

#include "engine/text/Localizer.h"
#include "engine/ui/Widgets.h"
#include "ui/AbstractDialog.h"

namespace game {

struct FirstRechargePrototype;

// Somebody says thank you to whoever has paid for something.
class FirstRechargeDialog final : public AbstractDialog {
 public:
  engine::Ref<engine::SceneObject> ModelParent;
  engine::Ref<engine::Localizer> ModelName, ModelDesc;
  engine::Ref<engine::ui::Grid> Goals;
  engine::Ref<engine::SceneObject> GoalTemplate;
  FIELDS(AbstractDialog, ModelParent, ModelName, ModelDesc, Goals, GoalTemplate)

  void Refresh() override;

 private:
  void ShowHost(const FirstRechargePrototype& stage);

  int m_ShownStage = 0;
};

}  // namespace game
