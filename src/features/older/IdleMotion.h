#pragma once

#include "engine/scene/Component.h"
#include "engine/ui/Widgets.h"

namespace engine {
class ClipPlayer;
}

namespace game {

// Shows drawings one after another, and begins again: "tree-1", "tree-2" … for "tree-".
class FrameAnim final : public engine::Component {
 public:
  std::string Frames;
  int speed = 30;  // in a second
  bool autoPlay = true;
  FIELDS(Component, Frames, speed, autoPlay)

  void Play();
  void Pause() { m_IsPlaying = false; }

  void OnStart() override;
  void OnUpdate() override;

 private:
  void ShowFrame();

  std::vector<std::string> m_Frames;
  size_t m_Place = 0;
  float m_Left = 0;  // seconds, of the present frame
  bool m_IsPlaying = false;
};

// Moves a texture on and on within its frame, as water or clouds.
class ScrollingWidgetTexture final : public engine::Component {
 public:
  engine::Ref<engine::ui::Image> ApplyTexture;
  engine::Vector2 TextureUvVector{1, 0};     // fractions of the texture in a second
  float WrapTextureU = 1, WrapTextureV = 1;  // after so much it begins anew
  FIELDS(Component, ApplyTexture, TextureUvVector, WrapTextureU, WrapTextureV)

  void OnStart() override;
  void OnUpdate() override;
};

// Waits for a time that is drawn between two limits, so that several don't move alike.
class Delayed : public engine::Component {
 public:
  float MinDelaySeconds = 0, MaxDelaySeconds = 1;
  FIELDS(Component, MinDelaySeconds, MaxDelaySeconds)

  void OnStart() override;

 private:
  virtual void Hold() = 0;
  virtual void Begin() = 0;
  engine::Routine Wait(float seconds);
};

class DelayedAnimations final : public Delayed {
 public:
  std::vector<engine::Ref<engine::ClipPlayer>> Animations;
  FIELDS(Delayed, Animations)

 private:
  void Hold() override;
  void Begin() override;
};

// Switches objects on, or off, after the delay. Until then they are the other way round.
class DelayedSceneObjectsToggle final : public Delayed {
 public:
  std::vector<engine::Ref<engine::SceneObject>> SceneObjects;
  bool MakeEnabled = true;
  FIELDS(Delayed, SceneObjects, MakeEnabled)

 private:
  void Hold() override { Switch(!MakeEnabled); }
  void Begin() override { Switch(MakeEnabled); }
  void Switch(bool isOn) const;
};

}  // namespace game
