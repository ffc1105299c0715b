/*
 * Shows what a finished battle has brought and then leads out of it. SetData fills the board from
 * the server's report, the rewards and the battle that StageManager still holds, so that battle
 * must live until the player has left. On the way it counts the goals reached in m_StarsWon, and
 * the routine started by DoShow lights that many stars. Both the button and the back key leave
 * through BTN_BackToMainScreen, which first collects the rewards of a story stage.
 */
#include "battle/screen/BattleWinDialog.h"

#include "battle.pb.h"
#include "battle/modes/AcceptRewardCommand.h"
#include "battle/modes/BattleCommands.h"
#include "battle/modes/BattleMode.h"
#include "battle/screen/DamageLedger.h"
#include "battle/sim/Stars.h"
#include "battle/sim/UnitPrototype.h"
#include "battle/sim/driver/StageManager.h"
#include "data/GameConfig.h"
#include "engine/audio/PlaySound.h"
#include "engine/core/Class.h"
#include "engine/core/Numbers.h"
#include "engine/text/Localizer.h"
#include "engine/tween/TweenPlacement.h"
#include "engine/ui/Label.h"
#include "engine/ui/Layout.h"
#include "features/oldmaps/MapTracking.h"
#include "model/AddUp.h"
#include "model/HeroData.h"
#include "model/PlayerData.h"
#include "model/RewardData.h"
#include "model/RewardManager.h"
#include "platform/ADBtnItem.h"
#include "platform/AdvertRewards.h"
#include "platform/ThreeTimes.h"
#include "ui/BaseItemCell.h"
#include "ui/DialogManager.h"
#include "ui/HeroIconItem.h"
#include "ui/RewardShelf.h"
#include "ui/ToolTipHandler.h"

