#include "app/Showcase.h"

#include "battle/sim/driver/StageManager.h"
#include "engine/core/Clock.h"
#include "engine/core/Static.h"
#include "engine/core/Text.h"
#include "features/battleprep/BattleCommands.h"
#include "gallery/DialogSample.h"
#include "model/FormationData.h"
#include "model/PlayerData.h"
#include "platform/TessilSDKDefinition.h"
#include "ui/DialogManager.h"

namespace app {

namespace {

constexpr int FramesToSettle = 150;

engine::Static<bool> isWaiting;
engine::Static<int> settledAt;  // the number of a frame; 0 while nothing is open

engine::Routine OpenWhenLoggedIn(std::string dialog) {
  while (game::TessilSDKDefinition::GameState() != game::EGameState::GAMING) co_await engine::NextFrame();
  gallery::AnyDialogSample::Show(game::DialogManager::PopDialog(dialog));
  *settledAt = engine::Clock::FrameCount() + FramesToSettle;
}

engine::Routine FightWhenLoggedIn(game::BattleId id) {
  while (game::TessilSDKDefinition::GameState() != game::EGameState::GAMING) co_await engine::NextFrame();
  const auto& formations = game::PlayerData::Get().Formation();
  game::StartBattle(id, formations.begin()->second->HeroIDS);
  while (!game::StageManager::FindBattle() || !game::StageManager::FindBattle()->IsRunning)
    co_await engine::NextFrame();
  *isWaiting = false;
}

}  // namespace

void Showcase::Open(const std::string& dialog) {
  game::DialogManager::Instance()->StartRoutine(OpenWhenLoggedIn(dialog));
}

void Showcase::Fight(const std::string& battle) {
  std::vector<std::string> numbers = engine::Split(battle, "-");
  if (numbers.size() != 3) throw engine::ArgumentError("A battle is given as 1-1-2, not '" + battle + "'.");
  *isWaiting = true;
  game::DialogManager::Instance()->StartRoutine(FightWhenLoggedIn(
      {game::BattleType::Story, std::stoi(numbers[0]), std::stoi(numbers[1]), std::stoi(numbers[2])}));
}

bool Showcase::IsWaiting() {
  return *isWaiting;
}

bool Showcase::HasSettled() {
  return *settledAt > 0 && engine::Clock::FrameCount() >= *settledAt;
}

}  // namespace app
