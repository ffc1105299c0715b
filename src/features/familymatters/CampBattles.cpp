#include "battle.pb.h"
#include "battle/modes/BattleMode.h"
#include "battle/sim/PvEBattlePrototype.h"
#include "battle/sim/UnitPrototype.h"
#include "camp.pb.h"
#include "engine/core/Format.h"
#include "features/challenges/ModeCommands.h"
#include "features/challenges/MonsterCards.h"
#include "features/familymatters/CampChallengeBattlePrototype.h"
#include "features/familymatters/PlayerCamps.h"
#include "features/familymatters/RaceActivityBattleLevelDialog.h"
#include "features/familymatters/RaceMainActivityDialog.h"
#include "features/stairs/PlayerTower.h"
#include "foundation/TimeUtils.h"
#include "model/HeroData.h"
#include "model/PlayerData.h"
#include "model/RewardData.h"
#include "model/RewardManager.h"
#include "model/TaskProgress.h"
#include "settings/SettingUtil.h"
#include "tower.pb.h"
#include "ui/Countdown.h"
#include "ui/DialogManager.h"
#include "ui/FeatureDoor.h"

namespace game {

std::vector<StoryEnemy> CampEnemies(const CampChallengeBattlePrototype& floor) {
  return EqualEnemies(floor.Battle, floor.BattleLevel, floor.BattleStar);
}

namespace {

const PlayerCamps& Camps() {
  return PlayerData::Get().Record<PlayerCamps>();
}

void OpenFamilies() {
  SettingUtil::SetIsFirstCampActivityDataCount(0);
  DialogManager::ForceDialog<RaceMainActivityDialog>();
}

bool IsHighEnough() {
  const auto& stairs = PlayerData::Get().Record<PlayerTower>().TowerActivityData;
  return stairs && stairs->level() >= PlayerTower::FloorThatOpensTheCamps();
}

void WhenTodayIsKnown(engine::Callback<> then) {
  game::WhenTodayIsKnown(Camps().CampActivityData, CampInfoCommand, std::move(then));
}

const FeatureDoor door("CAMP_CHALLENGE", [] { WhenTodayIsKnown(&OpenFamilies); },
                       {.IsOnOffer = &IsHighEnough, .NotNow = "Unlock/CAMP_CHALLENGE_unlock2"});

const AbstractBattlePrototype* FindRow(const BattleId& id) {
  const auto* floor = FindCampChallengeBattlePrototype(id.ChapterId, id.AreaId);
  return floor ? PvEBattles.Find(floor->Battle) : nullptr;
}

std::string BattlesLeft(const BattleId& id) {
  return engine::Format("{0} / {1}", Camps().CampBattlesLeft(id.ChapterId), PlayerCamps::CampBattlesADay());
}

int64_t NextBattles(const BattleId& id) {
  return Camps().OpensAt(id.ChapterId);
}

// No further than to level 1.
int Help(const BattleId& id) {
  const ::CampInfo* camp = Camps().FindCamp(id.ChapterId);
  const auto* floor = FindCampChallengeBattlePrototype(id.ChapterId, id.AreaId);
  return camp && floor ? std::min(ChallengeHelpAfter(camp->failcount()), floor->BattleLevel - 1) : 0;
}

std::vector<std::shared_ptr<HeroData>> Enemies(const BattleId& id) {
  const auto* floor = FindCampChallengeBattlePrototype(id.ChapterId, id.AreaId);
  if (!floor) return {};
  return MonsterCards{Weakened(CampEnemies(*floor), Help(id)), floor->EquipIds, floor->EquipLevel,
                      floor->RelicId}
      .Make();
}

std::vector<int> MeantFor(const BattleId& id) {
  const auto* floor = FindCampChallengeBattlePrototype(id.ChapterId, id.AreaId);
  return floor ? floor->MeantFor : std::vector<int>();
}

std::vector<RewardData> Rewards(const BattleId& id) {
  const auto* floor = FindCampChallengeBattlePrototype(id.ChapterId, id.AreaId);
  return floor ? RewardManager::GetRewardDatas(floor->Reward) : std::vector<RewardData>();
}

Refusal WhyNot(const BattleId& id) {
  if (Camps().IsAllWon(id.ChapterId)) return "Error/140";
  if (Camps().CampBattlesLeft(id.ChapterId) > 0) return {};
  const int64_t left = TimeUtils::GetLeftTimeFromServer(NextBattles(id));
  return {"Family/Closed", {{"Value", DurationText(left)}}};
}

bool IsOfTheFamily(const BattleId& id, const HeroData& card) {
  return card.UnitProto->Race == PlayerCamps::RaceOfCamp(id.ChapterId);
}

void Update(const ::BattleEndRequest&, const ::BattleEndResponse& reply) {
  if (!reply.has_campinfo()) return;
  PlayerData& player = PlayerData::Get();
  auto& families = player.Record<PlayerCamps>();
  Messages<::CampInfo> camps;
  *camps.Add() = reply.campinfo();
  families.UpdateCampInfo(camps);
  if (!families.CampActivityData) return;
  for (const ::CampInfo& known : families.CampActivityData->campinfo())
    player.OnUpdateTaskCount({ETaskType::BattleCampSuccess, known.camplevel() - 1, known.campid()});
}

void Return(const BattleId& id) {
  WhenTodayIsKnown({engine::Nobody, [camp = id.ChapterId] {
                      DialogManager::ForceDialog<RaceActivityBattleLevelDialog>()->OnInit(camp);
                    }});
}

const BattleMode camp(BattleType::CampChallenge,
                      {.Rules = {.Row = &FindRow, .TimeLimit = &BattleMode::FourMinutes},
                       .Note = &BattlesLeft,
                       .RenewedAt = &NextBattles,
                       .Enemies = &Enemies,
                       .Help = &Help,
                       .MeantFor = &MeantFor,
                       .Rewards = &Rewards,
                       .WhyNot = &WhyNot,
                       .MayJoin = &IsOfTheFamily,
                       .StaysHome = "Squad/StayHome/Family",
                       .End = &Update,
                       .Return = &Return});

}  // namespace

}  // namespace game
