/*
 * Turns a battle into a text that can be fought again, and back. Take copies the setup, the
 * player's moves and a hash of the end from the StageManager; Write and Read carry them to JSON
 * and back under the same keys. Play builds the battle anew, feeds the moves in at their steps and
 * ends with a Take of its own, so that two recordings can be compared as text. Both work on the
 * one StageManager, so a battle has to be recorded before another is played.
 */
#include "battle/report/BattleRecording.h"

#include "battle/report/RecordedArmy.h"
#include "battle/sim/PvEBattlePrototype.h"
#include "battle/sim/UnitPrototype.h"
#include "battle/sim/driver/BattleRules.h"
#include "battle/sim/driver/StageManager.h"
#include "battle/sim/unit/UnitInstance.h"
#include "engine/core/Format.h"
#include "engine/scene/Battle.h"

namespace game {

using engine::Json;

// Each value is folded in by an xor with its 32 bits and a multiplication that wraps at 64 bits.
// So the order counts: the player's army comes before the enemy's, and units come as their list
// has them. Bits are taken, not rounded values, so even the smallest drift of a float shows.
uint64_t HashOfBattle(uint64_t earlier) {
  uint64_t hash = earlier;
  auto add = [&hash](float value) { hash = (hash ^ std::bit_cast<uint32_t>(value)) * 0x100000001B3; };
  const StageManager& stage = *StageManager::Instance();
  for (const ArmyInstance* army : {stage.PlayerArmy.Get(), stage.EnemyArmy.Get()}) {
    add(army->CurrentResources);
    for (const auto& unit : army->Units()) {
      if (!unit || !unit->View()) continue;
      add(static_cast<float>(unit->Prototype->IntBaseUnitId));
      add(unit->PositionX());
      add(unit->Life());
    }
  }
  return hash;
}

static std::string TextOf(uint64_t hash) {
  return engine::Format("{0:X16}", hash);
}

BattleRecording BattleRecording::Take() {
  const StageManager& stage = *StageManager::Instance();
  const BattleInstance& battle = *stage.CurrentBattle;
  BattleRecording recording;
  recording.Id = battle.Id;
  // The addresses are compared, not only the ids: a row from elsewhere may bear the id of a story
  // row. Then Battle stays empty, and Play finds the row by the Id.
  if (PvEBattles.Find(battle.Prototype.Id) == &battle.Prototype) recording.Battle = battle.Prototype.Id;
  recording.Seed = stage.Seed;
  recording.Difficulty = battle.Difficulty;
  recording.Player = WriteArmy(*stage.PlayerArmy);
  recording.Enemy = WriteArmy(*stage.EnemyArmy);
  recording.Races = Json::NewObject();
  for (const auto& [race, level] : battle.RacialLevels) recording.Races.Set(engine::NameOf(race), level);
  recording.BossLives = battle.GuildRogueLikeBossReaminHp;
  recording.Moves = battle.Moves;
  recording.Steps = engine::Battle::Current()->StepCount();
  recording.State = TextOf(HashOfBattle());
  return recording;
}

// The battle is built before the armies, because ReadArmy asks the present battle for its kind and
// hands it the fragments of the cards. Racial levels and boss lives are in place before BuildField
// and StartGame.
BattleRecording BattleRecording::Play() const {
  const AbstractBattlePrototype* row = Battle.empty() ? BattleRules::FindRow(Id) : PvEBattles.Find(Battle);
  if (!row) throw engine::EngineException("there is no battle " + Battle + " " + Id.ToText());
  StageManager& stage = *StageManager::Instance();
  stage.BuildBattle(Id, *row, Difficulty, Seed);
  stage.CurrentBattle->RacialLevels = {};
  for (const auto& [race, level] : Races.Members())
    stage.CurrentBattle->RacialLevels.Set(engine::ParseEnum<Race>(race), level.AsInt());
  stage.CurrentBattle->GuildRogueLikeBossReaminHp = BossLives;
  stage.SetArmies(ReadArmy(Player, true), ReadArmy(Enemy, false));
  stage.BuildField();
  stage.StartGame();
  engine::Battle& battle = *engine::Battle::Current();
  auto move = Moves.begin();
  uint64_t course = HashOfBattle();
  // A move goes in right before the step it is numbered with: one of step 31 is played while
  // StepCount() is 30. The iterator never turns back, so Moves has to be sorted by step.
  while (battle.StepCount() < Steps) {
    for (; move != Moves.end() && move->Step <= battle.StepCount() + 1; ++move)
      stage.Play(move->Kind, move->Value);
    battle.Step();
    course = HashOfBattle(course);
  }
  BattleRecording played = Take();
  // State covers the end alone; this hash has been carried on from the start through each step, so
  // it also differs when two fights part and meet again.
  played.Course = TextOf(course);
  return played;
}

BattleRecording BattleRecording::Read(std::string_view text) {
  Json json = Json::Parse(text);
  BattleRecording recording;
  recording.Id = {engine::ParseEnum<BattleType>(json.Text("type")), json.Int("chapter"), json.Int("area"),
                  json.Int("stage")};
  recording.Battle = json.Text("battle");
  // The seed is kept as text, since a double holds whole numbers exactly only up to 2^53 and the
  // seed may use all 64 bits.
  recording.Seed = std::strtoull(json.Text("seed").c_str(), nullptr, 10);
  recording.Difficulty = json.Float("difficulty");
  recording.Player = json["player"];
  recording.Enemy = json["enemy"];
  recording.Races = json["races"];
  recording.BossLives = json.Int("bossLives");
  for (const Json& move : json["moves"])
    recording.Moves.push_back(
        {engine::ParseEnum<PlayerMoveKind>(move.Text("do")), move.Float("with"), move.Int("step")});
  recording.Steps = json.Int("steps");
  recording.State = json.Text("state");
  recording.Course = json.Text("course");
  return recording;
}

std::string BattleRecording::Write() const {
  Json moves = Json::NewList();
  for (const PlayerMove& move : Moves)
    moves.Add(
        Json::NewObject({{"step", move.Step}, {"do", engine::NameOf(move.Kind)}, {"with", move.Value}}));
  Json json = Json::NewObject({{"type", engine::NameOf(Id.Type)},
                               {"chapter", Id.ChapterId},
                               {"area", Id.AreaId},
                               {"stage", Id.StageId},
                               {"battle", Battle},
                               {"seed", std::to_string(Seed)},
                               {"difficulty", Difficulty},
                               {"player", Player},
                               {"enemy", Enemy},
                               {"races", Races},
                               {"bossLives", BossLives},
                               {"moves", moves},
                               {"steps", Steps},
                               {"state", State}});
  // A recording fresh from Take has no course, and then the key is left out.
  if (!Course.empty()) json.Set("course", Course);
  return json.Write() + "\n";
}

}  // namespace game
