#pragma once

#include <map>
#include <typeindex>

#include "engine/core/Callback.h"
#include "foundation/Singleton.h"
#include "ui/IHudParent.h"

namespace game {

class AbstractTopHud;
class AbstractUIView;

// What happens to the state that is left.
struct GameStateTransitionOption {
  bool DestroyViewOnExit = true;
  bool MemoryClearOnExit = true;
  bool ResetPoolOnExit = true;
  bool ClearCachedStates = true;
  engine::Callback<> OnDone = nullptr;  // once the new state has been entered
};

// One of the screens between which the game changes: the title, the lobby, the battle. It names its view and
// its top bar, which are made when they are first needed.
class AbstractGameState : public engine::Object, public IHudParent {
 public:
  virtual std::string ViewTemplateName() const = 0;
  virtual std::string HudTemplateName() const { return ""; }
  virtual std::string GetStateName() const = 0;
  virtual void OnBackPressed() = 0;
  virtual bool CanSaveData() const { return true; }
  virtual bool CanClearCacheOnLowMemory() const { return true; }
  virtual engine::Routine OnExit(GameStateTransitionOption transition);

  AbstractUIView* View();
  AbstractTopHud* TopHud();
  void HideHUD() { SetHudActive(false); }
  void UnhideHUD() { SetHudActive(true); }

 private:
  friend class GameStateManager;
  void OnEnter();
  void Cleanup(const GameStateTransitionOption& options);
  void DestroyScreen(AbstractGameState* exiting);
  void SetHudActive(bool active);

  engine::Ref<AbstractUIView> m_View;
  engine::Ref<AbstractTopHud> m_TopHud;
};

// The game is always in one state: GameStateManager::SwitchToState<MainScreenState>().
class GameStateManager final : public Singleton<GameStateManager> {
 public:
  // Nothing happens when it is the present one. A switch that is asked for during another one follows it.
  template <class T>
  static void SwitchToState(GameStateTransitionOption options = {}) {
    Switch({typeid(T), [] { return static_cast<AbstractGameState*>(new T); }, std::move(options)});
  }
  static bool IsTransitioning();

  // None without a manager, and before the first state has been entered.
  static AbstractGameState* CurrentState();
  static AbstractUIView* GetCurrentView();
  static AbstractTopHud* GetCurrentTopHud();
  static bool CanSaveData();

  void OnCreate() override;
  void OnUpdate() override;

 private:
  friend class AbstractGameState;
  struct Change {
    std::type_index Type;
    AbstractGameState* (*Make)();
    GameStateTransitionOption Options;
  };
  static void Switch(Change change);
  engine::Routine MakeChanges();
  void Enter(const Change& change);
  void CleanUpCachedStates(AbstractGameState* exiting);
  void OnLowMemory();

  engine::Ref<AbstractGameState> m_Current;
  std::map<std::type_index, engine::Ref<AbstractGameState>> m_Cached;
  std::vector<Change> m_Changes;  // the first one is under way
};

}  // namespace game
