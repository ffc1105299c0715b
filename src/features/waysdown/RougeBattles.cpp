/*
 * Sets up the fights on the rogue-like maps and reports on them, through functions hooked into a
 * BattleMode. A BattleId's ChapterId picks the map's manager, and its StageId the npc whose event
 * names the fight. Three kinds of opponent are told apart: a guild's chief, another player's
 * squad, and the units of a battle row. Progress, Scores and FindLoser read the running battle
 * instead of an id. Afterwards Update hands the server's answer to the map's manager.
 */
#include "features/waysdown/RougeBattles.h"

#include "battle.pb.h"
#include "battle/modes/BattleMode.h"
#include "battle/sim/BuffPrototype.h"
#include "battle/sim/PvEBattlePrototype.h"
#include "battle/sim/ResourceRatePrototype.h"
#include "battle/sim/RougeGuildBossPrototype.h"
#include "battle/sim/UnitPrototype.h"
#include "battle/sim/army/ArmyInstance.h"
#include "battle/sim/driver/StageManager.h"
#include "engine/core/Format.h"
#include "engine/text/Language.h"
#include "features/waysdown/RougeBattlePrototype.h"
#include "features/waysdown/RougeBattlestarsPrototype.h"
#include "features/waysdown/RougeDetailPrototype.h"
#include "features/waysdown/RougeIndexPrototype.h"
#include "features/waysdown/RougeLikeDataManager.h"
#include "features/waysdown/RougeLikeRecords.h"
#include "features/waysdown/RougeNpcPrototype.h"
#include "model/FormationData.h"
#include "model/HeroData.h"
#include "model/PlayerData.h"
#include "model/RewardData.h"
#include "model/RewardManager.h"
#include "rouge.pb.h"
#include "ui/FeatureDoor.h"

