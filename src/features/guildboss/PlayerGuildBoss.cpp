/*
 * Keeps the player's guild boss record in step with the server and plugs the boss fight into the
 * feature door and the battle modes. An info reply replaces the whole record, while a reward reply
 * only adds a taken present. News, battles left and the price of the next battle are worked out
 * from that record and the design tables. The callbacks for the boss's level, the scores and the
 * loser read the current battle instead, so they need one to exist.
 */
#include "features/guildboss/PlayerGuildBoss.h"

#include "battle/modes/BattleMode.h"
#include "battle/sim/ResourceRatePrototype.h"
#include "battle/sim/driver/StageManager.h"
#include "data/CostPrototype.h"
#include "engine/core/Format.h"
#include "engine/core/Text.h"
#include "engine/scene/Battle.h"
#include "engine/text/Language.h"
#include "features/guild/GuildDialog.h"
#include "features/guildboss/GuildBossDialog.h"
#include "features/guildboss/GuildBossPrototype.h"
#include "features/guildboss/GuildBossScoreRewardPrototype.h"
#include "features/relics/MonsterRelics.h"
#include "guildBoss.pb.h"
#include "model/HeroData.h"
#include "model/PlayerData.h"
#include "model/Price.h"
#include "model/RewardData.h"
#include "model/RewardManager.h"
#include "model/TaskProgress.h"
#include "ui/DialogManager.h"
#include "ui/FeatureDoor.h"

