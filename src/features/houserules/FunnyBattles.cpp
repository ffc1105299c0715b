#include "battle.pb.h"
#include "battle/modes/BattleMode.h"
#include "battle/sim/PvEBattlePrototype.h"
#include "battle/sim/ResourceRatePrototype.h"
#include "battle/sim/army/ArmyInstance.h"
#include "engine/core/Format.h"
#include "features/challenges/ModeCommands.h"
#include "features/challenges/MonsterCards.h"
#include "features/houserules/FunnyBattleDialog.h"
#include "features/houserules/FunnyChallengeBattlePrototype.h"
#include "features/houserules/FunnyChallengePrototype.h"
#include "features/houserules/PlayerFunny.h"
#include "funny.pb.h"
#include "model/HeroData.h"
#include "model/PlayerData.h"
#include "model/RewardData.h"
#include "model/RewardManager.h"
#include "ui/DialogManager.h"
#include "ui/FeatureDoor.h"

namespace game {

std::vector<StoryEnemy> FunnyEnemies(const FunnyChallengeBattlePrototype& level) {
  return EqualEnemies(level.Battle, level.BattleLevel, level.BattleStar);
}

namespace {

PlayerFunny& Rules() {
  return PlayerData::Get().Record<PlayerFunny>();
}

void OpenRules() {
  DialogManager::ForceDialog<FunnyBattleDialog>();
}

bool IsAnythingToClaim() {
  const auto& today = Rules().FunnyActivityData;
  return today && std::ranges::any_of(today->funnytask(), [](const ::FunnyTaskInfo& wish) {
           return wish.isfinish() && !wish.isreward();
         });
}

const FeatureDoor door("LOCKED_POWER",
                       [] { WhenTodayIsKnown(Rules().FunnyActivityData, GetFunnyInfoCommand, &OpenRules); },
                       {.HasNews = &IsAnythingToClaim});

const FunnyChallengeBattlePrototype* Level(const BattleId& id) {
  return FinFunnyChallengeBattlePrototype(id.AreaId, id.ChapterId);
}

const AbstractBattlePrototype* FindRow(const BattleId& id) {
  const auto* level = Level(id);
  return level ? PvEBattles.Find(level->Battle) : nullptr;
}

std::string BattlesLeft(const BattleId& id) {
  return engine::Format("{0} / {1}", Rules().FunnyBattlesLeft(), FunnyChallengeDatas[id.AreaId].BattleCount);
}

int64_t Tomorrow(const BattleId&) {
  return Rules().FunnyActivityData ? Rules().FunnyActivityData->nextresettime() : 0;
}

int Help(const BattleId&) {
  const auto& today = Rules().FunnyActivityData;
  return today ? ChallengeHelpAfter(PlayerFunny::DefeatsOf(*today)) : 0;
}

std::vector<std::shared_ptr<HeroData>> Enemies(const BattleId& id) {
  const auto* level = Level(id);
  if (!level) return {};
  return MonsterCards{Weakened(FunnyEnemies(*level), Help(id)), level->EquipIds, level->EquipLevel,
                      level->RelicID}
      .Make();
}

bool IsWon(const BattleId& id) {
  return Rules().FunnyActivityData && id.ChapterId < Rules().FunnyActivityData->curlevel();
}

std::vector<int> MeantFor(const BattleId& id) {
  const auto* level = Level(id);
  return level ? level->MeantFor : std::vector<int>();
}

std::vector<RewardData> Rewards(const BattleId& id) {
  const auto* level = Level(id);
  if (!level) return {};
  return RewardManager::GetRewardDatas(Rules().IsFunnyLevelPaid(id.ChapterId) ? level->BattleReward
                                                                              : level->FirstKillReward);
}

Refusal WhyNot(const BattleId&) {
  return Rules().FunnyBattlesLeft() > 0 ? "" : NoBattlesLeft;
}

// Under some rules both begin with the last pot, and it is full.
void SetMana(const BattleId& id, ArmyInstance& army) {
  const FunnyChallengePrototype* rule = FunnyChallengeDatas.Find(id.AreaId);
  if (!rule || rule->LimitParam.empty() || rule->LimitParam[0] <= 0) return;
  army.ResourceRate = ResourceRates.Find("powerlimit1");
  army.SetResourceTier(std::numeric_limits<int>::max());
  army.CurrentResources = static_cast<float>(army.CurrentResourceCap());
}

template <class Reply>
void Update(const Reply& reply) {
  if (reply.has_funnyinfo())
    Rules().FunnyActivityData = std::make_shared<::FunnyInfoResponse>(reply.funnyinfo());
}

const BattleMode funny(
    BattleType::Funny,
    {.Rules = {.Row = &FindRow, .SetMana = &SetMana, .TimeLimit = &BattleMode::FourMinutes},
     .Note = &BattlesLeft,
     .RenewedAt = &Tomorrow,
     .Enemies = &Enemies,
     .Help = &Help,
     .MeantFor = &MeantFor,
     .Rewards = &Rewards,
     .WhyNot = &WhyNot,
     .CanSweep = &IsWon,
     .End = [](const auto&, const auto& reply) { Update(reply); },
     .Sweep = &Update,
     .Return = [](const BattleId&) { FeatureDoor::Enter("LOCKED_POWER"); }});

}  // namespace

}  // namespace game
