#pragma once

#include <memory>

#include "engine/ui/Widgets.h"
#include "ui/UILoopTitleGrid.h"

class ArenaRankInfo;

namespace game {

class PlayerIconCell;

// A plank on the flood gauge, and who stands on it. From a list, the player may push him off.
class ArenaPvpBattleMainDialogRankCell final
    : public LoopGridBaseItem<std::shared_ptr<const ::ArenaRankInfo>> {
 public:
  // Behind the last one is only water.
  void FillItem(const std::vector<Data>& ranks, int index) override;
  // Without a way to fight him; the word is a term.
  void Show(const ::ArenaRankInfo& info, const char* word);

  engine::Ref<engine::ui::Sprite> Plank;
  engine::Ref<engine::ui::Label> Place;  // on the gauge
  engine::Ref<PlayerIconCell> Player;
  engine::Ref<engine::Localizer> Points, Word;
  engine::Ref<engine::SceneObject> Push;
  FIELDS(Component, Plank, Place, Player, Points, Word, Push)

  void OnBattleBtnClick();
  // Says whom he can push.
  void OnWord();
  METHODS(Component, OnBattleBtnClick, OnWord)

 private:
  Data m_Info;
};

}  // namespace game
