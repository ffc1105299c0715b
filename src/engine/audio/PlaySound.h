#pragma once

#include "engine/core/Callback.h"

namespace engine {

class SceneObject;

// Lets a moment of the game be heard. Whoever makes it happen names the moment, never a file:
//   PlaySound("window.open");
//   PlaySound("unit.frozen", fighter);  // heard from where it stands
// The style's "sounds" say which sound belongs to it; "none" is a moment without one. What isn't a moment
// there is the name of an audio well: PlaySound("coin").
void PlaySound(const std::string& moment, SceneObject* source = nullptr, float decibels = 0);

// Who plays them: the game's audio manager. Without it nothing is heard.
struct SoundRequest {
  std::string Sound;
  SceneObject* Source;
  float Decibels;  // more or less than recorded
};
void SetSoundPlayer(Callback<void(const SoundRequest&)> player);

}  // namespace engine
