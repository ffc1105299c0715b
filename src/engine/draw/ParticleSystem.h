#pragma once

#include <random>
#include <vector>

#include "engine/draw/Atlas.h"
#include "engine/draw/Renderer.h"

namespace engine {

enum class WithChildren { No, Yes };

// Many small images that fly, fade and go. They move with their object, in game time.
class ParticleSystem : public Renderer {
 public:
  Ref<engine::Sprite> Sprite;

  // --- When they come ---
  bool PlayOnEnable = true;
  float StartDelay = 0;
  float Duration = 1;  // of one round, in seconds
  bool Loop = true;
  float Rate = 10;  // in a second
  int Burst = 0;    // at once, at the start of each round
  int MaxParticles = 1000;

  // --- How each one starts: somewhere in a circle, towards an angle give or take half the spread ---
  Vector2 Lifetime{1, 1};  // each value lies between the two
  Vector2 Speed{1, 1};
  Vector2 Size{1, 1};  // 1 is that of the sprite
  float Radius = 0;
  float Angle = 90, Spread = 360;  // degrees, 90 is upwards
  float Spin = 0;                  // degrees in a second, either way

  // --- How it goes on ---
  Vector2 Gravity{0};
  float EndSize = 1;  // as a part of its size at the start
  Color StartColor, EndColor{1, 1, 1, 0};

  FIELDS(Renderer, Sprite, PlayOnEnable, StartDelay, Duration, Loop, Rate, Burst, MaxParticles, Lifetime,
         Speed, Size, Radius, Angle, Spread, Spin, Gravity, EndSize, StartColor, EndColor)

  void Play(WithChildren withChildren = WithChildren::Yes);
  // No new ones come; those there fly on.
  void Stop(WithChildren withChildren = WithChildren::Yes);
  // Takes away those there.
  void Clear(WithChildren withChildren = WithChildren::Yes);
  // Goes on by so many seconds at once, and then stands still until it is played.
  void Simulate(float seconds, WithChildren withChildren = WithChildren::Yes, bool restart = true);
  bool IsPlaying() const { return m_State == State::Playing; }
  // Seconds since the start, the delay not counted.
  float Time() const { return m_Time; }
  void SetTime(float time) { m_Time = time; }
  int ParticleCount() const { return static_cast<int>(m_Particles.size()); }

  void OnEnable() override;
  void OnDisable() override;
  void OnLateUpdate() override;

 protected:
  void OnDraw() override;

 private:
  enum class State { Stopped, Playing, Paused };
  struct Particle {
    Vector2 Position, Speed;
    float Age, Lifetime, Size, Angle, Spin;
  };

  template <class Action>
  void ForTree(WithChildren withChildren, Action action);
  void Restart();
  void Advance(float seconds);
  void Emit(int count);
  float Between(Vector2 range);

  std::vector<Particle> m_Particles;
  State m_State = State::Stopped;
  float m_Waited = 0;  // of the start delay
  float m_Time = 0;
  float m_Due = 0;  // the part of a particle that has come due
  bool m_HasChanged = false;
  std::minstd_rand m_Random{static_cast<uint32_t>(ObjectId())};
};

}  // namespace engine
