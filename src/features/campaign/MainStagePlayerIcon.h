#pragma once

#include "engine/scene/Component.h"

class OtherPlayerInfo;

namespace game {

// A head over a stage: the player's own, or that of the first of others who stand there.
class MainStagePlayerIcon final : public engine::Component {
 public:
  using Others = std::vector<std::shared_ptr<const ::OtherPlayerInfo>>;

  void ShowPlayer();
  void ShowOthers(const Others& others);

  // Into the player's next battle, or to the list of the others.
  void OnClick();
  METHODS(Component, OnClick)

 private:
  Others m_Others;
};

}  // namespace game
