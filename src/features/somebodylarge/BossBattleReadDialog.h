#pragma once

#include "battle/sim/BattleId.h"
#include "engine/ui/Widgets.h"
#include "ui/AbstractDialog.h"

namespace game {

class ChallengeEntry;
class Countdown;
class RankingList;
class StarComponent;
class TabStrip;
class UILoopTitleGrid;

// Somebody Large: one huge hero, who comes in one size after another, and how hard others have hit him today.
class BossBattleReadDialog final : public AbstractDialog {
 public:
  engine::Ref<engine::ui::Sprite> Giant;
  // The tailor's tape: his size, and those around it.
  engine::Ref<engine::SceneObject> Tape, Sizes;
  engine::Ref<engine::ui::Label> Size, Life;
  engine::Ref<engine::Localizer> HeroName;
  engine::Ref<StarComponent> Stars;
  engine::Ref<TabStrip> Tabs;
  engine::Ref<RankingList> Ranks;
  engine::Ref<engine::SceneObject> Rewards;
  engine::Ref<UILoopTitleGrid> RewardList;
  engine::Ref<ChallengeEntry> Entry;
  engine::Ref<Countdown> TimeLeft;
  FIELDS(AbstractDialog, Giant, Tape, Sizes, Size, Life, HeroName, Stars, Tabs, Ranks, Rewards, RewardList,
         Entry, TimeLeft)

  void OnTab(int tab);
  void OnHero();
  void OnFirstKills();
  METHODS(AbstractDialog, OnTab, OnHero, OnFirstKills)

  void OnEnable() override;
  void Refresh() override;

 private:
  void ShowHero(int size);
  void AskForRanks();

  int m_Size = 0;            // as shown
  int m_BattlesFought = -1;  // when the ranks were asked for
};

}  // namespace game
