#pragma once

#include "engine/core/Event.h"
#include "engine/core/Random.h"
#include "engine/scene/Component.h"

namespace engine {

// A battle: a part of the scene with a clock and a random source of its own. It goes on in steps of fixed
// length, so that the same seed and the same commands give the same battle: on every machine, at every frame
// rate, watched or not.
//
//   Battle* battle = Battle::Create(seed);          // its clock stands at 0
//   Instantiate("Stages/Harbour", battle->Host());  // all that belongs to it stands below its object
//   battle->IsPlaying = true;                       // from now on each frame runs the steps that are due
//   …
//   Destroy(battle->Host());                        // the end
//
// Without showing anything, as fast as the machine can:
//   while (!IsDecided()) battle->Step();
//
// A step is the frame of a battle: updates, machines with their actions, routines, skeletons and root motion
// run once in it, and Clock::FrameTime() is its length. What is only seen waits for the next frame that is
// shown: OnLateUpdate (followers, shadows, bars), particles, layouts, drawing.
//
// An action asks for time and chance like this:
//   void Poison::OnUpdate() {
//     if (Battle::Time() < m_NextBite) return;
//     m_NextBite += 0.5;
//     if (Battle::Random().NextDouble() < Chance) Bite();
//   }
//
// For a battle to come out the same,
// - its rules never ask the wall clock, an object's id or address, or what happened before the battle;
// - its pools begin and end with it, as used copies remember;
// - looks and sounds, which may be missing, draw from Random::Shared(), not from the battle's source;
// - a skeleton is asked where a bone is, not its follower, which stands where it was last shown;
// - whoever stands outside may look at it, but changes it by a command only.
class Battle final : public Component {
 public:
  // One at a time: the one before ends.
  static Battle* Create(uint64_t seed, SceneObject* parent = nullptr);
  // None between battles.
  static Battle* Current();

  // A frame runs as many steps as fit into its game time, so the speed of the game is their number. At 60
  // frames a second and the speeds 1.5 and 2.25 these are always two and three: units glide evenly.
  static constexpr float StepTime = 0.0125f;
  bool IsPlaying = false;
  void Step();
  int StepCount() const { return m_StepCount; }
  // Told at the end of each step, still inside the battle.
  static Event<>& OnStepped();

  // Seconds since the start, as of this step. Between battles, when units stand in the lobby, both are those
  // of the game.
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
