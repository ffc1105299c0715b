/*
 * Binds requests about cards to their command names and says what happens when a reply comes. Most
 * handlers write the reply into PlayerData or pass its rewards to RewardManager. Where the reply
 * does not say which card was meant, the handler takes the request as well and reads the id from
 * there. Screens send these commands and find the outcome in PlayerData afterwards.
 */
#include "features/heroes/HeroCommands.h"

#include "battle/sim/UnitPrototype.h"
#include "buy.pb.h"
#include "hero.pb.h"
#include "item.pb.h"
#include "model/HeroData.h"
#include "model/PlayerData.h"
#include "model/RewardManager.h"
#include "model/TaskProgress.h"
#include "settings/SettingUtil.h"

namespace game {

namespace {

// Looks the card up when the reply comes, not when the request was sent. If it is gone by then,
// nothing changes and no event is raised. The flag is written straight into the card, so the event
// has to be raised here by hand.
void SetLocked(int64_t uuid, bool isLocked) {
  PlayerData& player = PlayerData::Get();
  auto card = player.GetPlayerHero(uuid);
  if (!card) return;
  card->IsLock = isLocked;
  player.InvokeOnPlayerDataChanged(PlayerDataKey::Hero);
}

// A template because the two replies are separate types that have just rewardlist() in common.
template <class Reply>
void TakeContents(const Reply& reply) {
  RewardManager::HandleRewardList(reply.rewardlist(), {.OpenObtainHeroWnd = true});
}

}  // namespace

// Whatever is neither tower nor hero falls through to 3.
int TaskKindOf(const HeroData& card) {
  return card.IsTower() ? 1 : card.IsHero() ? 2 : 3;
}

const Command<UpgradeHeroLevelRequest, UpgradeHeroLevelResponse> HeroUpgradeLevelCommand(
    "hero.upgradeLevel",
    [](const auto& request, const auto& reply) {
      PlayerData& player = PlayerData::Get();
      player.UpdateHero(reply.hero());
      SettingUtil::SetBattleReadyIsShowRedPoint(1);
      player.OnUpdateTaskCount({ETaskType::UpgradeLevel, request.count()});
      // Looked up after UpdateHero, so that the task hears the level the card has now. A request
      // for 10 levels on a card that reaches 30 reports a count of 10 and a level of 30.
      if (auto card = player.GetPlayerHero(request.herouuid()))
        player.OnUpdateTaskCount(
            {ETaskType::UpgradeLevelToLevel, request.count(), TaskKindOf(*card), card->Level});
    },
    {.HasSpinner = false, .Costs = Payment::CountsForNoTask});  // the next tap may come at once

const Command<Nothing> HeroInfoGetAllCommand("hero.getAllHeroInfo");

const Command<HeroLockRequest> HeroLockCommand("hero.lock", [](const auto& request, const auto&) {
  SetLocked(request.herouuid(), true);
});
const Command<HeroUnlockRequest> HerounlockCommand("hero.unlock", [](const auto& request, const auto&) {
  SetLocked(request.herouuid(), false);
});

const Command<HeroReplaceSkinRequest, HeroReplaceSkinResponse> HeroReplaceSkinCommand(
    "hero.replaceSkin", [](const auto& reply) { PlayerData::Get().UpdateHero(reply.hero()); });

const Command<HeroReceiveUnlockRewardRequest, HeroReceiveUnlockRewardResponse> HeroReceiveUnlockRewardCommand(
    "hero.receiveHeroUnlockReward", [](const auto& request, const auto& reply) {
      // The id comes from the request. Once it is recorded, KindsWithGift leaves this kind out and
      // its red point can go.
      PlayerData::Get().OnUpdateReceiveHeroIdList(request.heroid());
      // An id without a unit row skips just this mark; the rewards below are still handled.
      if (const UnitPrototype* unit = FindUnitPrototypeByIntBaseUnitId(request.heroid()))
        SettingUtil::SetFirstNewAddHero(unit->BaseUnitId(), 1);
      RewardManager::HandleRewardList(reply.rewardlist());
    });

const Command<UseItemRequest, UseItemResponse> HeroUserItemCommand("item.use", &TakeContents<UseItemResponse>,
                                                                   {.Costs = Payment::CountsForNoTask});

const Command<ChooseBoxRequest, ChooseBoxResponse> ChooseHeroBoxCommand("item.chooseBox",
                                                                        &TakeContents<ChooseBoxResponse>);

const Command<BuyHeroBagRequest, BuyHeroBagResponse> HeroBuyBagCommand(
    "buy.buyHeroBag", [](const auto& reply) { PlayerData::Get().OnUpdateBuyCount(reply.buycount()); },
    {.Costs = Payment::CountsForNoTask});

}  // namespace game
