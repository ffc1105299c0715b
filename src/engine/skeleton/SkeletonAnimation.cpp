/*
 * Moves animation tracks through time, tells listeners of passed events and finished rounds, and
 * hands the times to a skeleton only when somebody wants them. Advance steps the tracks, sends the
 * news and then merely sets m_IsAhead; CatchUp passes the times on later through BeginUpdate. Code
 * that replaces a track catches up first, or the skeleton would get the new track for the old
 * update. Listeners run in the middle of Advance and may change tracks or the model, so the state
 * is checked again after them.
 */
#include "engine/skeleton/SkeletonAnimation.h"

#include "engine/core/Class.h"
#include "engine/core/Clock.h"
#include "engine/core/Console.h"
#include "engine/core/Random.h"
#include "engine/skeleton/SkeletonRenderer.h"

namespace engine {

REGISTER(SkeletonAnimation)

constexpr float LeadOverSeconds = 0.08f;

// --- What plays ---

float SkeletonAnimation::Track::TimeInAnimation(double time) const {
  // Time grows over the loops, so whole rounds are taken off: 2.5 in a loop of 1 second gives 0.5.
  // An end of 0 must not get into the division.
  double end = Animation->Duration;
  return static_cast<float>(Loop && end > 0 ? time - end * static_cast<int64_t>(time / end) : time);
}

const SkeletonAnimation::Track* SkeletonAnimation::FindTrack(int index) const {
  bool isPlaying = index >= 0 && index < static_cast<int>(m_Tracks.size()) && m_Tracks[index].Animation;
  return isPlaying ? &m_Tracks[index] : nullptr;
}

const std::string& SkeletonAnimation::AnimationName() const {
  static const std::string none;
  const Track* track = FindTrack(0);
  return track ? track->Animation->Name : none;
}

void SkeletonAnimation::SetAnimationName(const std::string& name) {
  CatchUp();
  const Track* present = FindTrack(0);
  if (name.empty()) {
    if (present) m_Tracks[0].Animation = nullptr;
  } else if (present && present->Animation->Name == name && !present->HasEnded()) {
    m_Tracks[0].Loop = Loop;
  } else {
    Play(0, name, Loop);
  }
}

void SkeletonAnimation::Play(int index, const std::string& name, bool loop, Callback<> onComplete) {
  // Comes before any change: it throws on an unknown name, and on its way it catches the skeleton
  // up with the old tracks.
  const SkeletonAnimationData* animation = RequireAnimation(name);
  if (index >= static_cast<int>(m_Tracks.size())) m_Tracks.resize(index + 1);
  // While IsNew is set, no update has moved the present animation. Of two calls between updates at
  // most the first leads over; the second just replaces what was never shown.
  if (index == 0 && m_Tracks[0].Animation && !m_Tracks[0].IsNew) {
    Skeleton()->LeadOver();
    m_TimeSinceLeadOver = 0;
  }
  Track track;
  track.Animation = animation;
  track.Loop = loop;
  track.OnComplete = std::move(onComplete);
  // Lets the senders notice that a listener has started something else on the track, even the same
  // animation again.
  track.Number = ++m_LastNumber;
  m_Tracks[index] = std::move(track);
  if (index == 0) Loop = loop;
}

const SkeletonAnimationData* SkeletonAnimation::RequireAnimation(const std::string& name) {
  engine::Skeleton* skeleton = Skeleton();
  const SkeletonAnimationData* animation = skeleton ? skeleton->Data().FindAnimation(name) : nullptr;
  if (!animation) throw ArgumentError("'" + Name() + "' has no animation '" + name + "'", "name");
  return animation;
}

SkeletonRenderer* SkeletonAnimation::Renderer() {
  if (!m_Renderer) m_Renderer = Find<SkeletonRenderer>();
  return m_Renderer;
}

engine::Skeleton* SkeletonAnimation::Connect() {
  if (m_Skeleton) return m_Skeleton;
  SkeletonRenderer* renderer = Renderer();
  m_Skeleton = renderer ? renderer->Skeleton() : nullptr;
  if (!m_Skeleton) return nullptr;
  m_Skeleton->Follow(this);
  m_IsAhead = false;
  if (m_Data.Get() == &m_Skeleton->Data()) return m_Skeleton;
  // The model has got other data: what plays goes on there, if it knows it.
  for (Track& track : m_Tracks)
    if (track.Animation) track.Animation = m_Skeleton->Data().FindAnimation(track.Animation->Name);
  // Replaced only now, because the names above are read from the old data. A track whose name the
  // new data lacks has become null and plays nothing.
  m_Data = &m_Skeleton->Data();
  return m_Skeleton;
}

engine::Skeleton* SkeletonAnimation::Skeleton() {
  CatchUp();
  return Connect();
}

// Asks Connect and not Skeleton(), so that a look at the sign doesn't hand over a waiting update.
bool SkeletonAnimation::IsMirrored() {
  return Connect() && m_Skeleton->ScaleX < 0;
}

void SkeletonAnimation::CatchUp() {
  if (!m_IsAhead || !m_Skeleton) return;
  m_IsAhead = false;
  // 0.04 of the 0.08 seconds gives a share of 0.5; later it stays at 1.
  auto& playing = m_Skeleton->BeginUpdate(std::min(m_TimeSinceLeadOver / LeadOverSeconds, 1.f));
  for (const Track& track : m_Tracks) {
    // During Advance the tracks have moved on already, but the update still owed is the one
    // before. PreviousTime is -1 for a new track, hence the 0.
    double time = m_IsAdvancing ? std::max(track.PreviousTime, 0.0) : track.Time;
    // Empty tracks are passed on too, so that the place in the list remains the index of the
    // track.
    playing.push_back({track.Animation, track.Animation ? track.TimeInAnimation(time) : 0});
  }
}

// --- Updates ---

void SkeletonAnimation::OnCreate() {
  if (InitialAnimation.empty()) return;
  SetAnimationName(InitialAnimation);
  if (StartsAnywhere) m_Tracks[0].Time = m_Tracks[0].Animation->Duration * Random::Shared().NextDouble();
}

void SkeletonAnimation::OnEnable() {
  CatchUp();
  // Counts the lead-over as finished, so the next update shows the animation in full. CatchUp has
  // to come first, as a waiting update still needs the old value.
  m_TimeSinceLeadOver = LeadOverSeconds;
}

void SkeletonAnimation::OnLateUpdate() {
  Advance(Clock::FrameTime());
}

void SkeletonAnimation::Advance(float seconds) {
  if (!IsOn() || !Connect()) return;
  bool hasNews = false;
  m_IsAdvancing = true;
  for (Track& track : m_Tracks)
    if (track.Animation) hasNews |= AdvanceTime(track, seconds * TimeScale);
  if (hasNews) SendNews();
  Guarded([this] { OnAdvanced(this); });
  // A listener may have changed the model or given it back.
  if (!IsOn()) CatchUp();
  // Stays set until here, so that a CatchUp by a listener or in the line above uses the previous
  // times.
  m_IsAdvancing = false;
  if (!IsOn() || !Connect()) return;
  m_TimeSinceLeadOver += std::abs(seconds * TimeScale);
  m_IsAhead = true;
}

bool SkeletonAnimation::AdvanceTime(Track& track, double step) {
  double before = track.Time, end = track.Animation->Duration;
  // -1 lies before 0, so an event at the very beginning also counts as passed in the first update.
  track.PreviousTime = std::exchange(track.IsNew, false) ? -1 : before;
  track.Time += step;
  track.Rounds = 0;
  int round = 0;  // in which it is now
  if (!track.Loop) {
    track.Time = std::clamp(track.Time, 0.0, end);
    bool hasEnded = step < 0 ? before > 0 && track.Time == 0 : before < end && track.Time == end;
    // An animation without length can't cross its end; its first update counts as its one
    // completion.
    track.Rounds = hasEnded || (end == 0 && track.PreviousTime < 0);
  } else if (end > 0) {
    for (; track.Time < 0; ++track.Rounds) track.Time += end;
    round = static_cast<int>(track.Time / end);
    // With an end of 1, a step from 0.9 to 1.2 leads from round 0 to round 1: one completion.
    if (step > 0) track.Rounds = round - static_cast<int>(before / end);
  }
  // Also of the round before: rounding must not lose one at the very end.
  auto isDue = [&](const SkeletonEvent& event) {
    auto isPassed = [&](double time) { return time > track.PreviousTime && time <= track.Time; };
    return isPassed(event.Time + round * end) || (round > 0 && isPassed(event.Time + (round - 1) * end));
  };
  const std::vector<SkeletonEvent>& events = track.Animation->Events;
  return track.Rounds > 0 || std::any_of(events.begin(), events.end(), isDue);
}

void SkeletonAnimation::SendNews() {
  Pin<const SkeletonData> keep = m_Data;  // a listener may change the model
  for (size_t i = 0; i < m_Tracks.size(); ++i) SendEvents(i);
  for (size_t i = 0; i < m_Tracks.size(); ++i) SendCompletions(i);
}

void SkeletonAnimation::SendEvents(size_t index) {
  const Track& track = m_Tracks[index];
  if (!track.Animation || track.Animation->Events.empty() || track.Time <= track.PreviousTime) return;
  const SkeletonAnimationData& animation = *track.Animation;
  double from = track.PreviousTime, to = track.Time, end = animation.Duration;
  int number = track.Number;
  int lastLoop = track.Loop && end > 0 ? static_cast<int>(to / end) : 0;
  // One loop more than `from` lies in: rounding must not lose an event at the very end.
  for (int loop = std::max(0, lastLoop - track.Rounds - 1); loop <= lastLoop; ++loop) {
    for (const SkeletonEvent& event : animation.Events) {
      // From 0.9 to 1.2 with an end of 1, an event at 0.95 is found in loop 0, and one at 0.1 in
      // loop 1, as 1.1. The start is left out and the end included, so an event on the border of
      // two updates isn't told twice.
      double time = event.Time + loop * end;
      if (time <= from || time > to) continue;
      Guarded([&] { OnEvent(event); });
      if (!IsStillPlaying(index, number)) return;
    }
  }
}

void SkeletonAnimation::SendCompletions(size_t index) {
  int number = m_Tracks[index].Number;
  for (int rounds = m_Tracks[index].Rounds; rounds > 0 && IsStillPlaying(index, number); --rounds) {
    // A copy, because the callback may start another animation here and so replace the track that
    // holds it.
    Callback<> onComplete = m_Tracks[index].OnComplete;
    if (onComplete) Guarded([&] { onComplete(); });
    Guarded([&] { OnComplete(static_cast<int>(index)); });
  }
}

bool SkeletonAnimation::IsStillPlaying(size_t index, int number) const {
  return IsOn() && index < m_Tracks.size() && m_Tracks[index].Animation && m_Tracks[index].Number == number;
}

}  // namespace engine
