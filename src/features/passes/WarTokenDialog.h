#pragma once

#include "engine/ui/Widgets.h"
#include "ui/AbstractDialog.h"

namespace game {

class Countdown;

// The pass of the season: Oda's ferry goes from landing to landing, and each has something for the player.
class WarTokenDialog final : public AbstractDialog {
 public:
  // Begins where the ferry is. From now on this season is nothing new.
  void OnInit();

  engine::Ref<engine::ui::Label> Level, Exp;
  engine::Ref<engine::ui::ProgressBar> ExpBar;
  engine::Ref<Countdown> TimeLeft;
  engine::Ref<engine::ui::Grid> NormalShow, HighShow;  // the best of both rows
  engine::Ref<engine::Localizer> HighTips;
  engine::Ref<engine::SceneObject> Buy;
  engine::Ref<engine::ui::Label> Price;
  engine::Ref<engine::ui::ScrollView> View;
  engine::Ref<engine::ui::Grid> Landings;
  engine::Ref<engine::SceneObject> LandingTemplate, Ferry;
  FIELDS(AbstractDialog, Level, Exp, ExpBar, TimeLeft, NormalShow, HighShow, HighTips, Buy, Price, View,
         Landings, LandingTemplate, Ferry)

  void OnBuyHighRewardBtnClick();
  METHODS(AbstractDialog, OnBuyHighRewardBtnClick)

  void Refresh() override;

 private:
  void ShowFerry();
};

}  // namespace game
