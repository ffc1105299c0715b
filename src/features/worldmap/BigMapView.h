#pragma once

#include "engine/ui/Widgets.h"
#include "ui/AbstractTopHud.h"
#include "ui/AbstractUIView.h"
#include "ui/GameStateManager.h"

namespace game {

class BigMapScrollView;

// The map of the whole world.
class BigMapState final : public AbstractGameState {
 public:
  BigMapState() : AbstractGameState("big_map", "BigMapView", "BigMapTopHud") {}
};

// The chapters as places, and the features that lie outside of the story. A chapter that the player may enter
// for the first time comes out of its cloud.
class BigMapView final : public AbstractUIView {
 public:
  engine::Ref<BigMapScrollView> Map;
  FIELDS(AbstractUIView, Map)

  void Activate(AbstractGameState*) override {}
  void OnShow() override;
  void Cleanup(AbstractGameState*) override {}
};

class BigMapTopHud final : public AbstractTopHud {
 public:
  void ShowHud(IHudParent*) override;
  void OnBackButton() override;
};

}  // namespace game
