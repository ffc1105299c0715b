#include "battle/report/BattleRecording.h"

#include "battle/sim/PvEBattlePrototype.h"
#include "battle/sim/UnitPrototype.h"
#include "battle/sim/driver/StageManager.h"
#include "battle/sim/unit/UnitInstance.h"
#include "engine/core/Format.h"
#include "engine/io/Json.h"
#include "engine/scene/Battle.h"

namespace game {

using engine::Json;

namespace {

Json WriteArmy(const ArmyPrototype& army) {
  Json cards = Json::NewObject();
  for (size_t i = 0; i < army.Units.size(); ++i)
    if (!army.Units[i].empty()) cards.Set(army.Units[i], army.UnitLevels[i]);
  Json json =
      Json::NewObject({{"soldiers", cards}, {"tower", army.TowerUnit}, {"towerLevel", army.TowerLevel}});
  if (!army.HeroUnit.empty()) {
    json.Set("hero", army.HeroUnit);
    json.Set("heroLevel", army.HeroLevel);
  }
  return json;
}

ArmyPrototype ReadArmy(const Json& json) {
  ArmyPrototype army;
  size_t place = 0;
  for (const auto& [unit, level] : json["soldiers"].Members()) {
    if (place == army.Units.size()) break;
    army.Units[place] = unit;
    army.UnitLevels[place++] = level.AsInt();
  }
  army.TowerUnit = json.Text("tower");
  army.TowerLevel = json.Int("towerLevel", 1);
  army.HeroUnit = json.Text("hero");
  army.HeroLevel = json.Int("heroLevel", 1);
  return army;
}

}  // namespace

uint64_t HashOfBattle() {
  uint64_t hash = 0xCBF29CE484222325;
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

BattleRecording BattleRecording::Take() {
  const StageManager& stage = *StageManager::Instance();
  BattleRecording recording;
  recording.Battle = stage.CurrentBattle->Prototype.Id;
  recording.Seed = stage.Seed;
  recording.Player = stage.PlayerArmy->Prototype;
  recording.Enemy = stage.EnemyArmy->Prototype;
  recording.Moves = stage.CurrentBattle->Moves;
  recording.Steps = engine::Battle::Current()->StepCount();
  recording.State = engine::Format("{0:X16}", HashOfBattle());
  return recording;
}

void BattleRecording::Play() const {
  const PvEBattlePrototype* row = PvEBattles.Find(Battle);
  if (!row) throw engine::EngineException("there is no battle " + Battle);
  StageManager& stage = *StageManager::Instance();
  stage.BuildBattle({BattleType::Story, 0, 0, 0}, *row, 0, Seed);
  stage.SetArmies(engine::Make<ArmyInstance>(Player, true), engine::Make<ArmyInstance>(Enemy, false));
  stage.BuildField();
  stage.StartGame();
  engine::Battle& battle = *engine::Battle::Current();
  auto move = Moves.begin();
  while (battle.StepCount() < Steps) {
    for (; move != Moves.end() && move->Step <= battle.StepCount() + 1; ++move)
      stage.Play(move->Kind, move->Value);
    battle.Step();
  }
}

BattleRecording BattleRecording::Read(std::string_view text) {
  Json json = Json::Parse(text);
  BattleRecording recording;
  recording.Battle = json.Text("battle");
  recording.Seed = std::strtoull(json.Text("seed").c_str(), nullptr, 10);
  recording.Player = ReadArmy(json["player"]);
  recording.Enemy = ReadArmy(json["enemy"]);
  for (const Json& move : json["moves"])
    recording.Moves.push_back(
        {engine::FindEnum<PlayerMoveKind>(move.Text("do")).value_or(PlayerMoveKind::SpawnUnit),
         move.Float("with"), move.Int("step")});
  recording.Steps = json.Int("steps");
  recording.State = json.Text("state");
  return recording;
}

std::string BattleRecording::Write() const {
  Json moves = Json::NewList();
  for (const PlayerMove& move : Moves)
    moves.Add(
        Json::NewObject({{"step", move.Step}, {"do", engine::NameOf(move.Kind)}, {"with", move.Value}}));
  return Json::NewObject({{"battle", Battle},
                          {"seed", std::to_string(Seed)},
                          {"player", WriteArmy(Player)},
                          {"enemy", WriteArmy(Enemy)},
                          {"moves", moves},
                          {"steps", Steps},
                          {"state", State}})
             .Write() +
         "\n";
}

}  // namespace game
