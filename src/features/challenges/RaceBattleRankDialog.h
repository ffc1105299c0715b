#pragma once

#include "engine/ui/Widgets.h"
#include "ui/AbstractDialog.h"

enum RankType : int;

namespace game {

class RankingList;
class TabStrip;
class UILoopTitleGrid;
struct ChallengeReward;

// Who has got how far in one of the challenges.
class RaceBattleRankDialog final : public AbstractDialog {
 public:
  void OnInit(::RankType type);
  // Of one of the families.
  void OnInit(int campId);
  // Where places are worth something: of points.
  void OnInit(::RankType type, std::vector<ChallengeReward> rewards);

  engine::Ref<RankingList> Ranks;
  engine::Ref<engine::Localizer> Unit;  // of the numbers
  engine::Ref<TabStrip> Tabs;
  engine::Ref<engine::SceneObject> Rewards;
  engine::Ref<UILoopTitleGrid> RewardList;
  FIELDS(AbstractDialog, Ranks, Unit, Tabs, Rewards, RewardList)

  void OnTab(int tab);
  METHODS(AbstractDialog, OnTab)

 private:
  void Show(::RankType type);
};

}  // namespace game
