#pragma once

#include "battle/sim/BattleId.h"
#include "engine/ui/Widgets.h"
#include "ui/Refreshed.h"

namespace game {

// A stage in the world of its chapter: locked, to be won, or won with its stars.
class BlockLevelButton final : public Refreshed {
 public:
  int Chapter = 1, Area = 1, Stage = 1;
  engine::Ref<engine::SceneObject> Locked, Now, Done;
  engine::Ref<engine::ui::Label> NowNumber, DoneNumber;
  engine::Ref<engine::SceneObject> Stars;
  engine::Ref<engine::SceneObject> HeadTemplate;  // the player, if this is his next stage, or others
  FIELDS(Refreshed, Chapter, Area, Stage, Locked, Now, Done, NowNumber, DoneNumber, Stars, HeadTemplate)

  BattleId Battle() const { return {BattleType::Story, Chapter, Area, Stage}; }
  // The player may fight here.
  bool IsReached() const;

  void OnClick();
  METHODS(Refreshed, OnClick)

  void Refresh() override;

  // Lights the stars of a row that the player has: 1 for each, none where he has yet to come.
  static void ShowStars(const engine::SceneObject& row, const std::vector<int>& stars);

 private:
  void UpdatePlayerFigurine();

  engine::Ref<engine::SceneObject> m_Head;
};

}  // namespace game
