#pragma once

#include "engine/core/EnumTable.h"
#include "engine/scene/Component.h"

namespace game {

// At the end of its range a movement begins anew, turns round, or stays.
ENUM(DriftWrapMode, Wrap, PingPong, Clamp);

// These three move their object on and on through a range. `…Start` is how much of the range lies behind the
// place where the object was when they began. Without a range they do nothing.

class DriftTransform : public engine::Component {
 public:
  engine::Vector2 DriftSpeed{1, 0};  // units a second
  float DriftRange = 20, DriftStart = 10;
  game::DriftWrapMode DriftWrapMode = game::DriftWrapMode::Wrap;
  FIELDS(Component, DriftSpeed, DriftRange, DriftStart, DriftWrapMode)

  void OnStart() override;
  void OnUpdate() override;

 private:
  engine::Vector2 m_Original{0};
  float m_Way = 0;
};

class DriftAngle : public engine::Component {
 public:
  float RotateSpeed = 0;  // degrees a second
  float RotateRange = 90, RotateStart = 45;
  game::DriftWrapMode DriftWrapMode = game::DriftWrapMode::Wrap;
  FIELDS(Component, RotateSpeed, RotateRange, RotateStart, DriftWrapMode)

  void OnStart() override;
  void OnUpdate() override;

 private:
  float m_Original = 0, m_Way = 0;
};

class DriftScale : public engine::Component {
 public:
  float ScaleXSpeed = 0, ScaleXRange = 1, ScaleXStart = 0.5f;
  DriftWrapMode ScaleXWrapMode = DriftWrapMode::Wrap;
  float ScaleYSpeed = 0, ScaleYRange = 1, ScaleYStart = 0.5f;
  DriftWrapMode ScaleYWrapMode = DriftWrapMode::Wrap;
  FIELDS(Component, ScaleXSpeed, ScaleXRange, ScaleXStart, ScaleXWrapMode, ScaleYSpeed, ScaleYRange,
         ScaleYStart, ScaleYWrapMode)

  void OnStart() override;
  void OnUpdate() override;

 private:
  engine::Vector2 m_Original{1}, m_Way{0};
};

}  // namespace game
