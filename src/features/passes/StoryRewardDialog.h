#pragma once

#include "engine/ui/Widgets.h"
#include "ui/AbstractDialog.h"

namespace game {

class Countdown;
class RewardTrack;

// The pass for the stages of the story: a trunk that gets a label in each country.
class StoryRewardDialog final : public AbstractDialog {
 public:
  // Begins at the last reward that can be taken.
  void Init();

  engine::Ref<engine::Localizer> Title, FirstClass;
  engine::Ref<engine::SceneObject> Labels;  // one child for each chapter
  engine::Ref<RewardTrack> Track;
  engine::Ref<engine::ui::Button> Buy;
  engine::Ref<engine::ui::Label> BuyText;
  engine::Ref<engine::SceneObject> Sale;
  engine::Ref<Countdown> TimeLeft;
  FIELDS(AbstractDialog, Title, FirstClass, Labels, Track, Buy, BuyText, Sale, TimeLeft)

  void OnBuy();
  METHODS(AbstractDialog, OnBuy)

  void Refresh() override;

 private:
  int m_Stage = 0;  // of the pass, on show
};

}  // namespace game
