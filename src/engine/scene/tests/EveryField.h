#pragma once

#include "engine/core/Curve.h"
#include "engine/scene/FrameLoop.h"
#include "engine/scene/Template.h"
#include "engine/scene/World.h"

namespace engine {

ENUM(Season, Spring, Summer = 5, Autumn);

struct Stop {
  int Minutes = 0;
  Ref<SceneObject> Place;
  std::vector<bool> Days;
  RECORD(Minutes, Place, Days)
};

// Has a field of every kind that content can set.
class EveryField : public Component {
 public:
  bool Flag = false;
  int Number = 0;
  int64_t Long = 0;
  float Real = 0;
  double Exact = 0;
  std::string Text;
  Vector2 Flat{0};
  Vector3 Deep{0};
  Vector4 Four{0};
  Quaternion Turn = NoRotation;
  Color Tint;
  Rect Area;
  Season When = Season::Spring;
  Curve Course;
  Gradient Sky;
  Ref<SceneObject> Place;
  Ref<EveryField> Other;
  Stop First;
  std::vector<Stop> Stops;
  std::vector<Ref<EveryField>> Others;
  FIELDS(Component, Flag, Number, Long, Real, Exact, Text, Flat, Deep, Four, Turn, Tint, Area, When, Course,
         Sky, MAYBE(Place), MAYBE(Other), First, Stops, Others)

  void OnUpdate() override { Real = Course.Evaluate(Real) + Sky.Evaluate(Real).A; }
};

// Reads a template, lives with a copy for a frame, and ends both. False when the text is none.
inline bool LoadCopyAndEnd(const std::string& text) {
  SceneObject* read = ReadTemplate("fuzzed", text);
  if (!read) return false;
  SceneObject* copy = Instantiate(read);
  copy->SetActive(true);
  FrameLoop::Advance(0.02f);
  for (auto* component : copy->GetAllInTree<EveryField>(Include::Inactive)) CopyOnto(*component, copy);
  DestroyNow(Instantiate(copy));
  DestroyNow(copy);
  DestroyNow(read);
  FrameLoop::Advance(0.02f);
  return true;
}

}  // namespace engine
