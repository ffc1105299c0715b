/*
 * Opens dialogs, screens, lessons and battles by name. Open and Fight start routines on the
 * DialogManager, which wait frame by frame until the title is past. They share two values with the
 * frame loop: one holds its count at 0 until a battle is there, the other names the frame from
 * which a picture can be taken. When both are asked for, the battle comes first and the names open
 * over it.
 */
#include "app/Showcase.h"

#include "battle/actions/EnemyAiInstance.h"
#include "battle/modes/BattleCommands.h"
#include "battle/sim/driver/BattleRules.h"
#include "battle/sim/driver/StageManager.h"
#include "engine/core/Clock.h"
#include "engine/core/Console.h"
#include "engine/core/Format.h"
#include "engine/core/Static.h"
#include "engine/core/Text.h"
#include "engine/io/Files.h"
#include "features/developer/BattleSimulationManager.h"
#include "features/developer/Simulation.h"
#include "features/older/onboarding/OnboardingScripts.h"
#include "features/squad/BattleSquad.h"
#include "features/tutorials/TutorialsManager.h"
#include "gallery/DialogSample.h"
#include "model/FormationData.h"
#include "model/PlayerData.h"
#include "settings/SettingUtil.h"
#include "startup/TitleScreenView.h"
#include "ui/DialogManager.h"
#include "ui/GlassPaneManager.h"

