#pragma once

#include <vector>

#include "engine/audio/AudioClip.h"
#include "engine/core/EnumTable.h"
#include "engine/scene/Component.h"

namespace game {

struct AudioWellEntry {
  engine::Ref<engine::AudioClip> Clip;
  int RandomWeight = 10;
  float VolumeScalar = 1;
  RECORD(Clip, RandomWeight, VolumeScalar)
};

// What steps back while a sound plays that matters more, in decibels.
struct Ducking {
  float Music = 0;
  float Others = 0;  // the sounds that play already
  float Seconds = 0;
  float Delay = 0;
  RECORD(Music, Others, Seconds, Delay)
};

// One kind of sound in several recordings, with how it behaves around the object that makes it.
class AudioWell final : public engine::Component {
 public:
  // The tracking ones end with their target, a looped one also when the target is switched off.
  INNER_ENUM(SfxLifeMode, TrackingSingleShot, TrackingLooped, PersistentSingleShot);

  std::vector<AudioWellEntry> Entries;
  // Of the notices to the player that begin together, the one with the highest is heard. 0 is no notice.
  int Priority = 0;
  // How many of it sound at once: then the oldest gives way. 0 is any number. Wells with the same group count
  // together.
  int MaxConcurrent = 0;
  std::string Group;
  // In world units to the side: up to where it is at full volume, and how much farther at the least.
  float FallOffStartAt = 9.6f;
  float FallOffWidth = 9.6f;
  float MinVolume = 0.1f;
  float PanScalar = 0.1f;  // for each unit to the side
  float PanMin = 0.1f;     // kept from fully left and right
  float PitchVariation = 0.2f;
  float VolumeVariation = 0;  // decibels
  bool NeverRepeats = false;  // the same entry twice in a row
  game::Ducking Ducking;
  SfxLifeMode LifeMode = SfxLifeMode::PersistentSingleShot;
  FIELDS(Component, Entries, Priority, MaxConcurrent, FallOffStartAt, FallOffWidth, MinVolume, PanScalar,
         PanMin, PitchVariation, LifeMode, Group, VolumeVariation, NeverRepeats, Ducking)

  // By weight; none when there are no entries.
  const AudioWellEntry* PickEntry();
  const std::string& GroupName() const { return Group.empty() ? Name() : Group; }

 private:
  const AudioWellEntry* m_LastPicked = nullptr;
};

}  // namespace game
