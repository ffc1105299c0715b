/*
 * Plays battles of the challenge modes with a simulated player, at levels relative to those a
 * challenge is meant for. ReadChallenges takes the challenges from a file, and Fight lists the
 * cards of both sides with CardsOf and EnemiesOf. ArmyOf makes armies of these lists by way of
 * BattleHero messages, and PlayToEnd plays and measures. ArmyOf asks the StageManager for the type
 * of the present battle, so BuildBattle has to come first.
 */
#include "simulator/Challenges.h"

#include "battle.pb.h"
#include "battle/modes/BattleMode.h"
#include "battle/sim/driver/StageManager.h"
#include "engine/io/Files.h"
#include "engine/io/Json.h"
#include "features/arena/ArenaPvPBattleManager.h"
#include "features/arena/ArenaPvPBattlePrototype.h"
#include "features/arena/ArenaRobotPrototype.h"
#include "features/challenges/MonsterCards.h"
#include "features/familymatters/CampChallengeBattlePrototype.h"
#include "features/guildboss/GuildBossPrototype.h"
#include "features/houserules/FunnyChallengeBattlePrototype.h"
#include "features/longwayround/EndLessModePrototype.h"
#include "features/somebodylarge/BossLevelPrototype.h"
#include "features/stairs/TowerChallengeBattlePrototype.h"
#include "features/todaystrouble/DailyPvePrototype.h"
#include "model/PlayerArmy.h"
#include "model/UnitSkinPrototype.h"

