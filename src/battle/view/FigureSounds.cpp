#include "battle/view/FigureSounds.h"

#include "engine/audio/PlaySound.h"
#include "engine/core/Class.h"
#include "engine/core/Clock.h"
#include "engine/core/Format.h"
#include "engine/core/Static.h"
#include "engine/core/Text.h"
#include "engine/io/Asset.h"
#include "engine/io/Resources.h"
#include "engine/skeleton/Skeleton.h"
#include "engine/skeleton/SkeletonAnimation.h"
#include "engine/skeleton/SkeletonRenderer.h"

namespace game {

using engine::SkeletonAnimationData;

namespace {

constexpr double QuietBeforeIdle = 4;         // seconds, until it snores
constexpr float AtTheSameTime = 0.08f;        // seconds between two sounds that are heard as one
constexpr float VictimBelowWeapon = -4;       // decibels
constexpr float LastMomentToBeHeard = 0.05f;  // before the end, when the figure may be taken away

struct Row {
  std::string When;   // an animation, or "Lands"
  std::string Event;  // of the animation: "Fallen", "Fallen 2"; "End" is its end, "" its beginning
  float Shift;        // seconds after it
  std::string Sound;
  float Decibels;

  std::vector<float> Starts(const SkeletonAnimationData& animation) const {
    if (Event.empty()) return {0};
    if (Event == "End") return {animation.Duration};
    std::vector<float> starts;
    for (const engine::SkeletonEvent& event : animation.Events)
      if (event.Name == Event || event.Name + " " + std::to_string(event.Int) == Event)
        starts.push_back(event.Time);
    return starts;
  }
};

struct SoundTable {
  std::map<std::string, std::vector<Row>> Figures;

  SoundTable() {
    auto* file = engine::Resources::Find<engine::TextAsset>("battle/sounds");
    if (!file) return;
    std::vector<std::string> lines = engine::Split(engine::Trim(file->Text()), "\n");
    for (size_t i = 1; i < lines.size(); ++i) {  // the first one names the columns
      std::vector<std::string> cells = engine::Split(engine::Trim(lines[i]), ",");
      constexpr size_t columns = 6;
      cells.resize(columns);  // a short line has nothing in the last ones
      Figures[cells[0]].push_back({cells[1], cells[2], engine::ParseNumber(cells[3], 0.f), cells[4],
                                   engine::ParseNumber(cells[5], 0.f)});
    }
  }
};
engine::Static<SoundTable> table;

const std::vector<Row>& RowsOf(engine::SkeletonAnimation& figure) {
  return table->Figures[figure.Skeleton()->Data().Name()];
}

}  // namespace

void FigureSounds::OnLateUpdate() {
  if (!m_Animation) m_Animation = Get<engine::SkeletonAnimation>();
  if (const auto* track = m_Animation->FindTrack(0))
    PlayUntil(track->Time, m_Action, *track->Animation, track->Loop);
  const auto& gesture = m_Animation->Renderer()->Gesture;
  if (gesture.Animation) PlayUntil(gesture.Time, m_Gesture, *gesture.Animation, false);
}

std::vector<FigureSounds::Cue> FigureSounds::CuesOf(const SkeletonAnimationData& animation) const {
  float end = std::max(animation.Duration - LastMomentToBeHeard, 0.f);
  std::vector<Cue> cues;
  for (const Row& row : RowsOf(*m_Animation))
    if (row.When == animation.Name)
      for (float start : row.Starts(animation))
        cues.push_back({std::clamp(start + row.Shift, 0.f, end), row.Sound, row.Decibels});
  return cues;
}

void FigureSounds::PlayUntil(double time, Part& part, const SkeletonAnimationData& animation, bool loops) {
  if (part.Animation != &animation || time < part.Heard) part = {&animation, -1, CuesOf(animation)};
  double length = loops ? animation.Duration : 0;
  bool isTooEarly = animation.Name == "Idle_01" && engine::Clock::GameTime() - m_LastSound < QuietBeforeIdle;
  // The victory animation is loud the first time only, though it goes on while the player looks at his
  // rewards.
  bool isTooLate = animation.Name == "Victory_01" && time >= animation.Duration;
  if (isTooEarly || isTooLate) {
    part.Heard = time;
    return;
  }
  for (const Cue& cue : part.Cues) {
    // The last time that it came; of a loop that ran round more than once in a frame, one time is enough.
    double last = length > 0 ? cue.Time + std::floor((time - cue.Time) / length) * length : cue.Time;
    if (last > part.Heard && last <= time && last >= 0) Play(cue.Sound, cue.Decibels);
  }
  part.Heard = time;
}

void FigureSounds::Hit(FigureSounds& victim, const std::vector<std::string>& impact, float decibels) {
  bool isWeaponHeard = PlayLanding(victim, decibels) || SoundsNow();
  for (const std::string& sound : impact)
    victim.Play(sound, decibels + (isWeaponHeard ? VictimBelowWeapon : 0));
}

bool FigureSounds::SoundsNow() const {
  const auto* track = m_Animation ? m_Animation->FindTrack(0) : nullptr;
  return track && std::ranges::any_of(m_Action.Cues, [&](const Cue& cue) {
           return std::abs(cue.Time - track->TimeInAnimation(track->Time)) < AtTheSameTime;
         });
}

bool FigureSounds::PlayLanding(FigureSounds& at, float decibels) const {
  bool isHeard = false;
  for (const Row& row : RowsOf(*Get<engine::SkeletonAnimation>())) {
    if (row.When != "Lands") continue;
    at.Play(row.Sound, row.Decibels + decibels);
    isHeard = true;
  }
  return isHeard;
}

void FigureSounds::Play(const std::string& sound, float decibels) {
  m_LastSound = engine::Clock::GameTime();
  std::string step = "step-" + (Ground.empty() ? "earth" : Ground);
  engine::PlaySound(sound == "step" ? step : sound, Host(), decibels);
}

REGISTER(FigureSounds)

}  // namespace game