namespace game {

// The level itself is the row's key. A row with 0 stars still gives 1.
int RougeStars(int level) {
  return std::max(RougeBattlestarsPrototypeDatas[level].Stars, 1);
}

// Takes the first offset of the event's first fight: on a map of level 10 an offset of 3 gives 13,
// and on level 2 an offset of -5 gives 1. The floor of 1 keeps a weak fight apart from the 0 that
// stands for no fight.
int RougeLevel(const RougeDetailPrototype& event, int levelOfMap) {
  if (event.BattleId.empty()) return 0;
  const std::vector<int>& levels = RougeBattlePrototypeDatas[event.BattleId.front()].BattleLevel;
  return std::max(levelOfMap + (levels.empty() ? 0 : levels.front()), 1);
}

std::vector<StoryEnemy> RougeEnemies(const RougeBattlePrototype& fight, int levelOfMap) {
  std::vector<StoryEnemy> enemies;
  const PvEBattlePrototype* battle = PvEBattles.Find(fight.BattleId);
  if (!battle) return enemies;
  // Units and offsets are paired by index, and the shorter list ends the pairing: five units with
  // three offsets give three enemies.
  for (size_t i = 0; i < std::min(battle->Formation.size(), fight.BattleLevel.size()); ++i) {
    const int level = std::max(levelOfMap + fight.BattleLevel[i], 1);
    // The stars go by the enemy's own level, after the offset, not by the map's.
    enemies.push_back({battle->Formation[i], level, RougeStars(level)});
  }
  return enemies;
}

std::vector<StoryEnemy> RougeEnemies(const RougeGuildBossPrototype& chief) {
  std::vector<StoryEnemy> enemies;
  for (const std::string& unit : chief.Formation) enemies.push_back({unit, chief.Level, chief.Stars});
  return enemies;
}

namespace {

const RougeDetailPrototype& EventOf(const BattleId& id) {
  return RougeDetailPrototypeDatas[RougeNpcPrototypeDatas[id.StageId].EventId];
}

// Another player's squad, and not somebody who lives there.
bool IsPlayer(const BattleId& id) {
  const RougeLikeDataManager& ways = RougeLikeDataManager::Of(id.ChapterId);
  // Until the map's info has come there is no event to look at, and the opponent doesn't count as
  // a player.
  const ::EventInfo* event =
      ways.Info() ? FindRougeEvent(*ways.Info(), RougeNpcPrototypeDatas[id.StageId]) : nullptr;
  return event && event->uid() != 0;
}

// Row 1 serves for a fight against a player, whatever the event lists, and also for an event that
// lists no fight. The environment and the admitted heroes then come from row 1 too.
const RougeBattlePrototype& FightOf(const BattleId& id) {
  constexpr int againstPlayers = 1;
  const std::vector<int>& fights = EventOf(id).BattleId;
  return RougeBattlePrototypeDatas[IsPlayer(id) || fights.empty() ? againstPlayers : fights.front()];
}

// The chief whom a whole guild wears down, if it is he; or none.
const RougeGuildBossPrototype* FindChief(const BattleId& id) {
  const std::vector<int>& chiefs = EventOf(id).GuildRogueBossID;
  return chiefs.empty() ? nullptr : RougeGuildBossPrototypeDatas.Find(chiefs.front());
}

// The lives that the guild has left the chief. Before the player has met him on his map, that is all of them.
int LivesOfChief(const BattleId& id) {
  // OnUpdateBossHpForEvent keeps the event's number up to date. Call this just where FindChief has
  // found a chief: without an event his row is read with no further test.
  const ::RougeInfoResponse* ways = RougeLikeDataManager::Of(id.ChapterId).Info();
  const ::EventInfo* event = ways ? FindRougeEvent(*ways, RougeNpcPrototypeDatas[id.StageId]) : nullptr;
  return event ? event->guildbosshp() : FindChief(id)->SoulPoint;
}

// A chief goes first, as his row is a battle row in itself. Otherwise the fight leads to a row of
// PvEBattles by its BattleId.
const AbstractBattlePrototype* FindRow(const BattleId& id) {
  if (const RougeGuildBossPrototype* chief = FindChief(id)) return chief;
  return PvEBattles.Find(FightOf(id).BattleId);
}

// The first that applies wins: the chief, the opponent's name and id, the name of the first
// environment buff, the story's title. While a player's data is still on its way, his squad gets
// one of the last two.
std::string Title(const BattleId& id) {
  if (FindChief(id)) return engine::Format("Ways/Chief/{0}", id.ChapterId);
  const auto& opponent = RougeLikeDataManager::Of(id.ChapterId).Opponent;
  if (IsPlayer(id) && opponent) return engine::Format("{0}  ID:{1}", opponent->name(), opponent->aid());
  const std::vector<int>& weather = FightOf(id).EnvironmentIds;
  return weather.empty() ? StoryTitle(id) : BuffDatas[weather.front()].Name;
}

// Against a chief the lives shown are his, otherwise the player's own on this map.
std::string Note(const BattleId& id) {
  if (const RougeGuildBossPrototype* chief = FindChief(id))
    return engine::Format("[icon-boss] {0} / {1}", LivesOfChief(id), chief->SoulPoint);
  const RougeLikeDataManager& ways = RougeLikeDataManager::Of(id.ChapterId);
  return engine::Format("[icon-candle] {0} / {1}", ways.Info()->hp(), ways.Row().Life);
}

// The cards of a side share one set of relics. A player's squad brings its own heroes and relics,
// and the list stays empty until Opponent is there; the others wear the map's monsterrelic.
std::vector<std::shared_ptr<HeroData>> Enemies(const BattleId& id) {
  const RougeLikeDataManager& ways = RougeLikeDataManager::Of(id.ChapterId);
  std::vector<std::shared_ptr<HeroData>> cards;
  if (IsPlayer(id)) {
    if (!ways.Opponent) return cards;
    const auto relics = std::make_shared<const RelicSuits>(BuildRelicSuits(ways.Opponent->relic()));
    for (const ::BattleHero& hero : ways.Opponent->hero())
      cards.push_back(HeroData::CreateALocalHeroDataByConfigId(hero, relics));
    return cards;
  }
  const auto relics = std::make_shared<const RelicSuits>(BuildRelicSuits(ways.Info()->monsterrelic()));
  const RougeGuildBossPrototype* chief = FindChief(id);
  // A chief's level and stars stand in his row; the others are reckoned from the level of the map.
  for (const StoryEnemy& enemy :
       chief ? RougeEnemies(*chief) : RougeEnemies(FightOf(id), ways.Info()->level()))
    cards.push_back(HeroData::CreateALocalHeroDataByConfigId(
        {.HeroId = enemy.Unit, .Level = enemy.Level, .Star = enemy.Star, .Relics = relics}));
  return cards;
}

std::vector<RewardData> Rewards(const BattleId& id) {
  return RewardManager::GetRewardDatas(EventOf(id).RewardId);
}

// The first hindrance found is the one returned: no life left, no tower, fewer than eight soldiers
// in one guild mode, no hero in the other. An empty Refusal means that nothing stands in the way.
Refusal WhyNot(const BattleId& id) {
  constexpr size_t enoughFeet = 8;
  if (RougeLikeDataManager::Of(id.ChapterId).Info()->hp() < 1) return "RougeLike/UI/NotLife";
  const auto squad = PlayerData::Get().ModeFormation(id);
  if (!squad->Tower()) return "UI/Formation/Error2";
  if (id.IsGuildVostrel() && squad->Soldiers().size() < enoughFeet) return "RougeLike/FormationTips1";
  if (id.IsGuildHerosWar() && !squad->Hero()) return "RougeLike/FormationTips2";
  return "";
}

// A card gets in without a look at its id if the list is empty, if it is no hero, or if the list
// has a 0 anywhere. With {12, 15} just the heroes of those two base ids may join, with {12, 0} any
// hero.
bool MayJoin(const BattleId& id, const HeroData& card) {
  const std::vector<int>& allowed = FightOf(id).CanUpHero;
  return allowed.empty() || !card.IsHero() || std::ranges::count(allowed, 0) > 0 ||
         std::ranges::count(allowed, card.UnitProto->IntBaseUnitId) > 0;
}

void Prepare(const BattleId& id, ArmySupport& ours, ArmySupport& theirs) {
  theirs.BattleBuffs = ours.BattleBuffs;  // each says whom it is for, or against
  // The battle is given what the guild has left the chief, not his full SoulPoint, and no
  // environment is set. In other fights both sides get the same environment.
  if (FindChief(id))
    StageManager::FindBattle()->GuildRogueLikeBossReaminHp = LivesOfChief(id);
  else
    ours.Environment = theirs.Environment = FightOf(id).EnvironmentIds;
}

void SetMana(const BattleId& id, ArmyInstance& army) {
  // The enemy's rate isn't touched, nor is anybody's in other modes.
  if (id.IsGuildHerosWar() && army.IsPlayer) army.ResourceRate = ResourceRates.Find("onlyhero");
}

// A chief gets up a level higher each time. Nothing is told of the others.
std::string Progress() {
  const BattleInstance& battle = *StageManager::FindBattle();
  if (!battle.GuildRogueLikeBoss) return "";
  return engine::Language::Text("Guild/Boss/Level", {{"Value", engine::ToText(battle.GuildRogueLikeBossLv)}});
}

std::vector<BattleScore> Scores() {
  const BattleInstance& battle = *StageManager::FindBattle();
  if (!battle.GuildRogueLikeBoss) return {};
  return {{"Battle/Win/LastLevel", std::to_string(battle.GuildRogueLikeBossLv)},
          {"Battle/Win/Falls", std::to_string(battle.GuildRogueLikeBossSoul)}};
}

// An answer without a rogue-like part changes nothing. The map is taken from the answer's own id.
// The lives are taken over because a fight can change them; IsMove isn't set, as a fight doesn't
// by itself move the player.
void Update(const ::BattleEndRequest&, const ::BattleEndResponse& reply) {
  if (!reply.has_rougeresponse()) return;
  const ::RougeActionResponse& result = reply.rougeresponse();
  RougeLikeDataManager::Of(result.id()).OnUpdateActionResponse(result, {.IsChangeHp = true});
  RougeLikeRecords::AddRewards(reply.reward());
}

// Behind a chief of the guild's maps stands no tower.
ArmyInstance* FindLoser(const StageManager& stage) {
  // Names the enemy's army as the loser once its last unit is gone; null names nobody.
  return stage.CurrentBattle->GuildRogueLikeBoss && stage.EnemyArmy->Units().empty() ? stage.EnemyArmy.Get()
                                                                                     : nullptr;
}

// Designated initialisers have to follow the order in which the fields are declared, so a new hook
// must go in at its field's place.
const BattleMode fight(BattleType::RougeLike,
                       {.Rules = {.Row = &FindRow,
                                  .SetMana = &SetMana,
                                  .TimeLimit = [](const BattleId&) { return 300.f; },
                                  .Loser = &FindLoser},
                        .Title = &Title,
                        .Note = &Note,
                        .Enemies = &Enemies,
                        .Rewards = &Rewards,
                        .WhyNot = &WhyNot,
                        .MayJoin = &MayJoin,
                        .Prepare = &Prepare,
                        .Progress = &Progress,
                        .Scores = &Scores,
                        .End = &Update,
                        .Return = [](const BattleId& id) {
                          // ChapterId tells the guild's maps from the main one, so the player
                          // comes back to the map he fought on.
                          FeatureDoor::Enter(RougeLikeDataManager::DoorOf(id.ChapterId));
                        }});

}  // namespace

}  // namespace game
