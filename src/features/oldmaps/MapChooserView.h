#pragma once

#include "engine/ui/Widgets.h"
#include "ui/AbstractTopHud.h"
#include "ui/AbstractUIView.h"
#include "ui/GameStateManager.h"

namespace game {

struct BattleSave;

// The maps of a gate.
class MapChooserState final : public AbstractGameState {
 public:
  MapChooserState()
      : AbstractGameState("world_map", "UI/Screen/MapChooserView", "UI/TopHud/MapChooserTopHud") {}
};

// The old maps on a line, and the gate to the next ones behind them. Beside the map in the middle stands a
// figure that belongs to it.
class MapChooserView final : public AbstractUIView {
 public:
  engine::Ref<engine::ui::ScrollView> Line;
  engine::Ref<engine::ui::Grid> Entries;  // the maps in their order, then the gate
  engine::Ref<engine::ui::CenterOnChild> Center;
  engine::Ref<engine::SceneObject> AtMap, AtGate;
  engine::Ref<engine::SceneObject> BattleButton;
  engine::Ref<engine::Localizer> MapSpeech, GateName, GateSpeech;
  engine::Ref<engine::ui::Button> GoThroughButton;
  FIELDS(AbstractUIView, Line, Entries, Center, AtMap, AtGate, BattleButton, MapSpeech, GateName, GateSpeech,
         GoThroughButton)

  void OnBattle();
  void OnGoThrough();
  METHODS(AbstractUIView, OnBattle, OnGoThrough)

  void Activate(AbstractGameState* state) override;
  void Cleanup(AbstractGameState*) override {}
  void Refresh() override;

  // To where the next battle is, once the player has seen what he has won.
  void GoOnSoon();

 private:
  void SetupMaps();
  void OnCentered(engine::SceneObject* entry);
  bool IsGate(const engine::SceneObject* entry) const;
  // Where the player goes on: the map with a chest that waits for him or with his next battle, or the gate.
  engine::SceneObject* NextEntry() const;
  // On the map in the middle: the next one, or else one with a star left. None where he has yet to come, or
  // where he has all of them.
  const BattleSave* BattleHere() const;
  void ShowMaps(bool areShown);
  void ShowGate(bool isShown);
  void ShowAtOnce(const engine::SceneObject* entry);
  engine::Routine GoOn();
  void EnterPortal();
  engine::Routine GateReset();

  engine::RoutineHandle m_GoingOn;
};

class MapChooserTopHud final : public AbstractTopHud {
 public:
  void ShowHud(IHudParent*) override {}
  void OnBackButton() override;
};

}  // namespace game
