/*
 * Plugs the daily battles into the shared battle code: the static BattleMode hands over the
 * callbacks for BattleType::DailyStory, and the FeatureDoor opens their dialog under the name
 * DAILY_PVE. In these BattleIds, ChapterId is the id of a DailyPveDatas row; the enemies, the
 * battles left, the cards allowed and the slot of the saved squad are found by it.
 */
#include "battle/modes/BattleMode.h"
#include "battle/sim/PvEBattlePrototype.h"
#include "battle/sim/UnitPrototype.h"
#include "dailyStory.pb.h"
#include "engine/core/Format.h"
#include "features/campaign/DailyBattleDialog.h"
#include "features/campaign/DailyPvePrototype.h"
#include "features/campaign/StoryStages.h"
#include "features/challenges/PlayerModes.h"
#include "model/FormationData.h"
#include "model/HeroData.h"
#include "model/PlayerData.h"
#include "settings/SavedFormation.h"
#include "ui/DialogManager.h"
#include "ui/FeatureDoor.h"

namespace game {

namespace {

const FeatureDoor door("DAILY_PVE", [] { DialogManager::PopDialog<DailyBattleDialog>()->OnInit(); });

std::vector<std::shared_ptr<HeroData>> Enemies(const BattleId& id) {
  std::vector<std::shared_ptr<HeroData>> enemies;
  // The heroes come from the design table and their levels from today's record; when either is
  // missing, the list stays empty.
  const PvEBattlePrototype* battle = PvEBattles.Find(DailyPveDatas[id.ChapterId].AreaIndex);
  const ::DailyStoryInfo* today = PlayerData::Get().Record<PlayerModes>().FindDailyStory(id.ChapterId);
  if (!battle || !today) return enemies;
  // Levels pair with heroes by position, and a hero beyond the end of the levels gets 1: with five
  // heroes and three levels, the last two are of level 1.
  for (int i = 0; i < static_cast<int>(battle->Formation.size()); ++i)
    enemies.push_back(HeroData::CreateALocalHeroDataByConfigId(
        {.HeroId = battle->Formation[i], .Level = i < today->level_size() ? today->level(i) : 1}));
  return enemies;
}

std::string BattlesLeft(const BattleId& id) {
  return engine::Format("{0} / {1}", PlayerData::Get().Record<PlayerModes>().DailyBattlesLeft(id.ChapterId),
                        PlayerModes::DailyBattlesADay());
}

std::string Refusal(const BattleId& id) {
  return PlayerData::Get().Record<PlayerModes>().DailyBattlesLeft(id.ChapterId) > 0 ? "" : "Error/49";
}

// A card fights in one of them a day.
bool MayJoin(const BattleId& id, const HeroData& card) {
  // An empty list admits every base unit, but the ban of the day holds even then.
  const std::vector<int>& allowed = DailyPveDatas[id.ChapterId].AvailableUnitList;
  return !PlayerData::Get().Record<PlayerModes>().IsBannedToday(card.Uuid) &&
         (allowed.empty() || std::ranges::count(allowed, card.UnitProto->IntBaseUnitId) > 0);
}

void SaveSquad(const BattleId& id, const FormationData& squad) {
  // The key includes ChapterId, so each daily battle keeps a squad of its own.
  squad.SaveAs(SavedFormation(EPlayerSettingKey::DailyBattle, id.ChapterId));
}

const BattleMode daily(BattleType::DailyStory,
                       {.Title = &StoryTitle,
                        .Note = &BattlesLeft,
                        .RenewedAt =
                            [](const BattleId&) {
                              const auto& today = PlayerData::Get().Record<PlayerModes>().DailyActivityData;
                              // Until the day's data is there, the time is 0.
                              return today ? today->nextresettime() : 0;
                            },
                        .Enemies = &Enemies,
                        .Refusal = &Refusal,
                        .MayJoin = &MayJoin,
                        .SaveSquad = &SaveSquad});

}  // namespace

}  // namespace game
