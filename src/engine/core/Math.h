#pragma once

#include <cstdint>

#include <glm/glm.hpp>
#include <glm/gtc/quaternion.hpp>

namespace engine {

using Vector2 = glm::vec2;
using Vector3 = glm::vec3;
using Vector4 = glm::vec4;
using Quaternion = glm::quat;
using Matrix4 = glm::mat4;

inline const Quaternion NoRotation{1, 0, 0, 0};
inline constexpr Vector3 One3{1, 1, 1};

// Degrees, counter-clockwise. Euler angles turn about z, then x, then y.
Quaternion FromEuler(Vector3 degrees);
Quaternion FromAngle(float degreesAboutZ);
// A way of length 1: to the right at 0, upwards at 90.
Vector2 Direction(float degrees);
Vector3 ToEuler(Quaternion rotation);
Matrix4 FromPlacement(Vector3 position, Quaternion rotation, Vector3 scale);

// |a - b| < max(0.000001 * max(|a|, |b|), 8 * 1.4e-45)
bool Approximately(float a, float b);
// Closer than the root of 1e-10.
bool Approximately(Vector3 a, Vector3 b);
// Zero for a length of 0.00001 or less.
Vector3 Normalized(Vector3 vector);
Vector2 Normalized(Vector2 vector);

struct Color32 {
  uint8_t R = 255, G = 255, B = 255, A = 255;
  bool operator==(const Color32&) const = default;
};

struct Color {
  float R = 1, G = 1, B = 1, A = 1;

  constexpr Color() = default;
  constexpr Color(float r, float g, float b, float a = 1) : R(r), G(g), B(b), A(a) {}
  Color(Color32 bytes) : R(bytes.R / 255.f), G(bytes.G / 255.f), B(bytes.B / 255.f), A(bytes.A / 255.f) {}
  // Channels are clamped to 0..1.
  Color32 ToBytes() const;
  Color WithAlpha(float alpha) const { return {R, G, B, alpha}; }
  bool operator==(const Color&) const = default;
};
Color operator*(Color a, Color b);
Color Lerp(Color a, Color b, float factor);

// x and y are its lower left corner.
struct Rect {
  float X = 0, Y = 0, Width = 0, Height = 0;

  float Right() const { return X + Width; }
  float Top() const { return Y + Height; }
  Vector2 Center() const { return {X + Width / 2, Y + Height / 2}; }
  bool Contains(Vector2 point) const {
    return point.x >= X && point.x < Right() && point.y >= Y && point.y < Top();
  }
  bool operator==(const Rect&) const = default;
};

// An axis-aligned box, kept as its centre and half sizes.
struct Bounds {
  Vector3 Center{0}, Extents{0};

  static Bounds FromCorners(Vector3 min, Vector3 max) { return {(min + max) * 0.5f, (max - min) * 0.5f}; }
  Vector3 Min() const { return Center - Extents; }
  Vector3 Max() const { return Center + Extents; }
  Vector3 Size() const { return Extents * 2.f; }
  bool Contains(Vector3 point) const;
  void Encapsulate(Vector3 point);
  void Encapsulate(const Bounds& other);
  bool operator==(const Bounds&) const = default;
};

}  // namespace engine
