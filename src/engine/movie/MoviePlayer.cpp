/*
 * Plays a clip's pictures on a quad in front of a camera, and its sound through a Voice with a
 * reader of its own. Play opens the picture reader, whose presence means that the movie plays;
 * OnUpdate then adds the real time that has passed and shows the picture of that moment. The
 * natural end and a skip to the end both go through SetTime, which stops the player and raises
 * Finished.
 */
#include "engine/movie/MoviePlayer.h"

#include "engine/audio/SoundDevice.h"
#include "engine/audio/Voice.h"
#include "engine/core/Class.h"
#include "engine/core/Clock.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Texture.h"
#include "engine/movie/PictureReader.h"

namespace engine {

MoviePlayer::MoviePlayer() = default;
MoviePlayer::~MoviePlayer() = default;

void MoviePlayer::Play() {
  // Also sets the time back to 0, which StartSound and Show read below.
  Stop();
  if (!Clip || !IsOn()) return;
  m_Pictures = Decoder::Get().OpenPictures(Clip->File());
  m_LastUpdate = Clock::RealTime();
  StartSound();
  Show();
}

void MoviePlayer::Stop() {
  m_Item.Hide();
  m_Pictures = nullptr;
  m_Sound = nullptr;
  m_Time = 0;
}

void MoviePlayer::SetTime(double seconds) {
  if (!IsPlaying()) return;
  m_Time = std::max(0.0, seconds);
  if (m_Time >= Length()) {
    // Stop comes before Finished: a handler may call Play, and stopping afterwards would end the
    // new movie.
    Stop();
    Finished();
    return;
  }
  m_Pictures->Seek(m_Time);
  StartSound();
  Show();
}

void MoviePlayer::OnUpdate() {
  if (!IsPlaying()) return;
  double now = Clock::RealTime();
  m_Time += now - m_LastUpdate;
  m_LastUpdate = now;
  if (m_Time < Length())
    Show();
  else
    SetTime(m_Time);
}

void MoviePlayer::StartSound() {
  // The old voice goes first, so a clip without sound or a closed device leaves none behind.
  m_Sound = nullptr;
  if (!Clip->HasSound() || !SoundDevice::IsOpen()) return;
  std::unique_ptr<SoundReader> sound = Decoder::Get().OpenSound(Clip->File());
  sound->Seek(m_Time);
  m_Sound = std::make_unique<Voice>(std::move(sound));
}

void MoviePlayer::Show() {
  // Copied with every picture, so a change of SoundVolume is heard while the movie plays.
  if (m_Sound) m_Sound->Volume = SoundVolume;
  m_Pictures->ShowAt(m_Time);
  const Texture* picture = m_Pictures->Texture();
  if (picture && TargetCamera)
    Place(*picture);
  else
    m_Item.Hide();
}

// It fills the camera's view. A view of quite another shape keeps bars: at most a fifth of the picture is
// cut.
void MoviePlayer::Place(const Texture& picture) {
  int layer = Layers::Number("Movie");
  Camera& camera = *TargetCamera;
  camera.CullingMask = camera.CullingMask | 1u << layer;

  // Sizes are shares of the view. A 16 to 9 picture in a square view first fits with width 1 and
  // height 0.5625. Filling the height would take a factor of 1.78, but 1.25 is the most: it
  // becomes 1.25 wide and 0.70 high, so 0.25 / 1.25, a fifth, is cut and bars remain.
  float aspect = static_cast<float>(picture.Width()) / static_cast<float>(picture.Height());
  float height = std::min(1.f, camera.Aspect() / aspect);
  float width = std::min(1.f, aspect / camera.Aspect());
  constexpr float most = 1.25f;
  const float enlarged = std::min(1 / std::min(width, height), most);
  width *= enlarged;
  height *= enlarged;
  m_Item.Geometry.Clear();
  m_Item.Geometry.AddQuad({0.5f - width / 2, 0.5f - height / 2, width, height}, {0, 0, 1, 1}, {});
  for (Vertex& corner : m_Item.Geometry.Vertices) {
    // Halfway between the near and far planes, so that neither clips the quad.
    corner.Position.z = (camera.Near + camera.Far) / 2;
    corner.Position = camera.ViewportToWorld(corner.Position);
  }
  m_Item.Texture = m_Pictures->Texture();
  m_Item.Layer = layer;
  m_Item.Order = {.Layer = Layers::Place(layer)};
  m_Item.Show(nullptr);
}

REGISTER(MoviePlayer)

}  // namespace engine
