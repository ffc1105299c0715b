/*
 * Holds, for many kinds of task, an icon and the way to where the task is done. Of looks a kind up
 * in one table and falls back on a plain default. Enter then takes the entry's own way if it may,
 * or else the feature's door. The functions above the table are ways that need more than a door.
 */
#include "features/tasks/TaskPlace.h"

#include <map>

#include "features/bag/KnapsackDialog.h"
#include "features/campaign/MainStageManager.h"
#include "features/draws/DrawCardDialog.h"
#include "features/draws/DrawCardManager.h"
#include "features/shop/NewShopDialog.h"
#include "model/TaskProgress.h"
#include "ui/DialogManager.h"
#include "ui/FeatureDoor.h"

namespace game {

namespace {

void ShowMap() {
  // Goes first, as after Enter it would also close any dialog that Enter had opened.
  DialogManager::CloseAll();
  FeatureDoor::Enter("MAP");
}

void BuyGold() {
  constexpr int goldShelves = 7;
  DialogManager::PopDialog<NewShopDialog>()->SetData(goldShelves);
}

// The table gives DrawCard as its feature, so TaskPlace::Enter calls this just when that door is
// open. The dialog is looked up right after, so the door must come first.
void KnockAtGoldenDoor() {
  FeatureDoor::Enter("DrawCard");
  DialogManager::FindDialog<DrawCardDialog>()->OnClickTabItem(DrawCardManager::WishPool);
}

void ShowOwnCards() {
  DialogManager::PopDialog<KnapsackDialog>()->SetData(KnapsackButtonType::Knapsack);
}

// An entry reads icon, feature, way. With both of the latter, the feature decides whether the way
// may be taken; with neither, as for Login, there is nowhere to go.
const std::map<ETaskType, TaskPlace> places{
    {ETaskType::BattleStory, {"icon-battle", "", &MainStageManager::PlayStage}},
    {ETaskType::BattleStorySuccess, {"icon-story", "", &MainStageManager::TakeNextStep}},
    {ETaskType::SkipMainStory, {"icon-speed", "", &MainStageManager::SweepStage}},
    {ETaskType::GetRelics, {"icon-relics", "", &MainStageManager::TakeNextStep}},
    {ETaskType::KillUnitCount, {"icon-battle"}},
    {ETaskType::BattleDaily, {"icon-event", "DAILY_PVE", &ShowMap}},
    {ETaskType::BattleCampSuccess, {"icon-camp", "CAMP_CHALLENGE", &ShowMap}},
    {ETaskType::BattleBoss, {"icon-boss", "BOSS", &ShowMap}},
    {ETaskType::BattleTowerSuccess, {"icon-tower", "TOWER"}},
    {ETaskType::ArenaBattle, {"icon-arena", "ARENA"}},
    {ETaskType::UpgradeLevel, {"icon-heroes", "Heroes", &ShowOwnCards}},
    {ETaskType::UpgradeLevelToLevel, {"icon-heroes", "Heroes", &ShowOwnCards}},
    {ETaskType::UpgradeStarToStar, {"star-lit", "UPGRADE"}},
    {ETaskType::ActivateGroupRelics, {"icon-relics", "RELIC"}},
    {ETaskType::ActivateSingerRelics, {"icon-relics", "RELIC"}},
    {ETaskType::WatchAd, {"icon-crier", "DrawCard"}},
    {ETaskType::GetHero, {"icon-heroes", "DrawCard"}},
    {ETaskType::PlayerDrawCard, {"icon-draw", "DrawCard"}},
    {ETaskType::PlayerDrawCard2, {"icon-draw", "DrawCard", &KnockAtGoldenDoor}},
    {ETaskType::ShopBuy, {"icon-shop", "SHOP"}},
    {ETaskType::BuyGold, {"icon-gold", "SHOP", &BuyGold}},
    {ETaskType::FinishedBountyTask, {"icon-bounty", "BOUNTY"}},
    {ETaskType::Login, {"icon-sign-in"}},
};

}  // namespace

const TaskPlace& TaskPlace::Of(ETaskType kind) {
  // Static, since the caller gets a reference to it.
  static const TaskPlace nowhere;
  auto place = places.find(kind);
  return place == places.end() ? nowhere : place->second;
}

bool TaskPlace::IsThere() const {
  return !*Feature || FeatureDoor::IsThere(Feature);
}

void TaskPlace::Enter() const {
  const bool isOpen = !*Feature || FeatureDoor::IsOpen(Feature);
  // With SHOP open, a BuyGold task goes straight to its shelves. With SHOP closed it falls through
  // to the door, which has the reason.
  if (Go && isOpen) return Go();
  if (*Feature) FeatureDoor::Enter(Feature);
}

}  // namespace game
