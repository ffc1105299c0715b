#pragma once

#include "engine/text/Localizer.h"
#include "engine/ui/Widgets.h"
#include "features/guild/GuildWindow.h"

namespace game {

// Mother Kettleback receives. What the player has done to her this week brings him presents.
class GuildBossDialog final : public GuildWindow {
 public:
  engine::Ref<engine::ui::Grid> BossRewards;
  engine::Ref<engine::ui::Label> BasicMana, TechMana, SpiceMana;
  engine::Ref<engine::ui::Label> Score, BattlesLeft;
  engine::Ref<engine::ui::ProgressBar> Bar;  // each present is a step of it
  engine::Ref<engine::ui::Grid> Presents;
  engine::Ref<engine::SceneObject> PresentTemplate;
  FIELDS(GuildWindow, BossRewards, BasicMana, TechMana, SpiceMana, Score, BattlesLeft, Bar, Presents,
         PresentTemplate)

  void OnRecipes();
  void OnSpices();
  void OnRanks();
  void OnBattle();
  METHODS(GuildWindow, OnRecipes, OnSpices, OnRanks, OnBattle)

  void ShowGuild(const ::GuildHallInfo& guild) override;
};

}  // namespace game
