#include "battle/sim/driver/BattleEvents.h"
#include "engine/core/Class.h"
#include "engine/ui/Button.h"
#include "engine/ui/Listener.h"
#include "features/tutorials/TutorialsManager.h"
#include "foundation/EventManager.h"
#include "foundation/GameUtils.h"
#include "model/PlayerArmy.h"
#include "model/PlayerNews.h"

namespace game {

namespace {

// Does its part of the present step when something happens. A class for each kind of event calls the test.
class BaseTutorialsResponser : public BaseTutorialsHandler {
 public:
  float delay = 0;  // seconds of game time
  FIELDS(BaseTutorialsHandler, delay)

  void TestResponser() {
    TutorialsManager& manager = *TutorialsManager::Instance();
    auto passer = std::ranges::find(TutorialsPassers, manager.Current(), &TutorialsPasser::Id);
    if (!TutorialsManager::Running() || !IsOn() || passer == TutorialsPassers.end() ||
        !passer->condition->Check(*this))
      return;
    if (delay <= 0) return manager.ExecuteAction(*this, *passer);
    manager.WaitFor(delay);
    GameUtils::DelayCall(this, delay, {this, [this, passer, count = manager.StepCount()] {
                                         TutorialsManager& present = *TutorialsManager::Instance();
                                         if (present.StepCount() == count && passer->condition->Check(*this))
                                           present.ExecuteAction(*this, *passer);
                                       }});
  }
};

// Before its object acts on the click.
class TutorialsClickResponser final : public BaseTutorialsResponser {
 public:
  void OnStart() override {
    if (auto* button = Find<engine::ui::Button>())
      button->OnClick.AddInFront({this, [this] { TestResponser(); }});
    else
      engine::ui::Listener::Of(Host())->OnClick.AddInFront(
          {this, [this](engine::SceneObject*) { TestResponser(); }});
  }
};
REGISTER(TutorialsClickResponser)

class TutorialsPressResponser final : public BaseTutorialsResponser {
 public:
  bool Down = true, Up = false;  // either hears the beginning of a press
  FIELDS(BaseTutorialsResponser, Down, Up)

  void OnStart() override {
    engine::ui::Listener::Of(Host())->OnPress.AddInFront({this, [this](engine::SceneObject*, bool isPressed) {
                                                            if (isPressed && (Down || Up)) TestResponser();
                                                          }});
  }
};
REGISTER(TutorialsPressResponser)

class TutorialsGameStartResponser final : public BaseTutorialsResponser {
 public:
  void OnCreate() override {
    EventManager::AddListener<GameStartedEvent, &TutorialsGameStartResponser::TestResponser>(this);
  }
};
REGISTER(TutorialsGameStartResponser)

class TutorialsHandleCommandResponser final : public BaseTutorialsResponser {
 public:
  std::string cmd;  // of a command or a push
  FIELDS(BaseTutorialsResponser, cmd)

  void OnCreate() override {
    PlayerNews::Applied() += {this, [this](const std::string& name) {
                                if (name == cmd) TestResponser();
                              }};
  }
};
REGISTER(TutorialsHandleCommandResponser)

// Also when its object appears during the step.
class TutorialsStepStartResponser final : public BaseTutorialsResponser {
 public:
  void OnCreate() override {
    TutorialsManager::Instance()->OnStepStart += {this, [this] { TestResponser(); }};
  }
  void OnEnable() override {
    GameUtils::DelayFrameCall(this, 1, {this, [this] { TestResponser(); }});
  }
};
REGISTER(TutorialsStepStartResponser)

class TutorialsUnitIntoSquadResponser final : public BaseTutorialsResponser {
 public:
  void OnCreate() override {
    EventManager::AddListener<PlayerArmyUpdatedEvent, &TutorialsUnitIntoSquadResponser::TestResponser>(this);
  }
};
REGISTER(TutorialsUnitIntoSquadResponser)

}  // namespace

}  // namespace game