namespace simulator {

using namespace game;

namespace {

// Each type reads the numbers of the id in its own way, to find its row. Defeats weaken the
// enemies of Tower, CampChallenge, Funny and DailyStory; Endless, the two bosses and Arena stay
// the same however often one has lost.
std::vector<StoryEnemy> EnemiesOf(const ChallengeAims& challenge, int defeats) {
  const int help = ChallengeHelpAfter(defeats);
  const BattleId& id = challenge.Id;
  switch (id.Type) {
    case game::BattleType::Tower:
      return Weakened(TowerEnemies(TowerChallengeBattleDatas[id.ChapterId]), help);
    case game::BattleType::CampChallenge:
      return Weakened(CampEnemies(*FindCampChallengeBattlePrototype(id.ChapterId, id.AreaId)), help);
    case game::BattleType::Funny:
      // Takes the area before the chapter, the other way round than the camp above.
      return Weakened(FunnyEnemies(*FinFunnyChallengeBattlePrototype(id.AreaId, id.ChapterId)), help);
    case game::BattleType::DailyStory:
      // These enemies depend on the player's level and stars, which are read straight from Squad
      // and not through SquadFor. So the file must give both for a daily challenge, or at()
      // throws.
      return Weakened(DailyEnemies(DailyPveDatas[id.ChapterId], challenge.Squad.at(0), challenge.Squad.at(1)),
                      help);
    case game::BattleType::Endless:
      return EndlessEnemies(id.ChapterId);
    case game::BattleType::Boss: {
      const BossLevelPrototype& boss = BossLevelDatas[id.ChapterId];
      return {{boss.Hero, boss.Level, boss.Stars}};
    }
    case game::BattleType::GuildBoss: {
      // The same row for every challenge of this type, whatever its id says.
      const GuildBossPrototype& boss = GuildBossPrototypeDatas[1];
      return {{boss.Tower, boss.Level, boss.Stars}};
    }
    case game::BattleType::Arena: {
      // The chapter leads to a robot. He gives one level and one star count for all his cards, and
      // the battle he points to gives the formation.
      const ArenaRobotPrototype& robot = ArenaRobotDatas[ArenaPvPBattleManager::RobotId(id.ChapterId)];
      std::vector<StoryEnemy> cards;
      for (const std::string& card : ArenaPvPBattleDatas[robot.PvpBattleId].Formation)
        cards.push_back({card, robot.Level, robot.Star});
      return cards;
    }
    default:
      throw engine::ArgumentError("no challenge: " + id.ToText());
  }
}

// All cards share one level and one star count. A squad of 20 and 3 at two levels below gives
// level 18 with 3 stars: levelsAbove moves only the level, which stays at 1 or more.
std::vector<StoryEnemy> CardsOf(const ChallengeAims& challenge, int levelsAbove) {
  const std::vector<int> squad = SquadFor(challenge);
  const int level = std::max(squad.at(0) + levelsAbove, 1), star = squad.at(1);
  std::vector<StoryEnemy> cards = {{challenge.Tower, level, star}, {challenge.Hero, level, star}};
  for (const std::string& soldier : challenge.Soldiers) cards.push_back({soldier, level, star});
  return cards;
}

// Whose enemies have the skins that their stars bring.
bool BringsSkins(game::BattleType type) {
  using enum game::BattleType;
  return type == Tower || type == CampChallenge || type == Funny || type == DailyStory;
}

// As the server would send them.
engine::Pin<ArmyInstance> ArmyOf(const std::vector<StoryEnemy>& cards, bool isPlayer,
                                 const ArmySupport& support = {}) {
  constexpr int usual = 4;
  const game::BattleType type = StageManager::FindBattle()->Id.Type;
  Messages<::BattleHero> heroes;
  for (const StoryEnemy& card : cards) {
    ::BattleHero& hero = *heroes.Add();
    // The card has already been added when the size is read, so the ids count from 1 within each
    // army.
    hero.set_herouuid(heroes.size());
    hero.set_configid(card.Unit);
    hero.set_level(card.Level);
    hero.set_star(card.Star);
    const std::vector<int> skins = GetSkinIDList(card.Star);
    if (!isPlayer && BringsSkins(type)) hero.mutable_skinidlist()->Assign(skins.begin(), skins.end());
  }
  const bool isEndless = type == game::BattleType::Endless;
  // The enemies of an endless battle may need more than the usual places: 7 cards make 7 kinds,
  // while 3 still make 4. Everybody else gets 4. The same number goes to the builder and to the
  // ArmyInstance, so that they agree.
  const int kinds = isEndless && !isPlayer ? std::max(heroes.size(), usual) : usual;
  return engine::Make<ArmyInstance>(StageManager::BuildPlayerArmyByBattleHeroes(heroes, kinds), isPlayer,
                                    support, kinds);
}

}  // namespace

std::vector<ChallengeAims> ReadChallenges(const std::string& file) {
  std::vector<ChallengeAims> challenges;
  for (const engine::Json& row : engine::Json::Parse(engine::Files::Read("sample/simulator/" + file))) {
    ChallengeAims& challenge = challenges.emplace_back();
    challenge.Name = row.Text("name");
    const engine::Json battle = row["battle"];
    // Numbers left out at the end count as 0, so a battle given as its type and 12 gets 12 and 0.
    auto number = [&battle](int place) { return place < battle.Size() ? battle.At(place).AsInt() : 0; };
    // The name must be one of BattleType's, or value() throws.
    challenge.Id = {engine::FindEnum<game::BattleType>(battle.At(0).AsText()).value(), number(1), number(2)};
    for (const engine::Json& number : row["squad"]) challenge.Squad.push_back(number.AsInt());
    challenge.Tower = row.Text("tower", "lanternkeep_01");
    challenge.Hero = row.Text("hero");
    for (const engine::Json& soldier : row["soldiers"]) challenge.Soldiers.push_back(soldier.AsText());
    // Wins go by the order of Contenders, not by their names as in the campaign's file. Fewer
    // numbers leave the rest at 0, and more than there are contenders make at() throw.
    for (int i = 0; const engine::Json& wins : row["wins"]) challenge.Wins.at(i++) = wins.AsInt();
    challenge.Seconds = row.Int("seconds");
  }
  return challenges;
}

// Level first, then stars, as CardsOf reads them. What the file says goes before what the battle's
// own row says.
std::vector<int> SquadFor(const ChallengeAims& challenge) {
  if (!challenge.Squad.empty()) return challenge.Squad;
  if (challenge.Id.Type == game::BattleType::Endless)  // a player's group, not that of today
    return EndLessModeDatas[challenge.Id.ChapterId].MeantFor;
  return BattleMode::Of(challenge.Id.Type).MeantFor(challenge.Id);
}

Outcome Fight(const ChallengeAims& challenge, int levelsAbove, Hand hand, uint64_t seed,
              const ArmySupport& support, int defeats) {
  StageManager& stage = *StageManager::Instance();
  stage.BuildBattle(challenge.Id, *StageManager::GetBattleConfigByBattleId(challenge.Id), 0, seed);
  // Support goes to the player's army alone, and defeats change only the enemy's.
  stage.SetArmies(ArmyOf(CardsOf(challenge, levelsAbove), true, support),
                  ArmyOf(EnemiesOf(challenge, defeats), false));
  return PlayToEnd(hand, seed);
}

}  // namespace simulator
