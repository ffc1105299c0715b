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
// its top bar, which are made when they are first needed:
//   class BigMapState final : public AbstractGameState {
//    public:
//     BigMapState() : AbstractGameState("big_map", "BigMapView", "BigMapTopHud") {}
//   };
class AbstractGameState : public engine::Object, public IHudParent {
 public:
  // A state without a top bar names none.
  AbstractGameState(std::string name, std::string view, std::string topHud = "")
      : m_Name(std::move(name)), m_ViewTemplate(std::move(view)), m_HudTemplate(std::move(topHud)) {}

  // For the log.
  const std::string& GetStateName() const { return m_Name; }
  const std::string& ViewTemplateName() const { return m_ViewTemplate; }
  const std::string& HudTemplateName() const { return m_HudTemplate; }

  // The device's back key does what the way back in the top bar does.
  virtual void OnBackPressed();
  virtual bool CanSaveData() const { return true; }
  virtual bool CanClearCacheOnLowMemory() const { return true; }
  virtual engine::Routine OnExit(GameStateTransitionOption transition);

  bool HasView() const { return FindViewTemplate() != nullptr; }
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
  engine::SceneObject* FindViewTemplate() const;

  const std::string m_Name, m_ViewTemplate, m_HudTemplate;
  engine::Ref<AbstractUIView> m_View;
  engine::Ref<AbstractTopHud> m_TopHud;
};

// The game is always in one state: GameStateManager::SwitchToState<MainScreenState>().
class GameStateManager final : public Singleton<GameStateManager> {
 public:
  // Nothing happens when it is the present one. A switch that is asked for during another one follows it.
  // Players see it behind an effect: TransitionEffectManager::ChangeState.
  template <class T>
  static void SwitchToState(GameStateTransitionOption options = {}) {
    Switch(new T, std::move(options));
  }
  // By the name of a class that is registered.
  static void SwitchToState(const std::string& className);
  // Back to the title.
  static void ReloadCurrentState();
  static bool Transitioning();

  // None without a manager, and before the first state has been entered.
  static AbstractGameState* CurrentState();
  static AbstractUIView* GetCurrentView();
  static AbstractTopHud* GetCurrentTopHud();
  static bool CanSaveData();

  void OnCreate() override;
  void OnUpdate() override;
  void OnDestroy() override;

 private:
  friend class AbstractGameState;
  struct Change {
    engine::Ref<AbstractGameState> Next;
    GameStateTransitionOption Options;
  };
  // Takes over the new state.
  static void Switch(AbstractGameState* next, GameStateTransitionOption options);
  engine::Routine MakeChanges();
  void Enter(const Change& change);
  void CleanUpCachedStates(AbstractGameState* exiting);
  void OnLowMemory();

  engine::Ref<AbstractGameState> m_Current;
  std::map<std::type_index, engine::Ref<AbstractGameState>> m_Cached;
  std::vector<Change> m_Changes;  // the first one is under way
};

}  // namespace game
