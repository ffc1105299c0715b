#pragma once

#include <optional>

#include "battle/view/CameraManipulator.h"
#include "engine/ui/Widgets.h"
#include "ui/AbstractUIView.h"
#include "ui/GameStateManager.h"

class BattleEndRequest;
class BattleEndResponse;

namespace game {

class SpeedToggleWidget;
class SyncHPBar;
struct GameEndedEvent;
struct GameLoadedEvent;
struct GameStartedEvent;
struct PlayerReviveEvent;
struct UnitDeadEvent;

class PlayStageState final : public AbstractGameState {
 public:
  PlayStageState() : AbstractGameState("battle", "GameStageView") {}

  // A paused battle has its own way out.
  void OnBackPressed() override;
  bool CanSaveData() const override;
  // What it holds, the battle needs.
  bool CanClearCacheOnLowMemory() const override { return false; }
  engine::Routine OnExit(GameStateTransitionOption transition) override;
};

// The screen of a battle. The driver has its battle and armies when it is shown; the rest is loaded then.
class GameStageView final : public AbstractUIView {
 public:
  engine::Ref<SyncHPBar> PlayerTowerBar, EnemyTowerBar;
  engine::Ref<engine::SceneObject> UpperPart, LowerPart;  // slide in
  engine::Ref<engine::SceneObject> PauseButton, AiButton, AiKey, AiLock, RelicAttrBtn;
  engine::Ref<SpeedToggleWidget> SpeedWidget;
  engine::Ref<engine::SceneObject> TowerAttackWarning;
  engine::Ref<engine::SceneObject> Alarm;      // while the player's tower suffers
  engine::Ref<engine::SceneObject> Tottering;  // in its bar, while little of it is left
  engine::Ref<engine::Localizer> AlarmText;
  engine::Ref<engine::SceneObject> Cameras, World;  // templates: the camera, and what goes with the fighters
  FIELDS(AbstractUIView, PlayerTowerBar, EnemyTowerBar, UpperPart, LowerPart, PauseButton, AiButton, AiKey,
         AiLock, RelicAttrBtn, SpeedWidget, TowerAttackWarning, Alarm, Tottering, AlarmText, Cameras, World)

  void OnPauseBtnClick();
  void OnAiBtnClick();
  void OnClickRelicAttrBtn();
  void OnClickTowerWarning();
  METHODS(AbstractUIView, OnPauseBtnClick, OnAiBtnClick, OnClickRelicAttrBtn, OnClickTowerWarning)

  void Activate(AbstractGameState* state) override;
  void Cleanup(AbstractGameState* state) override;
  void OnCovered(bool isCovered) override;
  void OnUpdate() override;
  void OnPause(bool isPaused) override;

  CameraManipulator* WorldCamera() const;
  // Something that the battle needs couldn't be loaded: it won't begin.
  bool HasFailed() const { return m_HasFailed; }
  // The device's back key.
  void OnBackPressed();

 private:
  engine::Routine Load();
  void HandleGameLoaded();
  void HandleGameStarted();
  void HandleRevive();
  static void CountBattle();
  void HandleUnitDead(const UnitDeadEvent& event);
  void HandleGameEnded(const GameEndedEvent& event);
  engine::Routine HandleSpectatorCamera();
  engine::Routine ShowFall(float x);
  engine::Routine ComeCloser(float x);
  engine::Routine Report();
  void SendReport();  // once
  engine::Routine EndPractice(bool isWon);
  engine::Routine ShowEnd(::BattleEndRequest report, ::BattleEndResponse reply);

  void SetPlayerAiState(bool isOn);
  void ShowRoad();
  void ShowHud(bool isShown);
  void ShowCards(bool areShown);
  // Their life, from now on.
  void ShowTowers();
  void WatchTower();

  engine::Ref<engine::SceneObject> m_Camera, m_World, m_Scenery;
  bool m_HasFailed = false;
  bool m_IsAiOn = false;
  float m_TowerLife = 0;  // the least that it has had
  // In game time.
  double m_LastTowerHit = 0, m_LastTowerLook = 0;
  std::optional<double> m_BellBegan;  // it rings once
  double m_EndAt = 0;  // in real time: until then the player looks at how it ended
  bool m_IsReported = false;
};

}  // namespace game