namespace game {

// Then there is nothing left of which there could be more.
static const AdvertFollowUp threeTimes({ThreeTimesAd}, [](const AdvertReward&) {
  // Looked up when the reward arrives, not kept: the player may have closed the dialog by then.
  if (auto* result = DialogManager::FindDialog<BattleWinDialog>())
    result->ThreeTimes->Host()->SetActive(false);
});

// What a star of a stage was for.
struct BattleWinDialog::Goal {
  const char* Tip;
  const char* Missed = "";  // a term that says by how much
  // In the unit of that term: the percentage of life the tower had left, or the time over the
  // limit, rounded up.
  int MissedBy = 0;
  bool IsWon = false;
};

// Those that were reached come first.
std::vector<BattleWinDialog::Goal> BattleWinDialog::GoalsOfStage(const ::BattleUpdate& report) {
  const BattleInstance& battle = *StageManager::FindBattle();
  // At least 1, so that a report without a total doesn't divide by zero.
  const double wholeTower = std::max(report.towertotalhp(), 1.0);
  const int towerLeft = LifeInPercent(static_cast<float>(report.towerhp() / wholeTower));
  const int late = engine::CeilToInt(battle.GameDuration() - GameConfig::Get().BattleObjectiveTimeLimit);
  // The limits keep the text from contradicting a missed star. A tower that was only scratched
  // could round to 100 percent, so 99 is the most that is said, and a delay is told as 1 at least.
  // The order of the three must be that of the mode's stars, which are matched by index below.
  std::vector<Goal> goals{{"ToolTip/Battle/Victory"},
                          {"ToolTip/Battle/Unharmed", "Battle/Win/Scratched", std::min(towerLeft, 99)},
                          {TimeGoalOf(battle.Id), "Battle/Win/TooLate", std::max(late, 1)}};
  const std::vector<int> stars = BattleMode::Of(battle.Id.Type).Stars(battle.Id);
  // Runs to the shorter of both lists; a goal without an entry stays missed.
  for (size_t i = 0; i < std::min(goals.size(), stars.size()); ++i) goals[i].IsWon = stars[i] == 1;
  // Stable, so that each group keeps its order: stars of 1, 0, 1 give victory, time, then the
  // unharmed tower. ShowStars depends on the won ones being in front, since it lights children
  // from the first on.
  std::ranges::stable_partition(goals, std::identity(), &Goal::IsWon);
  return goals;
}

void BattleWinDialog::SetData(const ::BattleUpdate& report, const ::RewardList& rewards) {
  const BattleType type = StageManager::FindBattle()->Id.Type;
  const BattleMode::Traits& mode = BattleMode::Of(type);
  m_StarNodeObj->SetActive(mode.Stars);
  // GoalsOfStage calls the mode's Stars without asking whether it is set, so it may run only where
  // it is.
  ShowGoals(mode.Stars ? GoalsOfStage(report) : std::vector<Goal>());
  const std::vector<RewardData> won = AddUp(RewardManager::GetRewardData(rewards));
  Loot->SetActive(!won.empty());
  NothingWon->Host()->SetActive(won.empty());
  const bool areCardsOwed = type == GateMapType && PlayerData::Get().Record<MapTracking>().Cards.Battle;
  // Cards that are still owed go before the rest. Then a mode without scores calls the battle
  // practice, and one with scores says that it was counted.
  NothingWon->SetTerm(areCardsOwed            ? "OldMaps/CardsFollow"
                      : mode.Scores().empty() ? "Battle/Win/Practice"
                                              : "Battle/Win/Counted");
  Ledger->ShowOurs(*StageManager::FindBattle());
  ShowScores();
  ShowRewards(won);
  SetMvp(report);
  OfferAdvert();
}

void BattleWinDialog::ShowGoals(const std::vector<Goal>& goals) {
  m_StarsWon = static_cast<int>(std::ranges::count(goals, true, &Goal::IsWon));
  for (int i = 0; const Goal& goal : goals) {
    // The node needs a child for each goal, in the same order; the index is all that ties them
    // together.
    engine::SceneObject* star = m_StarNodeObj->Child(i++);
    star->Get<ToolTipHandler>()->ToolTipKeyText = goal.Tip;
    // Dark for now, even if won: the routine lights them one by one.
    star->Find("Lit")->SetActive(false);
    auto* missed = star->Find("Missed")->Get<engine::Localizer>();
    missed->SetTerm(goal.IsWon ? "" : goal.Missed);
    missed->SetParameter("Value", std::to_string(goal.MissedBy));
  }
}

// New cards are left out of the list: each gets a window of its own when this one closes.
void BattleWinDialog::ShowRewards(const std::vector<RewardData>& rewards) {
  // The cells must be filled first, because the loop finds the cell of a reward by its index.
  BaseItemCell::ShowAll(*RewardNode, rewards);
  for (size_t i = 0; i < rewards.size(); ++i) {
    const ERewardType type = rewards[i].RewardType;
    if (type == ERewardType::HeroType || type == ERewardType::TailorUnit)
      RewardNode->Host()->Child(static_cast<int>(i))->Get<BaseItemCell>()->ShowUnknown();
  }
}

// Battles with scores end here also for who was beaten.
void BattleWinDialog::ShowScores() {
  const BattleInstance& battle = *StageManager::FindBattle();
  Title->SetTerm(battle.Win ? "Battle/Win/Title" : "Battle/Win/Tried");
  std::vector<BattleScore> scores = BattleMode::Of(battle.Id.Type).Scores();
  Scores->Show(scores, Score, [](engine::SceneObject& cell, const BattleScore& score) {
    cell.Find("Name")->Get<engine::Localizer>()->SetTerm(score.Name);
    cell.Find("Value")->Get<engine::ui::Label>()->SetText(score.Value);
  });
}

// Offers the advert, except after the first battles.
void BattleWinDialog::OfferAdvert() {
  constexpr int lastStageWithout = 3;
  const BattleId& id = StageManager::FindBattle()->Id;
  OfferThreeTimes(*ThreeTimes, id.Type == BattleType::Story && !id.IsOneOfTheFirst(lastStageWithout));
}

void BattleWinDialog::SetMvp(const ::BattleUpdate& report) {
  // Against a guild's boss it is the guild that counts.
  const BattleInstance& battle = *StageManager::FindBattle();
  // Being first in the report is what makes somebody the best, as its entries are sorted by
  // damage. An empty report has to be ruled out before the first entry is read.
  bool isShown = report.herobattleinfo_size() > 0 && battle.Id.Type != BattleType::GuildBoss &&
                 !battle.GuildRogueLikeBoss;
  m_heroIconItem->Host()->SetActive(isShown);
  if (!isShown) return;
  const ::HeroBattleInfo& best = report.herobattleinfo(0);
  auto hero = PlayerData::Get().GetPlayerHero(best.herouuid());
  // Somebody whom the player's cards have summoned.
  if (!hero) hero = HeroData::CreateALocalHeroDataByConfigId({.HeroId = Units[best.heroid()].BaseUnitId()});
  m_heroIconItem->SetData(*hero);
}

bool BattleWinDialog::DoShow() {
  // Without a battle there is nothing to tell, and leaving the dialog would ask for its type; so
  // it doesn't open.
  if (!StageManager::FindBattle()) return false;
  StartRoutine(ShowStars());
  return AbstractDialog::DoShow();
}

// They land one after another, once the board has fallen.
engine::Routine BattleWinDialog::ShowStars() {
  // The stars light up after 0.35, 0.65 and 0.95 seconds. Landing takes less time than the pause,
  // so each one lies still before the next comes.
  constexpr float falling = 0.35f, landing = 0.16f, between = 0.3f;
  co_await engine::RealSeconds(falling);
  for (int i = 0; i < m_StarsWon; ++i) {
    engine::SceneObject* light = m_StarNodeObj->Child(i)->Find("Lit");
    light->SetActive(true);
    // Starts larger than the star and shrinks onto it.
    engine::TweenScale::Begin(light, landing, engine::Vector3(1))->From = engine::Vector3(1.6f);
    engine::PlaySound("star" + std::to_string(i + 1) + ".lands");
    co_await engine::RealSeconds(between);
  }
}

// The rewards of a stage are the player's when he has taken them.
void BattleWinDialog::BTN_BackToMainScreen() {
  // Other kinds of battle have nothing to collect here and are left at once.
  if (StageManager::FindBattle()->Id.Type != BattleType::Story) return LeaveBattle();
  auto command = AcceptRewardCommand.Send(
      {this, [](const auto& reply) {
         // Leaving waits until the windows for new heroes are through. That callback belongs to
         // nobody, so it doesn't depend on this dialog still being there.
         RewardManager::Show(reply.reward(), {.OpenWnd = false,
                                              .OpenObtainHeroWnd = true,
                                              .OnFinish = {engine::Nobody, [] { LeaveBattle(); }}});
       }});
  // Leaves also when the request fails; otherwise the player would be stuck on this board.
  command->CallOnFailure({this, [] { LeaveBattle(); }});
}

REGISTER(BattleWinDialog)

}  // namespace game
