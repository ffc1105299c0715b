/*
 * Emits, moves and ages particles, and turns them into quads of a single draw item. A late update
 * runs Advance for a system that plays, or for a stopped one that still has particles; OnDraw then
 * rebuilds the geometry if anything has changed. The controls reach one system or the whole tree
 * through ForTree. A paused system stands still and keeps its time until it is played.
 */
#include "engine/draw/ParticleSystem.h"

#include "engine/core/Class.h"
#include "engine/core/Clock.h"

namespace engine {

REGISTER(ParticleSystem)

template <class Action>
void ParticleSystem::ForTree(WithChildren withChildren, Action action) {
  if (withChildren == WithChildren::No) return action(*this);
  for (ParticleSystem* system : Host()->GetAllInTree<ParticleSystem>(Include::Inactive)) action(*system);
}

void ParticleSystem::Play(WithChildren withChildren) {
  ForTree(withChildren, [](ParticleSystem& system) {
    // A paused system goes on from where it was; only a stopped one begins anew, and its old
    // particles stay.
    if (system.m_State == State::Stopped) system.Restart();
    system.m_State = State::Playing;
  });
}

void ParticleSystem::Stop(WithChildren withChildren) {
  ForTree(withChildren, [](ParticleSystem& system) { system.m_State = State::Stopped; });
}

void ParticleSystem::Clear(WithChildren withChildren) {
  ForTree(withChildren, [](ParticleSystem& system) {
    system.m_Particles.clear();
    system.m_HasChanged = true;
  });
}

void ParticleSystem::Simulate(float seconds, WithChildren withChildren, bool restart) {
  ForTree(withChildren, [=](ParticleSystem& system) {
    if (restart) {
      system.m_Particles.clear();
      system.Restart();
    }
    // Advance emits only in this state. Pausing afterwards keeps the late update from moving the
    // system further.
    system.m_State = State::Playing;
    system.Advance(seconds);
    system.m_State = State::Paused;
  });
}

void ParticleSystem::Restart() {
  m_Time = 0;
  m_Due = 0;
  m_Waited = 0;
}

void ParticleSystem::OnEnable() {
  Renderer::OnEnable();
  if (PlayOnEnable) Play(WithChildren::No);
}

void ParticleSystem::OnDisable() {
  Renderer::OnDisable();
  Stop(WithChildren::No);
  Clear(WithChildren::No);
}

void ParticleSystem::OnLateUpdate() {
  if (m_State == State::Playing || (m_State == State::Stopped && !m_Particles.empty()))
    Advance(Clock::FrameTime());
}

void ParticleSystem::Advance(float seconds) {
  m_HasChanged = true;
  for (Particle& particle : m_Particles) {
    particle.Age += seconds;
    // Speed changes before position: from rest, with gravity -10 and a step of 0.1, the speed
    // becomes -1 and the particle moves by -0.1 at once.
    particle.Speed += Gravity * seconds;
    particle.Position += particle.Speed * seconds;
    particle.Angle += particle.Spin * seconds;
  }
  // Goes before emission, so that those at their end make room under MaxParticles.
  std::erase_if(m_Particles, [](const Particle& particle) { return particle.Age >= particle.Lifetime; });
  if (m_State != State::Playing) return;

  // Takes from the step only what the delay still needs: with 0.4 of 0.5 waited, a step of 0.3
  // waits 0.1 and leaves 0.2 for emission.
  float wait = std::clamp(StartDelay - m_Waited, 0.f, seconds);
  m_Waited += wait;
  seconds -= wait;
  if (seconds <= 0) return;
  // A duration of zero would divide by zero below.
  float round = std::max(Duration, 0.01f);
  if (!Loop) seconds = std::min(seconds, round - m_Time);
  // Must be worked out before the time moves on. With rounds of 1 second, going from 0.9 to 1.1
  // enters round 1 and brings a burst.
  bool startsRound =
      m_Time == 0 || (Loop && std::floor(m_Time / round) != std::floor((m_Time + seconds) / round));
  m_Time += seconds;
  // Carries fractions over to later frames: at 10 a second and 0.016 a frame, 0.16 comes due each
  // time, so the seventh frame emits one and keeps 0.12.
  m_Due += Rate * seconds;
  float whole = std::floor(m_Due);
  m_Due -= whole;
  Emit(static_cast<int>(whole) + (startsRound ? Burst : 0));
  if (!Loop && m_Time >= round) m_State = State::Stopped;
}

float ParticleSystem::Between(Vector2 range) {
  return range.x + (range.y - range.x) * std::uniform_real_distribution<float>()(m_Random);
}

void ParticleSystem::Emit(int count) {
  // May fall below zero when MaxParticles was lowered; the loop then does nothing.
  count = std::min(count, MaxParticles - ParticleCount());
  for (; count > 0; --count) {
    float place = glm::radians(Between({0, 360})),
          way = glm::radians(Angle + Between({-0.5f, 0.5f}) * Spread);
    // The square root spreads them evenly over the area. A quarter of them fall within half the
    // radius, which is a quarter of the circle.
    float distance = Radius * std::sqrt(Between({0, 1}));
    m_Particles.push_back({Vector2(std::cos(place), std::sin(place)) * distance,
                           Vector2(std::cos(way), std::sin(way)) * Between(Speed), 0, Between(Lifetime),
                           Between(Size), 0, Between({-Spin, Spin})});
  }
}

void ParticleSystem::OnDraw() {
  if (!std::exchange(m_HasChanged, false)) return;
  Geometry& geometry = Item().Geometry;
  geometry.Clear();
  const engine::Sprite* sprite = Sprite;
  Item().Texture = sprite ? sprite->Texture() : nullptr;
  Rect area = sprite ? sprite->Area() : Rect{-0.05f, -0.05f, 0.1f, 0.1f};
  Rect uv = sprite ? sprite->UV() : Rect{0, 0, 1, 1};
  for (const Particle& particle : m_Particles) {
    float part = particle.Age / particle.Lifetime;
    // With an EndSize of 0.5, a particle halfway through its life has 0.75 of its size.
    float size = particle.Size * (1 + (EndSize - 1) * part);
    float angle = glm::radians(particle.Angle);
    // The turned and scaled axes of the particle; y is x turned by a quarter. Together they place
    // each corner of the quad.
    Vector2 x = Vector2(std::cos(angle), std::sin(angle)) * size, y(-x.y, x.x);
    size_t first = geometry.Vertices.size();
    geometry.AddQuad(area, uv, Lerp(StartColor, EndColor, part).ToBytes());
    for (size_t i = first; i < first + 4; ++i) {
      Vector3& corner = geometry.Vertices[i].Position;
      corner = Vector3(particle.Position + x * corner.x + y * corner.y, 0);
    }
  }
}

}  // namespace engine
