#pragma once

#include <vector>

#include "engine/scene/Component.h"

namespace game {

// Spins the wheel on its object, and brings it to rest on a sector:
//   Wheel->OnSetIndex(reply.index(), engine::Bind<&RouletteDialog::ShowPrize>(this));
// It gathers speed, runs on, and slows down evenly.
class TurntableDrawUIControl final : public engine::Component {
 public:
  std::vector<float> allAngel;  // of each sector, in degrees, in their order
  int ARound = 8;               // whole turns before the sector
  float firstTime = 1;          // seconds in which it gathers speed
  float firstAngel = 450;       // degrees meanwhile, at a speed of 1
  float thirdAngel = 2160;      // degrees in which it slows down
  FIELDS(Component, allAngel, ARound, firstTime, firstAngel, thirdAngel)

  // The sector is counted from 0.
  void OnSetIndex(int sector, engine::Callback<> whenItRests);
  // At once.
  void OnFinishedStop();
  METHODS(Component, OnFinishedStop)

  void OnFixedStep() override;

 private:
  float DegreesTo(int sector) const;
  void Turn(float degrees);
  void Rest();

  bool m_IsTurning = false;
  float m_Left = 0;        // degrees to the sector
  float m_GatheredAt = 0;  // so many of them are left when it has gathered speed
  float m_Speed = 0;       // degrees in a step
  float m_Braking = 0;     // what it loses of them in each step; 0 while it doesn't slow down
  engine::Callback<> m_WhenItRests;
};

}  // namespace game
