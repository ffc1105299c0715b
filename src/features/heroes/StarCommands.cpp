/*
 * Defines the commands that give stars, promote cards and send them home, each with a handler that
 * brings the player's data in line with the reply. The handlers read the request as well, because
 * it names the cards that have been used up. For a new star the order matters: cards are updated
 * before ReportStar, which reads the star from the player's data.
 */
#include "features/heroes/StarCommands.h"

#include "battle/sim/UnitPrototype.h"
#include "features/chat/GameNoticeManager.h"
#include "features/heroes/HeroCommands.h"
#include "features/parcels/PushGiftPackage.h"
#include "hero.pb.h"
#include "model/HeroData.h"
#include "model/PlayerData.h"
#include "model/RewardManager.h"
#include "model/TaskProgress.h"
#include "settings/SettingUtil.h"

namespace game {

namespace {

void ReportStar(const ::Hero& message) {
  PlayerData& player = PlayerData::Get();
  GameNoticeManager::OnPlayerUpStar(message);
  auto card = player.GetPlayerHero(message.uuid());
  // Without the card there is no task progress and no gift, but the notice has been passed on by
  // then.
  if (!card) return;
  player.OnUpdateTaskCount({ETaskType::UpgradeStarToStar, 1, TaskKindOf(*card), card->Star});
  PushGiftPackage::TriggerPushGift(
      {PushGiftTrigger::UpgradeStar, {}, card->UnitProto->IntBaseUnitId, card->Star});
}

// Of a place that needed nobody, the number is 0.
void SendAway(std::initializer_list<int64_t> helpers) {
  // A 0 is passed on like any other number, so DeleteHarbinger has to put up with it.
  for (int64_t uuid : helpers) PlayerData::Get().DeleteHarbinger(uuid);
}

}  // namespace

const Command<HeroSyntheticRequest, HeroSyntheticResponse> HeroUpgradeStarCommand(
    "hero.synthetic", [](const auto& request, const auto& reply) {
      PlayerData& player = PlayerData::Get();
      player.UpdateHero(reply.hero());
      SendAway({request.index1herouuid(), request.index2herouuid(), request.index3herouuid()});
      if (reply.has_skin()) player.UpdateSkinData(reply.skin());
      // The screen shows the gold when the player has seen the star.
      RewardManager::HandleRewardList(reply.rewardlist(), {.OpenWnd = false});
      SettingUtil::SetBattleReadyIsShowRedPoint(1);
      ReportStar(reply.hero());
    });

const Command<HeroAutoSyntheticRequest, HeroAutoSyntheticResponse> OneKeyUpgradeStarCommand(
    "hero.autoSynthetic", [](const auto& request, const auto& reply) {
      PlayerData& player = PlayerData::Get();
      for (const ::Hero& card : reply.hero()) player.UpdateHero(card);
      for (const ::HeroSkinInfo& skin : reply.skin()) player.UpdateSkinData(skin);
      // A pair names two helpers here, not three as in HeroUpgradeStarCommand.
      for (const ::SyntheticInfo& pair : request.syntheticinfo())
        SendAway({pair.index1herouuid(), pair.index2herouuid()});
      SettingUtil::SetBattleReadyIsShowRedPoint(1);
      // A loop of its own, after all updates and removals, so that each report finds the player's
      // data complete.
      for (const ::Hero& card : reply.hero()) ReportStar(card);
      RewardManager::HandleRewardList(reply.rewardlist(), {.TitleTips = "Evolution/GoldBack"});
    });

const Command<PromoteRequest, PromoteResponse> HeroPromoteCommand("hero.promote", [](const auto& request,
                                                                                     const auto& reply) {
  PlayerData& player = PlayerData::Get();
  // The main card isn't updated but removed, just like its helpers. What comes of them is handled
  // as rewards.
  player.DeleteHarbinger(request.mainhero());
  for (int64_t helper : request.herouuid()) player.DeleteHarbinger(helper);
  RewardManager::HandleRewardList(reply.rewardlist());
});

const Command<HeroReductionRequest, HeroReductionResponse> HeroReductionCommand(
    "hero.reduction", [](const auto& request, const auto& reply) {
      PlayerData& player = PlayerData::Get();
      player.DeleteHarbinger(request.herouuid());
      RewardManager::HandleRewardList(reply.rewardlist());
    });

}  // namespace game
