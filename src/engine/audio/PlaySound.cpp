/*
 * Turns a named moment into a request for a sound, as the style says, and passes it to the player
 * that was set.
 */
#include "engine/audio/PlaySound.h"

#include "engine/core/Static.h"
#include "engine/scene/Style.h"

namespace engine {

namespace {

Static<Callback<void(const SoundRequest&)>> player;

}  // namespace

void SetSoundPlayer(Callback<void(const SoundRequest&)> newPlayer) {
  *player = std::move(newPlayer);
}

void PlaySound(const std::string& moment, SceneObject* source, float decibels) {
  if (moment.empty() || !*player) return;
  Json sound = Style::Sounds()[moment];
  // The moment itself is the sound's name unless the style replaces it.
  SoundRequest request{moment, source, decibels};
  if (sound.IsObject()) {
    request.Sound = sound.Text("Sound");
    // Both add up: -3 from the caller and -6 here give -9.
    request.Decibels += sound.Float("Decibels");
  } else if (sound) {
    request.Sound = sound.AsText();
  }
  if (!request.Sound.empty()) (*player)(request);
}

}  // namespace engine
