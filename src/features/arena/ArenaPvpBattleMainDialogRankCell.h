#pragma once

#include <memory>

#include "engine/ui/Widgets.h"
#include "ui/UILoopTitleGrid.h"

class ArenaRankInfo;

namespace game {

class PlayerIconCell;

// A rank of the arena, drawn as a plank, and who has it. In the list of a league, the player may challenge
// him.
class ArenaPvpBattleMainDialogRankCell final
    : public LoopGridBaseItem<std::shared_ptr<const ::ArenaRankInfo>> {
 public:
  // The entry behind the last rank is empty, so that this one can be scrolled above the water.
  void FillItem(const std::vector<Data>& ranks, int index) override;
  // Without the button for a battle; the word is a term.
  void Show(const ::ArenaRankInfo& info, const char* word);

  engine::Ref<engine::ui::Sprite> Plank;
  engine::Ref<engine::ui::Label> Place;  // on the gauge
  engine::Ref<PlayerIconCell> Player;
  engine::Ref<engine::Localizer> Points, Word;
  engine::Ref<engine::ui::Button> Push;
  FIELDS(Component, Plank, Place, Player, Points, Word, Push)

  void OnBattleBtnClick();
  // Says whom he can push.
  void OnWord();
  METHODS(Component, OnBattleBtnClick, OnWord)

 private:
  Data m_Info;
};

}  // namespace game
