#pragma once

#include "engine/core/Event.h"
#include "engine/scene/Component.h"
#include "engine/skeleton/SkeletonData.h"

namespace engine {

class Skeleton;
class SkeletonRenderer;

// Plays the animations of the skeleton on its object, on screen or off: units walk by them. Each frame, in
// this order: the animation advances; its events and ends are told; `OnAdvanced`. The skeleton follows when
// somebody asks for it, or draws it: its bones are posed; `OnPosed`; their places in it are computed.
class SkeletonAnimation : public Component {
 public:
  std::string InitialAnimation;
  bool Loop = false;
  // Begins the initial animation at a random moment, so that many of a kind don't move alike.
  bool StartsAnywhere = false;
  // 0 freezes, negative plays back.
  float TimeScale = 1;
  FIELDS(Component, InitialAnimation, Loop, StartsAnywhere, TimeScale)

  // The animation on track 0; "" when there is none.
  const std::string& AnimationName() const;
  // Plays it on track 0, looping if `Loop` is set. One that is playing goes on, one that has ended starts
  // again. An unknown name throws ArgumentError and changes nothing; "" ends the present one.
  void SetAnimationName(const std::string& name);

  // Starts an animation from its beginning; on track 0, the present pose leads over into it. Higher tracks
  // move the bones for which they have keys.
  void Play(int track, const std::string& name, bool loop, Callback<> onComplete = {});

  struct Track {
    const SkeletonAnimationData* Animation = nullptr;
    bool Loop = false;
    double Time = 0;           // grows over the loops; stays at the end of one that does not loop
    double PreviousTime = -1;  // at the previous update
    Callback<> OnComplete;

    // --- For the updates ---
    int Rounds = 0;  // how often it came to its end in this update
    int Number = 0;  // tells a later one from this one
    bool IsNew = true;

    bool HasEnded() const { return !Loop && Time >= Animation->Duration; }
    float TimeInAnimation(double time) const;
  };
  // None when nothing plays there.
  const Track* FindTrack(int index) const;

  // --- Notices ---
  engine::Event<const SkeletonEvent&> OnEvent;
  // With the number of the track; for a loop, each time round.
  engine::Event<int> OnComplete;
  engine::Event<SkeletonAnimation*> OnAdvanced;
  engine::Event<SkeletonAnimation*> OnPosed;

  // The renderer on the same object.
  SkeletonRenderer* Renderer();
  // As of the last update.
  engine::Skeleton* Skeleton();
  bool IsMirrored();

  // One update. The frame loop calls it with the frame's game time.
  void Advance(float seconds);

  void OnCreate() override;
  void OnEnable() override;
  void OnLateUpdate() override;
  LatePass LateUpdatePass() const override { return LatePass::Skeletons; }

 private:
  friend class Skeleton;
  // The skeleton to which this one belongs now, or none.
  engine::Skeleton* Connect();
  // Tells it of the last update, which it may have missed.
  void CatchUp();
  const SkeletonAnimationData* RequireAnimation(const std::string& name);
  // False when there is nothing to tell.
  bool AdvanceTime(Track& track, double step);
  void SendNews();
  void SendEvents(size_t index);
  void SendCompletions(size_t index);
  bool IsStillPlaying(size_t index, int number) const;

  Ref<SkeletonRenderer> m_Renderer;
  engine::Skeleton* m_Skeleton = nullptr;  // none once it is gone
  bool m_IsAhead = false;                  // the skeleton doesn't know of the last update
  bool m_IsAdvancing = false;              // the tracks are in the next one already
  Pin<const SkeletonData> m_Data;          // what the tracks point into
  std::vector<Track> m_Tracks;
  float m_TimeSinceLeadOver = 1;
  int m_LastNumber = 0;
};

}  // namespace engine
