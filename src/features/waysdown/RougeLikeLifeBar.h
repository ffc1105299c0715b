#pragma once

#include "ui/Refreshed.h"

namespace game {

// The player's lives on a map: a candle for each. A tap lights another one.
class RougeLikeLifeBar final : public Refreshed {
 public:
  void OnInitLifeBar(int id);

  engine::Ref<engine::SceneObject> Candles;
  FIELDS(Component, Candles)

  void OnClick();
  METHODS(Component, OnClick)

  void Refresh() override;

 private:
  int m_Id = 0;  // none yet
};

}  // namespace game
