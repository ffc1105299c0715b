#pragma once

#include "engine/ui/Widgets.h"
#include "ui/AbstractDialog.h"

namespace game {

class CostCell;
class Countdown;
class TabStrip;
class UILoopTitleGrid;

// The Dry Feet League: who stands how far above the water. Beside it hang the last battles, the player's
// league, and the best of earlier seasons.
class ArenaPvpBattleMainDialog final : public AbstractDialog {
 public:
  void OnInit();

  engine::Ref<UILoopTitleGrid> Ranks;
  engine::Ref<Countdown> SeasonLeft, PaydayLeft;
  engine::Ref<TabStrip> Tabs;
  engine::Ref<engine::SceneObject> ReportPage, LeaguePage, GloryPage;
  engine::Ref<UILoopTitleGrid> Reports;
  engine::Ref<engine::SceneObject> NoReports;
  engine::Ref<engine::ui::Sprite> Emblem;
  engine::Ref<engine::Localizer> LeagueName, Score;
  engine::Ref<engine::Localizer> SeasonName;  // whose best hang here
  engine::Ref<engine::SceneObject> Earlier, Later;
  engine::Ref<engine::ui::Grid> Kings;
  engine::Ref<engine::SceneObject> KingTemplate;
  engine::Ref<engine::SceneObject> ClimbButton;
  engine::Ref<CostCell> ClimbPrice;
  FIELDS(AbstractDialog, Ranks, SeasonLeft, PaydayLeft, Tabs, ReportPage, LeaguePage, GloryPage, Reports,
         NoReports, Emblem, LeagueName, Score, SeasonName, Earlier, Later, Kings, KingTemplate, ClimbButton,
         ClimbPrice)

  void OnTab(int tab);
  void OnEarlier() { OnSetHallOfFameInfo(m_Season - 1); }
  void OnLater() { OnSetHallOfFameInfo(m_Season + 1); }
  void OnShop();
  void OnRewards();
  void OnDefence();
  void OnClimb();
  METHODS(AbstractDialog, OnTab, OnEarlier, OnLater, OnShop, OnRewards, OnDefence, OnClimb)

  void Refresh() override;

 private:
  enum Page { ReportTab = 1, LeagueTab, GloryTab };
  void ShowRanks();
  void ShowLeague();
  void ShowClimb();
  void OnSetHallOfFameInfo(int seasonId);

  int m_Season = 1;  // in the hall of fame
};

}  // namespace game
