#pragma once

#include "engine/audio/AudioSource.h"
#include "foundation/PanAndAttenuateAudio.h"

namespace game {

class AudioManager;
class AudioWell;

// One of the sound sources that the audio manager lends out. It gives itself back when its sound is over.
class AudioManagerSFXSource final : public engine::Component {
 public:
  engine::Ref<AudioManager> Manager;

  void PlayAudio(engine::AudioClip* clip, float volume);
  void PlayAudio(AudioWell* well, engine::SceneObject* target, engine::SceneObject* listener, float volume);
  // Before the sound is over.
  void Stop();

  // Of the well that it plays; "" for a plain clip.
  const std::string& Group() const { return m_Group; }
  void SetDimming(float dimming) { m_Source->Dimming = dimming; }

  void OnCreate() override;

 private:
  void ResetSource(engine::AudioClip* clip, float volume);
  engine::Routine PlayClip();
  engine::Routine PlayWell(engine::Ref<AudioWell> well, engine::Ref<engine::SceneObject> target,
                           engine::Ref<engine::SceneObject> listener);
  void GiveBack();

  engine::Ref<engine::AudioSource> m_Source;
  engine::Ref<PanAndAttenuateAudio> m_Control;
  std::string m_Group;
};

}  // namespace game
