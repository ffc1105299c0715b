#pragma once

#include "engine/ui/Widgets.h"
#include "ui/AbstractDialog.h"

namespace game {

class RewardShelf;

// What the arena has paid since the player was last there, and the league that he is in now.
class ArenaPvpLastRankDialog final : public AbstractDialog {
 public:
  void OnInit();

  engine::Ref<engine::ui::Sprite> Emblem;
  engine::Ref<engine::Localizer> LeagueName, Title, Text;
  engine::Ref<RewardShelf> Rewards;
  FIELDS(AbstractDialog, Emblem, LeagueName, Title, Text, Rewards)
};

}  // namespace game
