#pragma once

#include "engine/core/Event.h"
#include "engine/core/Random.h"
#include "engine/scene/Component.h"

namespace engine {

// A battle: a part of the scene with a clock and a random source of its own. It goes on in steps of fixed
// length, so that the same seed and the same commands give the same battle: on every machine, at every frame
// rate, watched or not.
//
//   Battle* battle = Battle::Create(seed);  // the clock stands at 0
//   Instantiate("Stages/Harbour", battle->Host());
//   battle->IsPlaying = true;               // now each frame runs the steps that are due
//   …
//   Destroy(battle->Host());                // the end
//
// Without showing anything, as fast as the machine can:
//   while (!IsDecided()) battle->Step();
//
// What belongs to it stands below its scene object, pools too. Updates, routines, machines with their
// actions, skeletons and root motion run once in each step. What is only seen waits for the next shown frame:
// OnLateUpdate (followers, shadows, bars), particles, layouts, drawing.
//
// Its rules ask for time and chance here:
//   void Poison::OnUpdate() {
//     if (Battle::Time() < m_NextBite) return;
//     m_NextBite += 0.5;
//     if (Battle::Random().NextDouble() < Chance) Bite();
//   }
//
// To come out the same, they
// - never ask the wall clock, an object's id or address, nor what happened before the battle;
// - leave its random source alone for looks and sounds, which may be missing: Random::Shared() is for them;
// - ask a skeleton where a bone is, not the object that follows it, which stands where the last shown frame
// put it;
// - let nobody change the battle from outside but by a command.
class Battle final : public Component {
 public:
  // One at a time: the one before ends.
  static Battle* Create(uint64_t seed, SceneObject* parent = nullptr);
  // None between battles.
  static Battle* Current();

  // A frame runs as many steps as fit into its game time: the speed of the game is their number.
  static constexpr float StepTime = 0.0125f;
  bool IsPlaying = false;
  void Step();
  int StepCount() const { return m_StepCount; }
  // Told at the end of each step, still inside the battle.
  static Event<>& OnStepped();

  // Seconds since the start, as of this step. Between battles, when units stand in the lobby, both are the
  // game's.
  static double Time();
  static engine::Random& Random();

  // What the player does to the battle: it happens at the start of the next step, so a recording consists of
  // the seed, and of the commands with the StepCount that they saw.
  void Command(Callback<> command) { m_Commands.push_back(std::move(command)); }

  // Whether what runs now is a part of the battle: a step, a command, a hook or routine of its objects.
  static bool IsInside();

 private:
  friend class SceneRuntime;
  // For the frame loop.
  void RunDueSteps();
  void Show();

  engine::Random m_Random{0};
  int m_StepCount = 0;
  float m_Due = 0;    // game time that no step has used yet; negative when they are ahead
  float m_Shown = 0;  // how far the steps of this frame have come
  std::vector<Callback<>> m_Commands;
};

}  // namespace engine