namespace game {

const Command<Nothing, GuildBossInfoResponse> GetGuildBossInfoCommand(
    "guildBoss.info", [](const auto& reply) {
      const ::GuildBoss& boss = reply.guildboss();
      // The whole record is replaced, so a present that is not in the reply's list counts as not
      // taken afterwards.
      PlayerGuildBoss::Get() = {.Score = boss.score(),
                                .ReceivedIds = {boss.receiveid().begin(), boss.receiveid().end()},
                                .BattleCount = boss.battlecount()};
    });
const Command<GuildBossRewardRequest, GuildBossRewardResponse> GetGuildGuildBossRewardCommand(
    "guildBoss.getReward", [](const auto& request, const auto& reply) {
      // The id comes from the request. Without this line CanReceive would stay true for the
      // present until the next info reply.
      PlayerGuildBoss::Get().ReceivedIds.push_back(request.id());
      RewardManager::HandleRewardList(reply.reward());
    });
const Command<GuildBossRankRequest, GuildBossRankResponse> GetGuildBossRankCommand("guildBoss.rank");

PlayerGuildBoss& PlayerGuildBoss::Get() {
  return PlayerData::Get().Record<PlayerGuildBoss>();
}

int PlayerGuildBoss::MaxGuildBossBattleCount() {
  // The length of the price list is the limit: seven prices allow seven battles.
  return static_cast<int>(CostDatas["GuildBossTicket"].cost.size());
}

bool PlayerGuildBoss::HasReceived(int presentId) const {
  return std::ranges::count(ReceivedIds, presentId) > 0;
}

bool PlayerGuildBoss::CanReceive(int presentId) const {
  // Reaching the threshold exactly is enough: with an Integral of 300, a score of 300 qualifies
  // and 299 does not.
  return Score >= GuildBossScoreRewardPrototypeDatas[presentId].Integral && !HasReceived(presentId);
}

namespace {

bool IsPresentWaiting() {
  return GuildBossScoreRewardPrototypeDatas.FindFirst(
      [](const GuildBossScoreRewardPrototype& row) { return PlayerGuildBoss::Get().CanReceive(row.Id); });
}

const FeatureDoor door("GuildBoss",
                       [] {
                         // The dialog waits for the reply, so that it does not open on a record
                         // that was never fetched.
                         GetGuildBossInfoCommand.Send({engine::Nobody, [](const auto&) {
                                                         DialogManager::ForceDialog<GuildBossDialog>();
                                                       }});
                       },
                       {.HasNews = &IsPresentWaiting});

const AbstractBattlePrototype* FindRow(const BattleId&) {
  // Row 1 serves whatever battle id is given. Boss below builds the enemy from the same row, so
  // both must change together.
  return GuildBossPrototypeDatas.Find(1);
}

std::vector<std::shared_ptr<HeroData>> Boss(const BattleId&) {
  const GuildBossPrototype& row = GuildBossPrototypeDatas[1];
  return {HeroData::CreateALocalHeroDataByConfigId(
      {.HeroId = row.Tower, .Level = row.Level, .Star = row.Stars, .Relics = NoRelics()})};
}

std::string BattlesLeft(const BattleId&) {
  // Should the count pass the limit, the remainder is shown as 0: eight battles against seven
  // prices give "0 / 7", not "-1 / 7".
  return engine::Format("{0} / {1}", std::max(PlayerGuildBoss::Get().BattlesLeft(), 0),
                        PlayerGuildBoss::MaxGuildBossBattleCount());
}

Price PriceOfNext(const BattleId&) {
  return Price::Rising("GuildBossTicket", PlayerGuildBoss::Get().BattleCount);
}

Refusal WhyNot(const BattleId&) {
  // Running out of battles refuses the player only while the cost row has CostLimitType 1.
  const bool isLimited = CostDatas["GuildBossTicket"].CostLimitType == 1;
  return isLimited && PlayerGuildBoss::Get().BattlesLeft() <= 0 ? NoBattlesLeft : "";
}

// There is no more than what they begin with.
void SetMana(const BattleId&, ArmyInstance& army) {
  constexpr int usual = 4000;
  army.ResourceRate = ResourceRates.Find("guildboss");
  army.SetResourceTier(0);
  // The guild's START_ENERGY techs add to the usual amount: with 500 from them the army begins
  // with 4500.
  army.CurrentResources =
      static_cast<float>(usual + army.GetAllTechParamByType(GUILD_TECH_EFFECT_TYPE::START_ENERGY));
  army.ResourceGenerationEnabled = false;
}

// She comes back a level higher each time.
std::string LevelOfBoss() {
  const int level = StageManager::FindBattle()->GuildBossLv;
  return engine::Language::Text("Guild/Boss/Level", {{"Value", engine::ToText(level)}});
}

std::vector<BattleScore> Scores() {
  const BattleInstance& battle = *StageManager::FindBattle();
  return {{"Battle/Win/LastLevel", std::to_string(battle.GuildBossLv)},
          {"Battle/Win/Damage", engine::Format("{0:n0}", battle.GuildBossDamage)}};
}

// It is over when the player has had neither mana nor units for three seconds.
ArmyInstance* FindLoser(const StageManager& stage) {
  BattleInstance& battle = *stage.CurrentBattle;
  // The state is looked at no more than once a second of battle time. Calls in between give null,
  // which names no loser.
  if (engine::Battle::Time() < battle.NextSpentCheck) return nullptr;
  battle.NextSpentCheck = engine::Battle::Time() + 1;
  const bool isSpent = stage.PlayerArmy->IsEnergyEmpty() && stage.PlayerArmy->IsUnitAllDead();
  // One check that finds mana or a living unit starts the count again: spent, spent, not spent,
  // spent leaves it at 1.
  battle.SpentChecks = isSpent ? battle.SpentChecks + 1 : 0;
  return battle.SpentChecks >= 3 ? stage.PlayerArmy.Get() : nullptr;
}

const BattleMode boss(
    BattleType::GuildBoss,
    {.Rules =
         {.Row = &FindRow, .SetMana = &SetMana, .TimeLimit = &BattleMode::FourMinutes, .Loser = &FindLoser},
     .Title = [](const BattleId&) { return std::string("Guild/Boss/Title"); },
     .Note = &BattlesLeft,
     .Enemies = &Boss,
     .Rewards = [](const BattleId&) { return RewardManager::GetRewardDatas({PlayerGuildBoss::Pay}); },
     .Price = &PriceOfNext,
     .WhyNot = &WhyNot,
     .Task = ETaskType::BattleBoss,  // she is large, too
     .Progress = &LevelOfBoss,
     .Scores = &Scores,
     .Return =
         [](const BattleId&) {
           // Entering through the door asks the server for the info again, so the dialog that
           // opens can show the new score and count.
           if (GuildDialog::EnterAgain()) FeatureDoor::Enter("GuildBoss");
         }});

}  // namespace

}  // namespace game
