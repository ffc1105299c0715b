/*
 * Finds what the tables and the player's progress say of a story stage: its row, rewards, enemies,
 * price and title. A BattleId leads to an area row, and the stage number picks one of the numbered
 * columns there. Enemies join the Formation of the battle with levels and stars of the stage, and
 * StoryHelp lowers the levels after defeats. The BattleMode at the end hands these functions to
 * the battle screens and takes in the results of battles and sweeps.
 */
#include "features/campaign/StoryStages.h"

#include "battle.pb.h"
#include "battle/modes/BattleMode.h"
#include "battle/screen/BattleAdverts.h"
#include "battle/sim/PvEBattlePrototype.h"
#include "battle/sim/driver/BattleRules.h"
#include "data/SystemPrototype.h"
#include "features/campaign/MainStageManager.h"
#include "features/campaign/MainStoryAreaPrototype.h"
#include "features/campaign/MainStoryBranchPrototype.h"
#include "features/relics/MonsterRelics.h"
#include "model/ChapterData.h"
#include "model/HeroData.h"
#include "model/MainStoryPrototype.h"
#include "model/PlayerData.h"
#include "model/Price.h"
#include "model/PrivilegeData.h"
#include "model/RewardData.h"
#include "model/RewardManager.h"
#include "model/TaskProgress.h"
#include "ui/TipDialog.h"

