#pragma once

#include <memory>

#include "engine/core/Event.h"
#include "engine/draw/DrawItem.h"
#include "engine/movie/MovieClip.h"
#include "engine/scene/Component.h"

namespace engine {

class Camera;
class PictureReader;
class Voice;

// Plays a movie in real time. It fills what its camera shows, in front of everything else there.
class MoviePlayer : public Component {
 public:
  Ref<MovieClip> Clip;
  Ref<Camera> TargetCamera;
  float SoundVolume = 1;  // of the movie's own sound
  FIELDS(Component, Clip, MAYBE(TargetCamera), SoundVolume)

  // Raised when the movie has reached its end. A handler may start the next one.
  Event<> Finished;

  MoviePlayer();

  // From the start.
  void Play();
  void Stop();
  bool IsPlaying() const { return m_Pictures != nullptr; }

  // Of the clip, in seconds; 0 without one.
  double Length() const { return Clip ? Clip->Length() : 0; }
  double Time() const { return m_Time; }
  // Going to the end finishes the movie inside the call. While nothing plays it does nothing.
  void SetTime(double seconds);

  void OnUpdate() override;
  void OnDisable() override { Stop(); }

 private:
  ~MoviePlayer() override;
  void StartSound();
  void Show();
  void Place(const Texture& picture);

  double m_Time = 0;
  double m_LastUpdate = 0;
  std::unique_ptr<PictureReader> m_Pictures;
  std::unique_ptr<Voice> m_Sound;
  DrawItem m_Item;
};

}  // namespace engine
