#pragma once

#include "engine/core/Math.h"
#include "engine/scene/Component.h"

namespace engine {
class AudioSource;
}

namespace game {

class AudioWell;

// Lets the sound source on the same object follow the one that makes the sound: the farther it is to the side
// of the listener, the more it is heard from there, and the softer.
class PanAndAttenuateAudio final : public engine::Component {
 public:
  // Without a listener it is the object tagged "ParallaxCamera". When something is missing, the sound stays
  // as it is.
  void Init(AudioWell* well, engine::SceneObject* target, engine::SceneObject* listener);

  void OnDisable() override;

 private:
  engine::Routine RefreshAudio();
  void UpdateAudio();

  engine::Ref<engine::AudioSource> m_Source;
  engine::Ref<AudioWell> m_Well;
  engine::Ref<engine::SceneObject> m_Target, m_Listener;
  engine::Vector3 m_LastTargetPosition{0};
  bool m_EndsWithTarget = false;  // the well may be gone with it
  float m_InitVolume = 0;
  engine::RoutineHandle m_Refresh;
};

}  // namespace game
