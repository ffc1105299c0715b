#pragma once

#include "engine/scene/SceneObject.h"

namespace game {

// What screens and battle views do with the placement and the children of scene objects, beyond what
// SceneObject offers itself. The setters answer the object, so that they can be chained.
class TransformExtensions {
  using Object = engine::SceneObject;
  using Vector2 = engine::Vector2;
  using Vector3 = engine::Vector3;
  using Vector4 = engine::Vector4;
  using Color = engine::Color;

 public:
  // --- Children ---
  enum class When { Now, EndOfFrame };
  // They are no longer children when it returns, whenever they are destroyed.
  static void DestroyAllChildren(Object* object, When when = When::Now);
  // Among all below it; the direct children of each object come before what is below them.
  static Object* FindChildRecursive(const Object* parent, std::string_view name);
  // All layouts on the object and below it place their children: now, or once at the end of the frame.
  static void ForceChildLayoutUpdates(Object* object, engine::Include include = engine::Include::ActiveOnly);
  static void MarkChildLayoutsForRebuild(Object* object,
                                         engine::Include include = engine::Include::ActiveOnly);

  // --- Placement ---
  // Position, rotation and local scale of another object.
  static Object* Set(Object* object, const Object* reference);
  static Object* SetX(Object* object, float x) { return SetPosition(object, 0, x); }
  static Object* SetY(Object* object, float y) { return SetPosition(object, 1, y); }
  static Object* SetZ(Object* object, float z) { return SetPosition(object, 2, z); }
  static Object* SetXY(Object* object, Vector2 xy) { return SetY(SetX(object, xy.x), xy.y); }
  static Object* SetLocalX(Object* object, float x) { return SetLocalPosition(object, 0, x); }
  static Object* SetLocalY(Object* object, float y) { return SetLocalPosition(object, 1, y); }
  static Object* SetLocalZ(Object* object, float z) { return SetLocalPosition(object, 2, z); }
  static Object* SetLocalXY(Object* object, Vector2 xy) { return SetLocalY(SetLocalX(object, xy.x), xy.y); }
  // One of the three angles, in degrees.
  static Object* SetRotationX(Object* object, float angle) { return SetEuler(object, 0, angle); }
  static Object* SetRotationY(Object* object, float angle) { return SetEuler(object, 1, angle); }
  static Object* SetRotationZ(Object* object, float angle) { return SetEuler(object, 2, angle); }
  static Object* SetLocalRotationX(Object* object, float angle) { return SetLocalEuler(object, 0, angle); }
  static Object* SetLocalRotationY(Object* object, float angle) { return SetLocalEuler(object, 1, angle); }
  static Object* SetLocalRotationZ(Object* object, float angle) { return SetLocalEuler(object, 2, angle); }
  static Object* SetLocalScale(Object* object, float allAxes);
  // Flips axes that are mirrored in the world.
  static Object* CorrectNegativeScale(Object* object);
  static Vector3 ToNormalizeScale(Vector2 scale) { return {scale.x, scale.y, scale.x}; }

  // --- Nearly equal: the squared distance is below the precision ---
  static bool AlmostEqualsRGBA(Color a, Color b, float precision = 0.001f) {
    return AlmostEqualsVec4({a.R, a.G, a.B, a.A}, {b.R, b.G, b.B, b.A}, precision);
  }
  static bool AlmostEqualsRGB(Color a, Color b, float precision = 0.001f) {
    return AlmostEqualsVec3({a.R, a.G, a.B}, {b.R, b.G, b.B}, precision);
  }
  static bool AlmostEqualsVec4(Vector4 a, Vector4 b, float precision = 0.001f) {
    return glm::dot(a - b, a - b) < precision;
  }
  static bool AlmostEqualsVec3(Vector3 a, Vector3 b, float precision = 0.001f) {
    return glm::dot(a - b, a - b) < precision;
  }
  static bool AlmostEqualsVec2(Vector2 a, Vector2 b, float precision = 0.001f) {
    return glm::dot(a - b, a - b) < precision;
  }

 private:
  static Object* SetPosition(Object* object, int axis, float value);
  static Object* SetLocalPosition(Object* object, int axis, float value);
  static Object* SetEuler(Object* object, int axis, float value);
  static Object* SetLocalEuler(Object* object, int axis, float value);
};

}  // namespace game
