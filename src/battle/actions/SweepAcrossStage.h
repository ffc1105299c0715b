#pragma once

#include "engine/scene/Component.h"

namespace game {

struct Stage;

// Crosses the whole stage, from outside of one edge to outside of the other; then it goes.
class SweepAcrossStage : public engine::Component {
 public:
  float MoveSpeed = 10;
  float StartUnitsOffEdge = 5, EndUnitsOffEdge = 0;  // how much farther than the picture reaches
  FIELDS(Component, MoveSpeed, StartUnitsOffEdge, EndUnitsOffEdge)

  void Init(const Stage& stage, bool leftToRight);
  // Up to where it has met units already.
  float LastTestPosition() const { return m_LastTestPosition; }
  void UpdateLastTestPosition();

  void OnUpdate() override;

 protected:
  virtual void Cleanup();

 private:
  float m_Direction = 1, m_End = 0, m_LastTestPosition = 0;
};

}  // namespace game
