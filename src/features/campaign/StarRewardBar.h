#pragma once

#include "engine/ui/Widgets.h"
#include "features/campaign/StarBox.h"
#include "ui/Refreshed.h"

namespace game {

class BaseItemCell;

// The stars of the chapter on show, on their way to its star boxes. Stars just won fly there.
class StarRewardBar final : public Refreshed {
 public:
  engine::Ref<engine::ui::ProgressBar> Bar;
  engine::Ref<engine::ui::Grid> Boxes;
  engine::Ref<engine::SceneObject> BoxTemplate;
  engine::Ref<engine::SceneObject> Star;
  engine::Ref<engine::ui::Label> Count;
  engine::Ref<engine::SceneObject> Next;  // tells of the first box that is not yet open
  engine::Ref<BaseItemCell> NextReward;
  engine::Ref<engine::ui::Label> NextNeeded;   // "5 / 6" stars
  engine::Ref<engine::SceneObject> NextClaim;  // instead, when it can be opened
  FIELDS(Refreshed, Bar, Boxes, BoxTemplate, Star, Count, Next, NextReward, NextNeeded, NextClaim)

  void OnNext();
  METHODS(Refreshed, OnNext)

  void Refresh() override;
  void OnEnable() override;
  void OnUpdate() override;

 private:
  engine::Routine FlyNewStars();
  void Fly(engine::SceneObject* star, float seconds);
  void ShowStars(int stars);
  void ShowNext();

  StarBox m_Next;
  int m_InFlight = 0;
  float m_Value = 0;  // towards which the bar fills
};

}  // namespace game
