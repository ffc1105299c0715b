#pragma once

#include "ui/RankingList.h"
#include "ui/UILoopTitleGrid.h"

namespace game {

class GuildFlagItem;
class PlayerIconCell;

// One line of a RankingList.
class RankingRow final : public LoopGridBaseItem<RankEntry> {
 public:
  void FillItem(const std::vector<RankEntry>& entries, int index) override { SetData(entries[index]); }
  void SetData(const RankEntry& entry);
  // The player himself is told how far he is from a place among the first.
  void SetOwnData(const RankEntry& entry);

  engine::Ref<engine::ui::Sprite> Medal;  // of the first three
  engine::Ref<engine::ui::Label> MedalPlace, Place, Note, Score;
  engine::Ref<PlayerIconCell> Player;
  engine::Ref<GuildFlagItem> Badge, OwnGuild;
  engine::Ref<engine::SceneObject> Prize, OwnPaper;
  engine::Ref<engine::ui::Sprite> PrizeIcon;
  engine::Ref<engine::ui::Label> PrizeCount;
  FIELDS(Component, Medal, MedalPlace, Place, Note, Score, Player, Badge, OwnGuild, Prize, OwnPaper,
         PrizeIcon, PrizeCount)

 private:
  void ShowPlace(const std::string& place, int medal);
};

}  // namespace game
