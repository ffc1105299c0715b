/*
 * Plays clips on an object by writing properties by name and sending messages at marked moments.
 * Each frame OnUpdate hands a playing state to Advance, which moves its time, has Show evaluate
 * the tracks and write through SetProperty, then has CallMarks send what fell within the step.
 * They share m_States, which EnsureStates fills from Clips and StartClip on each lookup by name.
 * Adding or replacing a clip can move its elements, so a pointer from Find holds only until then.
 */
#include "engine/tween/ClipPlayer.h"

#include "engine/audio/PlaySound.h"
#include "engine/core/Class.h"
#include "engine/core/Clock.h"
#include "engine/io/Asset.h"
#include "engine/scene/Template.h"

namespace engine {

REGISTER(Clip)
REGISTER(ClipPlayer)
REGISTER(Animator)

namespace {

const AssetLoader clips(typeid(Clip), ".clip", &LoadAsset<Clip>);

// --- Writing a property by name ---

int ChannelOf(std::string_view name) {
  constexpr std::string_view places = "xyzw", colors = "rgba";
  // The letter's place in its string is the channel: "y" gives 1, "a" gives 3. A longer name gives
  // -1, and SetProperty then keeps it as part of the property.
  size_t place = places.find(name), color = colors.find(name);
  if (name.size() != 1) return -1;
  return static_cast<int>(place != places.npos ? place : color != colors.npos ? color : 0);
}

bool SetPlacement(SceneObject* object, std::string_view property, int channel, float value) {
  // The whole vector is read, changed in one number and written back, so the other two stay.
  // Channel -1 is clamped to 0, so a bare "Scale" writes x.
  auto with = [&](Vector3 vector) {
    vector[std::clamp(channel, 0, 2)] = value;
    return vector;
  };
  if (property == "Position") return object->SetLocalPosition(with(object->LocalPosition())), true;
  if (property == "Scale") return object->SetLocalScale(with(object->LocalScale())), true;
  if (property == "Rotation") return object->SetLocalEuler(with(object->LocalEuler())), true;
  return false;
}

bool SetField(Component* component, std::string_view name, int channel, float value) {
  const Class* type = Class::Of(*component);
  const Class::Field* field = type ? type->FindField(name) : nullptr;
  if (!field) return false;
  void* place = field->In(*component);
  if (field->Type == &FieldTypeOf<bool>())
    *static_cast<bool*>(place) = value > 0.5f;
  else if (field->Type == &FieldTypeOf<int>())
    *static_cast<int*>(place) = static_cast<int>(std::lround(value));
  else if (field->Type == &FieldTypeOf<float>())
    *static_cast<float*>(place) = value;
  else if (field->Type == &FieldTypeOf<Vector2>() && channel < 2)
    static_cast<float*>(place)[std::max(channel, 0)] = value;
  else if (field->Type == &FieldTypeOf<Color>() || field->Type == &FieldTypeOf<Vector4>())
    static_cast<float*>(place)[std::max(channel, 0)] = value;
  else
    return false;
  component->OnAfterLoad();
  return true;
}

// "Sprite.Color.a": component, field, channel.
void SetProperty(SceneObject* object, std::string_view property, float value) {
  if (property == "Active") return object->SetActive(value > 0.5f);
  size_t last = property.rfind('.');
  // "Position.x" splits into "Position" and channel 0; "TweenPosition.Duration" stays whole,
  // because "Duration" is not a single letter.
  int channel = last == property.npos ? -1 : ChannelOf(property.substr(last + 1));
  if (channel >= 0) property = property.substr(0, last);
  if (SetPlacement(object, property, channel, value)) return;
  size_t dot = property.find('.');
  if (dot == property.npos) return;
  for (Component* component : object->Components()) {
    const Class* type = Class::Of(*component);
    if (type && type->Name() == property.substr(0, dot)) {
      SetField(component, property.substr(dot + 1), channel, value);
      return;
    }
  }
}

// The moment of the clip that is shown after so many seconds.
float MomentAt(WrapMode wrap, float time, float length) {
  if (length <= 0) return 0;
  switch (wrap) {
    case WrapMode::Loop:
      // With a length of 1, 2.25 gives 0.25 and -0.25 gives 0.75, so a negative speed wraps too.
      return time - length * std::floor(time / length);
    case WrapMode::PingPong: {
      // A round is there and back: with a length of 1, a time of 1.25 is on the way back and gives
      // 0.75.
      float round = time - 2 * length * std::floor(time / (2 * length));
      return round < length ? round : 2 * length - round;
    }
    default:
      return std::clamp(time, 0.f, length);
  }
}

}  // namespace

// Catches up with clips that were put straight into the public fields. A clip that has a state
// keeps it, with its time, speed and name; nothing is removed here.
void ClipPlayer::EnsureStates() {
  if (StartClip && std::find(Clips.begin(), Clips.end(), StartClip) == Clips.end())
    Clips.push_back(StartClip);
  for (const auto& clip : Clips) {
    bool isKnown = std::any_of(m_States.begin(), m_States.end(),
                               [&](const ClipState& state) { return state.Clip.Get() == clip.Get(); });
    if (clip && !isKnown) m_States.push_back({.Name = clip->Name(), .Clip = clip, .Speed = clip->Speed});
  }
}

void ClipPlayer::AddClip(Clip* clip, std::string name) {
  // Clips listed so far get their states first, so that one of the same name is found and replaced
  // below.
  EnsureStates();
  if (!clip) return;
  if (name.empty()) name = clip->Name();
  if (ClipState* former = Find(name)) {
    std::erase(Clips, former->Clip);
    m_States.erase(m_States.begin() + (former - m_States.data()));
  }
  m_States.push_back({.Name = std::move(name), .Clip = clip, .Speed = clip->Speed});
  Clips.emplace_back(clip);
}

ClipState* ClipPlayer::Find(const std::string& name) {
  EnsureStates();
  for (ClipState& state : m_States)
    if (state.Name == name && state.Clip) return &state;
  return nullptr;
}

bool ClipPlayer::Play(const std::string& name) {
  ClipState* state = Find(name.empty() && StartClip ? StartClip->Name() : name);
  if (!state || !IsEnabled()) return false;
  // A clip that is already playing is left at its time, so repeated calls do not start it over.
  if (!state->IsPlaying) {
    Stop();
    state->IsPlaying = true;
  }
  return true;
}

void ClipPlayer::Stop() {
  for (ClipState& state : m_States) {
    state.IsPlaying = false;
    state.Time = 0;
  }
}

void ClipPlayer::Stop(const std::string& name) {
  if (ClipState* state = Find(name)) {
    state->IsPlaying = false;
    state->Time = 0;
  }
}

void ClipPlayer::Rewind(const std::string& name) {
  if (ClipState* state = Find(name)) state->Time = 0;
}

bool ClipPlayer::IsPlaying() const {
  return std::any_of(m_States.begin(), m_States.end(),
                     [](const ClipState& state) { return state.IsPlaying; });
}

bool ClipPlayer::IsPlaying(const std::string& name) {
  const ClipState* state = Find(name);
  return state && state->IsPlaying;
}

void ClipPlayer::Sample() {
  // Goes over a copy, since writing a property runs component code that may change m_States.
  for (const ClipState& state : std::vector(m_States))
    if (state.IsPlaying && state.Clip) Show(state);
}

void ClipPlayer::PlaySound(const std::string& moment) {
  engine::PlaySound(moment);
}

void ClipPlayer::OnEnable() {
  if (StartClip) Play();
}

void ClipPlayer::OnUpdate() {
  float seconds = IgnoreTimeScale ? Clock::RealFrameTime() : Clock::FrameTime();
  // By index: a called method may add clips.
  for (size_t i = 0; i < m_States.size(); ++i)
    if (m_States[i].IsPlaying) Advance(m_States[i], seconds);
}

void ClipPlayer::Advance(ClipState& state, float seconds) {
  if (!state.Clip) {
    state.IsPlaying = false;
    return;
  }
  float from = state.Time;
  state.Time += seconds * state.Speed;
  WrapMode wrap = state.Clip->Wrap;
  bool isPastEnd = state.Speed >= 0 ? state.Time >= state.Length() : state.Time <= 0;
  bool endsHere =
      isPastEnd && wrap != WrapMode::Loop && wrap != WrapMode::PingPong && wrap != WrapMode::ClampForever;
  // The moment to show is kept before the state is reset. Code run by Show or CallMarks may play
  // this clip again or make m_States grow, so state is changed before them and not touched
  // afterwards.
  ClipState shown = state;
  if (endsHere) {
    state.IsPlaying = false;
    state.Time = 0;
  }
  Show(shown);
  // At the end there is no upper limit, so a mark exactly at the clip's length is still called.
  CallMarks(shown, from, endsHere ? std::numeric_limits<float>::max() : shown.Time);
}

void ClipPlayer::Show(const ClipState& state) {
  float moment = MomentAt(state.Clip->Wrap, state.Time, state.Length());
  for (const ClipTrack& track : state.Clip->Tracks) {
    SceneObject* object = track.Object.empty() ? Host() : Host()->Find(track.Object);
    if (object) SetProperty(object, track.Property, track.Curve.Evaluate(moment));
  }
}

// A step covers from <= time < to: a mark at 0 is called in the first frame, and one exactly at to
// waits for the next step, so it is not called twice.
void ClipPlayer::CallMarks(const ClipState& state, float from, float to) {
  float length = state.Length();
  if (length <= 0 || to <= from || state.Clip->Marks.empty()) return;
  // A copy, so that sorting leaves the clip as it is and a called method may change its marks.
  std::vector<ClipMark> marks = state.Clip->Marks;
  std::stable_sort(marks.begin(), marks.end(),
                   [](const ClipMark& a, const ClipMark& b) { return a.Time < b.Time; });
  bool goesRound = state.Clip->Wrap == WrapMode::Loop;
  for (float start = goesRound ? length * std::floor(from / length) : 0; start <= to; start += length) {
    for (const ClipMark& mark : marks) {
      float time = start + mark.Time;
      if (time < from || time >= to) continue;
      SendMessage(Host(), mark.Method,
                  mark.Argument.empty() ? MessageArgument() : MessageArgument(mark.Argument));
    }
    // A clip that ends has the largest float as its limit, so the loop must stop after one round.
    if (!goesRound) return;
  }
}

}  // namespace engine
