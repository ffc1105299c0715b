#pragma once

#include <vector>

#include "engine/core/Curve.h"
#include "engine/core/Fields.h"
#include "engine/scene/Component.h"

namespace engine {

// How one number changes during a clip.
struct ClipTrack {
  std::string Object;  // path below the player's object; "" is itself
  // "Position.x", "Scale.y", "Rotation.z" (degrees), "Active", or a component's field: "Sprite.Color.a".
  std::string Property;
  engine::Curve Curve;
  RECORD(Object, Property, Curve)
};

// A method that is called on the player's object at a moment of a clip.
struct ClipMark {
  float Time = 0;
  std::string Method;
  std::string Argument;
  RECORD(Time, Method, Argument)
};

// Recorded changes of properties. Its name is that of the object.
class Clip final : public Object {
 public:
  float Length = 1;
  float Speed = 1;
  // Once, Loop, PingPong, or ClampForever to hold the end.
  WrapMode Wrap = WrapMode::Once;
  std::vector<ClipTrack> Tracks;
  std::vector<ClipMark> Marks;
  FIELDS(Object, Length, Speed, Wrap, Tracks, Marks)
};

// A clip on a player, with its place in it.
struct ClipState {
  std::string Name;
  Ref<engine::Clip> Clip;
  float Time = 0;  // seconds from the start; beyond the length in later rounds
  float Speed = 1;
  bool IsPlaying = false;

  float Length() const { return Clip ? Clip->Length : 0; }
  float Fraction() const { return Length() > 0 ? Time / Length() : 0; }
  void SetFraction(float fraction) { Time = fraction * Length(); }
};

// Plays clips on its object and what is below it.
class ClipPlayer : public Component {
 public:
  std::vector<Ref<Clip>> Clips;
  Ref<Clip> StartClip;  // played when the object appears
  // Screen transitions run during a pause too.
  bool IgnoreTimeScale = false;
  FIELDS(Component, Clips, StartClip, IgnoreTimeScale)

  // For the marks of clips: see engine::PlaySound.
  void PlaySound(const std::string& moment);
  METHODS(Component, PlaySound)

  void AddClip(Clip* clip, std::string name = "");
  // Where a clip stands, for setting its time or speed; none when there is no clip of that name.
  ClipState* Find(const std::string& name);

  // Goes on from where the clip stands; the others stop. Without a name it is the start clip. False when
  // there is no such clip.
  bool Play(const std::string& name = "");
  void Stop();
  void Stop(const std::string& name);
  void Rewind(const std::string& name);
  bool IsPlaying() const;
  bool IsPlaying(const std::string& name);
  // Shows the present state of what is playing now instead of in the next frame.
  void Sample();

  void OnEnable() override;
  void OnUpdate() override;

 private:
  void EnsureStates();
  void Advance(ClipState& state, float seconds);
  void Show(const ClipState& state);
  void CallMarks(const ClipState& state, float from, float to);

  std::vector<ClipState> m_States;
};

// A clip player whose clips are the states of a screen's animator.
class Animator : public ClipPlayer {
 public:
  bool HasState(int layer, const std::string& name) { return layer == 0 && Find(name); }
};

}  // namespace engine