namespace game {

const MainStoryAreaPrototype* FindStoryArea(const BattleId& id) {
  const std::vector<std::string>& areas = StoryDatas[id.ChapterId].AreaIndex;
  // Areas count from 1. An AreaId of 0 wraps to a huge index and ends as null, like one past the
  // last area.
  auto index = static_cast<size_t>(id.AreaId) - 1;
  return index < areas.size() ? StoryAreaDatas.Find(areas[index]) : nullptr;
}

std::vector<int> StoryRewards(const BattleId& id) {
  const MainStoryAreaPrototype* area = FindStoryArea(id);
  if (!area) return {};
  const std::vector<int>* rewards[] = {&area->Reward01, &area->Reward02, &area->Reward03, &area->Reward04,
                                       &area->Reward05};
  // Stage 1 reads Reward01; 0 or 6 falls outside the array and brings an empty list.
  auto stage = static_cast<size_t>(id.StageId) - 1;
  return stage < std::size(rewards) ? *rewards[stage] : std::vector<int>();
}

int HelpAfter(int defeats) {
  constexpr int most = 3;
  return std::min(defeats, most);
}

// Works on its own copy, so the caller's list keeps its levels. Nobody falls below 1: level 2 less
// 3 levels is 1.
std::vector<StoryEnemy> Weakened(std::vector<StoryEnemy> enemies, int levels) {
  for (StoryEnemy& enemy : enemies) enemy.Level = std::max(enemy.Level - levels, 1);
  return enemies;
}

static const PvEBattlePrototype* FindBattle(const BattleId& id) {
  return dynamic_cast<const PvEBattlePrototype*>(BattleRules::FindRow(id));
}

// Walks chapters, areas and stages in order, and each walk ends at the first place without a row,
// so a gap hides what comes after it. Side stories are searched only when no stage matched, so a
// battle used by both is found in the story.
std::optional<BattleId> StageOf(const std::string& battle) {
  for (const MainStoryPrototype& chapter : StoryDatas)
    for (BattleId id{BattleType::Story, chapter.Id, 1, 1}; FindStoryArea(id); ++id.AreaId, id.StageId = 1)
      for (; const AbstractBattlePrototype* row = BattleRules::FindRow(id); ++id.StageId)
        if (row->Id == battle) return id;
  auto* aside = MainStoryBranchDatas.FindFirst([&](const auto& row) { return row.AreaIndex == battle; });
  return aside ? std::optional(BattleId{BattleType::SideStory, aside->Id}) : std::nullopt;
}

// Of those who stand in a stage, in their order.
struct Strength {
  std::vector<int> Levels, Stars;
};

static Strength StrengthIn(const BattleId& id) {
  if (id.Type == BattleType::SideStory) {
    // In a side story ChapterId holds the id of its row.
    const MainStoryBranchPrototype& aside = MainStoryBranchDatas[id.ChapterId];
    return {aside.BranchBattleLv, aside.BranchBattleStar};
  }
  const MainStoryAreaPrototype* area = FindStoryArea(id);
  const auto stage = static_cast<size_t>(id.StageId) - 1;
  // Both lists must reach this stage, so the shorter one decides; otherwise nobody is given a
  // strength and StoryEnemies stays empty.
  if (!area || stage >= std::min(area->BattleLevelList.size(), area->BattleStarList.size())) return {};
  const MainStoryBattleLevel& level = area->BattleLevelList[stage];
  const MainStoryBattleStar& star = area->BattleStarList[stage];
  return {{level.Level01, level.Level02, level.Level03, level.Level04, level.Level05, level.Level06},
          {star.Star01, star.Star02, star.Star03, star.Star04, star.Star05, star.Star06}};
}

// Another kind of battle may have the row of a stage, and has its enemies, too.
std::vector<StoryEnemy> StoryEnemies(const BattleId& id) {
  const PvEBattlePrototype* battle = FindBattle(id);
  if (!battle) return {};
  // The battle's Id leads back to a stage that has levels and stars. StageOf yields only story and
  // side story ids, so this calls itself once at most.
  if (id.Type != BattleType::Story && id.Type != BattleType::SideStory) {
    const auto stage = StageOf(battle->Id);
    return stage ? StoryEnemies(*stage) : std::vector<StoryEnemy>();
  }
  const auto [levels, stars] = StrengthIn(id);
  std::vector<StoryEnemy> enemies;
  // The shortest list sets the number of enemies: a Formation of four uses the first four of the
  // six levels and stars of a story stage.
  for (size_t i = 0; i < std::min({battle->Formation.size(), levels.size(), stars.size()}); ++i)
    enemies.push_back({battle->Formation[i], levels[i], stars[i]});
  return enemies;
}

// --- Battles ---

// No further than to level 1, where everybody stands in the first stages.
int StoryHelp(const BattleId& id) {
  if (id.Type != BattleType::Story) return 0;
  auto stage = PlayerData::Get().GetLevelById(id.ChapterId, id.AreaId, id.StageId);
  // A stage the player has no record of, or has won, gets no help.
  if (!stage || stage->IsWin) return 0;
  int highest = 1;
  for (const StoryEnemy& enemy : StoryEnemies(id)) highest = std::max(highest, enemy.Level);
  // After five defeats HelpAfter gives 3, but against enemies of level 3 at most the help is 2,
  // which brings the strongest to level 1.
  return std::min(HelpAfter(stage->LostCount), highest - 1);
}

std::string StoryTitle(const BattleId& id) {
  const PvEBattlePrototype* battle = FindBattle(id);
  return battle ? battle->Title : "";
}

Price StoryPrice(const BattleId&) {
  constexpr int row = 2;
  return {PlayerDataKey::Physical, SystemPara(row)};
}

// Up to 3 stars give skin 1, 4 and 5 give skin 2, and more give skin 3.
static int SkinOf(int star) {
  return star <= 3 ? 1 : star <= 5 ? 2 : 3;
}

std::vector<std::shared_ptr<HeroData>> StoryEnemyCards(const BattleId& id) {
  std::vector<std::shared_ptr<HeroData>> enemies;
  // The cards show the levels after help: an enemy of level 7 stands there with 5 after two
  // defeats.
  for (const StoryEnemy& enemy : Weakened(StoryEnemies(id), StoryHelp(id)))
    enemies.push_back(HeroData::CreateALocalHeroDataByConfigId(
        {.HeroId = enemy.Unit,
         .Level = enemy.Level,
         .Star = enemy.Star,
         .WearSkin = id.Type == BattleType::Story ? SkinOf(enemy.Star) : 1,
         .Relics = NoRelics()}));
  return enemies;
}

namespace {

const AbstractBattlePrototype* FindRow(const BattleId& id) {
  const MainStoryAreaPrototype* area = FindStoryArea(id);
  if (!area) return nullptr;
  const std::string* stages[] = {&area->Battle01, &area->Battle02, &area->Battle03, &area->Battle04,
                                 &area->Battle05};
  auto stage = static_cast<size_t>(id.StageId) - 1;
  return stage < std::size(stages) ? PvEBattles.Find(*stages[stage]) : nullptr;
}

bool IsWon(const BattleId& id) {
  auto stage = PlayerData::Get().GetLevelById(id.ChapterId, id.AreaId, id.StageId);
  return stage && stage->IsWin;
}

std::vector<int> Stars(const BattleId& id) {
  auto stage = PlayerData::Get().GetLevelById(id.ChapterId, id.AreaId, id.StageId);
  return stage ? stage->Star : std::vector<int>();
}

// Gold only, once the stage is won.
std::vector<RewardData> Prospects(const BattleId& id) {
  // Before the first victory the stage promises its reward rows. Later a RewardGold of 75 at a
  // rate of 2 promises 150.
  const PvEBattlePrototype* battle = FindBattle(id);
  if (!IsWon(id) || !battle) return RewardManager::GetRewardDatas(StoryRewards(id));
  return {RewardData(PlayerDataKey::Gold, battle->RewardGold * BattleAdverts::RateOfPay())};
}

void UpdateStages(const ::BattleEndRequest&, const ::BattleEndResponse& reply) {
  PlayerData& player = PlayerData::Get();
  // The stages must be updated before the check below, as this very answer may bring stage 2-1-1.
  // Whoever has AutoPlay already leaves early, so he isn't told of it again.
  player.UpdateLevelInfo(reply.storyinfo());
  // The server's present for the first chapter, which it tells of at the next login.
  if (player.GetPrivilegeData(PrivilegeData::AutoPlay) || !player.GetLevelById(2, 1, 1)) return;
  player.UpdateLocalPrivilege(PrivilegeData::AutoPlay, std::numeric_limits<int64_t>::max());
  TipDialog::Show("Battle/Auto/Learnt");
}

void CountSweep(const ::BattleSweepResponse&) {
  PlayerData::Get().OnUpdateTaskCount({ETaskType::SkipMainStory});
}

// IsWon serves as CanSweep, so a stage without a record can't be swept either.
const BattleMode story(BattleType::Story, {.Rules = {.Row = &FindRow},
                                           .Note = &MainStageManager::StageName,
                                           .Rewards = &Prospects,
                                           .Price = &StoryPrice,
                                           .Stars = &Stars,
                                           .CanSweep = &IsWon,
                                           .Task = ETaskType::BattleStory,
                                           .End = &UpdateStages,
                                           .Sweep = &CountSweep});

}  // namespace

}  // namespace game
