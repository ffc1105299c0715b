#pragma once

#include "engine/ui/Widgets.h"
#include "ui/AbstractDialog.h"

class BattleUpdate;
class RewardList;

namespace game {

class ADBtnItem;
class DamageLedger;
class HeroIconItem;
class RewardShelf;
struct RewardData;

// What a won battle has brought, and who did most for it. From here it goes back to the main screen.
class BattleWinDialog final : public AbstractDialog {
 public:
  void SetData(const ::BattleUpdate& report, const ::RewardList& rewards);

  engine::Ref<engine::Localizer> Title;
  // Those that were won come first; on each star lies its lit one, or how much was missing.
  engine::Ref<engine::SceneObject> m_StarNodeObj;
  // In other kinds of battles, what was reached.
  engine::Ref<engine::ui::Grid> Scores;
  engine::Ref<engine::SceneObject> Score;  // the template of each
  engine::Ref<RewardShelf> RewardNode;
  engine::Ref<engine::SceneObject> Loot;
  engine::Ref<engine::Localizer> NothingWon;  // is said where there is none
  engine::Ref<DamageLedger> Ledger;
  engine::Ref<HeroIconItem> m_heroIconItem;
  engine::Ref<ADBtnItem> ThreeTimes;  // as much gold
  FIELDS(AbstractDialog, Title, m_StarNodeObj, Scores, Score, RewardNode, Loot, NothingWon, Ledger,
         m_heroIconItem, ThreeTimes)

  void BTN_BackToMainScreen();
  METHODS(AbstractDialog, BTN_BackToMainScreen)

  void OnBackPressed() override { BTN_BackToMainScreen(); }
  bool DoShow() override;

 private:
  void ShowRewards(const std::vector<RewardData>& rewards);
  struct Goal;
  static std::vector<Goal> GoalsOfStage(const ::BattleUpdate& report);
  void ShowGoals(const std::vector<Goal>& goals);
  void ShowScores();
  void SetMvp(const ::BattleUpdate& report);
  void OfferAdvert();
  engine::Routine ShowStars();

  int m_StarsWon = 0;
};

}  // namespace game