namespace app {

namespace {

// At 60 frames a second this is 2.5 seconds.
constexpr int FramesToSettle = 150;

engine::Static<bool> isWaiting;
engine::Static<int> settledAt;  // the number of a frame; 0 while nothing is open

// Finds out by trial what the name means: the ending "State" makes it a screen, then a lesson of
// that name is tried, and what is left must be a dialog.
engine::Routine OpenOne(std::string name) {
  if (name.ends_with("State")) {
    game::GameStateManager::SwitchToState(name);
    while (game::GameStateManager::Transitioning()) co_await engine::NextFrame();
  } else if (game::OnboardingScripts::Start(name)) {
    constexpr float longestDelay = 4;
    // Real time, as a lesson can halt the game's own.
    co_await engine::RealSeconds(longestDelay);
    if (!game::GlassPaneManager::Instance()->HasChild() && !game::DialogManager::CurrentDialog())
      engine::Console::Warning("\"" + name + "\" finds nothing to point at: its screen isn't open, or this " +
                               "player doesn't have the button yet.");
  } else {
    game::DialogManager::PopDialog(name);
    // It may have to wait for the screen, or refuse, as a victory without a battle does.
    engine::Ref<game::AbstractDialog> dialog;
    // Looked up anew in each frame, because the dialog may vanish while it waits; the loop then
    // ends with null, and no sample is shown.
    while ((dialog = game::DialogManager::GetDialogByName(name)) && !dialog->IsShowing())
      co_await engine::NextFrame();
    if (dialog) gallery::AnyDialogSample::Show(dialog);
  }
}

engine::Routine OpenWhenLoggedIn(std::vector<std::string> names) {
  while (!Showcase::IsInGame() || *isWaiting) co_await engine::NextFrame();
  game::TutorialsManager::MarkAllKnown();  // they would lie over it
  constexpr float battleBegins = 2;
  if (game::StageManager::FindBattle()) co_await engine::Seconds(battleBegins);
  // Each is awaited before the next begins. The frame to settle at is set after the last, so
  // HasSettled stays false until then.
  for (const std::string& name : names) co_await OpenOne(name);
  *settledAt = engine::Clock::FrameCount() + FramesToSettle;
}

// An unknown battle, a refusal and a running battle each clear isWaiting; if one didn't, the frame
// loop would stay at 0 and never reach the end of --frames.
engine::Routine FightWhenLoggedIn(game::BattleId id) {
  while (!Showcase::IsInGame()) co_await engine::NextFrame();
  if (!game::BattleRules::FindRow(id)) {
    *isWaiting = false;
    throw engine::ArgumentError("There is no battle " + id.ToText());
  }
  game::SettingUtil::SetPlayerInt(game::EPlayerSettingKey::PlayerAi, 1);
  const game::FormationData& squad = game::BattleSquad::Of(id);
  // A squad without a tower gives way to the player's first formation.
  game::StartBattle(
      id, squad.Tower() ? squad.MemberUuids() : game::PlayerData::Get().Formation().At(1)->MemberUuids(),
      {engine::Nobody, [id] {
         engine::Console::Error("There is no battle " + id.ToText() + " for this player now");
         *isWaiting = false;
       }});
  // The callback above clears isWaiting as well, which ends this loop when no battle is going to
  // come.
  while (*isWaiting && !(game::StageManager::FindBattle() && game::StageManager::FindBattle()->IsRunning))
    co_await engine::NextFrame();
  *isWaiting = false;
}

engine::Routine WatchWhenLoggedIn(std::string simulation) {
  while (!Showcase::IsInGame()) co_await engine::NextFrame();
  *isWaiting = false;
  // The flag is cleared before this, so frames count while the simulation is being watched, not
  // only after it.
  co_await game::BattleSimulationManager::Watch(game::Simulation::Read(simulation));
}

// "1-1-2" is a stage of the story, "Tower-7" a floor of the tower.
game::BattleId ReadBattle(const std::string& text) {
  std::vector<std::string> parts = engine::Split(text, "-");
  game::BattleId id;
  if (!engine::FindNumber<int>(parts.front())) {
    id.Type = engine::ParseEnum<game::BattleType>(parts.front());
    parts.erase(parts.begin());
  }
  // Filled from the left: "1-1-2" sets all three, while "Tower-7" has lost its first part to the
  // type and sets only ChapterId, to 7.
  int* numbers[] = {&id.ChapterId, &id.AreaId, &id.StageId};
  // More than three numbers are refused; with fewer, the rest keep their defaults.
  bool isRead = parts.size() <= std::size(numbers);
  for (size_t i = 0; isRead && i < parts.size(); ++i) {
    auto number = engine::FindNumber<int>(parts[i]);
    isRead = number.has_value();
    *numbers[i] = number.value_or(0);
  }
  if (!isRead) throw engine::ArgumentError("A battle is given as 1-1-2 or Tower-7, not '" + text + "'.");
  return id;
}

}  // namespace

void Showcase::Open(const std::vector<std::string>& names) {
  game::DialogManager::Instance()->StartRoutine(OpenWhenLoggedIn(names));
}

void Showcase::Fight(const std::string& battle) {
  // ReadBattle runs here, not in the routine, so a malformed text throws to the caller before
  // isWaiting is set.
  engine::Routine fight =
      engine::Files::Exists(battle) ? WatchWhenLoggedIn(battle) : FightWhenLoggedIn(ReadBattle(battle));
  *isWaiting = true;
  game::DialogManager::Instance()->StartRoutine(std::move(fight));
}

bool Showcase::IsOpen(const std::string& name) {
  // Compares the class of the object itself, not that of the pointer; null matches no name.
  auto isMeant = [&](const auto* shown) { return shown && game::ShortClassName(typeid(*shown)) == name; };
  return isMeant(game::DialogManager::CurrentDialog()) ||
         (isMeant(game::GameStateManager::CurrentState()) && !game::GameStateManager::Transitioning());
}

bool Showcase::IsInGame() {
  game::AbstractGameState* state = game::GameStateManager::CurrentState();
  // Also false between two screens, so callers that wait for it don't act in the middle of a
  // change.
  return state && !dynamic_cast<game::TitleScreenState*>(state) && !game::GameStateManager::Transitioning();
}

bool Showcase::IsWaiting() {
  return *isWaiting;
}

bool Showcase::HasSettled() {
  // With the last one open at frame 400, this turns true at 550.
  return *settledAt > 0 && engine::Clock::FrameCount() >= *settledAt;
}

}  // namespace app
