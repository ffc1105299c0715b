#pragma once

#include <string>

#include "engine/core/Object.h"

namespace engine {
class AudioClip;
class SceneObject;
}  // namespace engine

// The events that the foundation itself sends or hears.
namespace game {

class AudioWell;

// Either a clip, or a well with the object that makes the sound and the one that hears it.
struct PlaySoundEvent {
  engine::Ref<engine::AudioClip> Clip;
  engine::Ref<AudioWell> Well;
  engine::Ref<engine::SceneObject> Target;
  engine::Ref<engine::SceneObject> Listener;
  float Volume = 1;
};

// Without a clip the music stops.
struct PlayMusicEvent {
  engine::Ref<engine::AudioClip> Clip;
  bool Loop = false;
};

struct SoundVolumeChangeEvent {
  float SfxVolume;
};
struct MusicVolumeChangeEvent {
  float MusicVolume;
};
struct HeadphonesEvent {
  bool Connected;
};

struct GamePausedEvent {};
struct GameResumedEvent {};
struct DailyResetEvent {};
struct WentOnlineEvent {};
struct WentOfflineEvent {};

// A dialog or a screen was shown. Quests name it by its class.
struct UiVisitedEvent {
  std::string UiClassName;
};

}  // namespace game
