#include "app/AutoPlayer.h"

#include <random>

#include "app/Choices.h"
#include "app/MemoryReport.h"
#include "app/Showcase.h"
#include "battle/actions/EnemyAiInstance.h"
#include "battle/sim/driver/StageManager.h"
#include "engine/core/Clock.h"
#include "engine/core/Format.h"
#include "engine/core/Static.h"
#include "engine/draw/Input.h"
#include "features/squad/EditSquadView.h"
#include "foundation/TimeManager.h"
#include "foundation/VideoManager.h"
#include "ui/DialogManager.h"

using namespace engine;
using namespace game;

namespace app {

namespace {

constexpr float Haste = 8;
constexpr int FramesBetweenTaps = 40;

Static<bool> isOver;

bool IsFighting() {
  const StageManager& stage = *StageManager::Instance();
  return stage.FindBattle() && stage.FindBattle()->IsRunning;
}

// False while a battle is halted for a lesson or a dialog: moves would be ignored.
bool IsGoingOn() {
  return IsFighting() && Clock::TimeScale() > 0;
}

// Once in each frame.
void LetArmyFight() {
  StageManager& stage = *StageManager::Instance();
  if (IsGoingOn() && !stage.PlayerAi->Enable()) stage.Play(PlayerMoveKind::AutoPlayOn);
}

class Player {
 public:
  // Once in each frame.
  void Act() {
    VideoManager& videos = *VideoManager::Instance();
    if (videos.videoPlayer && videos.videoPlayer->IsPlaying()) videos.SkipCurClip();
    bool isFighting = IsFighting();
    LetArmyFight();
    if (m_WasFighting && !isFighting) ReportMemory(Format("{0} battles", ++m_Battles));
    m_WasFighting = isFighting;
    if (m_Touched) {
      Input::Release(1, *m_Touched);
      m_Touched.reset();
    } else if (Clock::FrameCount() % FramesBetweenTaps == 0 && Showcase::IsInGame()) {
      Tap(IsGoingOn());
    }
  }
  int Battles() const { return m_Battles; }

 private:
  void Tap(bool isFighting) {
    std::vector<Choice> choices = Choices();
    auto next = std::ranges::find_if(choices, &Choice::IsNextStep);
    // While the army fights by itself there is little to do.
    bool isCurious = next == choices.end() ? !isFighting || m_Random() % 8 == 0 : m_Random() % 4 == 0;
    if (isCurious && !choices.empty()) next = choices.begin() + m_Random() % choices.size();
    // In a window that sells, each next step is to buy once more.
    constexpr int patience = 60, wayBack = 10;
    m_TapsWithoutBattle = isFighting ? 0 : m_TapsWithoutBattle + 1;
    const bool isLost = m_TapsWithoutBattle % (patience + wayBack) > patience;
    // Closes the editor of squads at once: random taps there would take the tower out, and without one it
    // doesn't close.
    if (isLost || DialogManager::FindDialog<EditSquadView>())
      next = std::ranges::find_if(choices,
                                  [](const Choice& choice) { return choice.Object->Name() == "Close"; });
    if (next != choices.end()) {
      m_Touched = next->Place;
      Input::Press(1, *m_Touched);
    } else if (isLost && DialogManager::CurrentDialog()) {
      // Something lies in the middle of the only thing to tap.
      Input::SetKey({Key::Escape}, true);
      Input::SetKey({Key::Escape}, false);
    }
  }

  std::mt19937 m_Random;
  std::optional<Vector2> m_Touched;
  bool m_WasFighting = false;
  int m_Battles = 0, m_TapsWithoutBattle = 0;
};

Routine Play(Callback<bool(const Player&)> isDone) {
  Player player;
  TimeManager::RequestTimeScale(StageManager::Instance(), Haste);
  for (; !isDone(player); co_await NextFrame()) player.Act();
  *isOver = true;
}

Routine FightAllBattles() {
  for (;; co_await NextFrame()) {
    LetArmyFight();
    TimeManager::RequestTimeScale(StageManager::Instance(), IsFighting() ? Haste : 1);
  }
}

}  // namespace

void AutoPlayer::PlayUntil(const std::string& name) {
  DialogManager::Instance()->StartRoutine(
      Play({Nobody, [name](const Player&) { return Showcase::IsOpen(name); }}));
}

void AutoPlayer::PlayBattles(int count) {
  DialogManager::Instance()->StartRoutine(
      Play({Nobody, [count](const Player& player) { return player.Battles() >= count; }}));
}

void AutoPlayer::FightFast() {
  DialogManager::Instance()->StartRoutine(FightAllBattles());
}

bool AutoPlayer::IsOver() {
  return *isOver;
}

}  // namespace app
