/*
 * Converts between angles, quaternions and matrices, and holds the arithmetic for vectors, colours
 * and boxes. Angles come in and go out in degrees, while the trigonometry runs in radians.
 * FromEuler and ToEuler depend on the same turning order, so one can't change without the other.
 */
#include "engine/core/Math.h"

#include <glm/gtc/matrix_transform.hpp>

namespace engine {

Quaternion FromEuler(Vector3 degrees) {
  // Full angles in radians; angleAxis does the halving itself.
  Vector3 half = glm::radians(degrees);
  return glm::angleAxis(half.y, Vector3(0, 1, 0)) * glm::angleAxis(half.x, Vector3(1, 0, 0)) *
         glm::angleAxis(half.z, Vector3(0, 0, 1));
}

Vector2 Direction(float degrees) {
  float angle = glm::radians(degrees);
  return {std::cos(angle), std::sin(angle)};
}

Quaternion FromAngle(float degreesAboutZ) {
  return glm::angleAxis(glm::radians(degreesAboutZ), Vector3(0, 0, 1));
}

Vector3 ToEuler(Quaternion q) {
  float sinX = 2 * (q.w * q.x - q.y * q.z);
  Vector3 radians;
  // With x near 90 or 270 degrees, y and z turn about the same axis. The whole turn goes to y and
  // z becomes 0.
  if (std::abs(sinX) > 0.99999f) {
    radians = {std::copysign(glm::half_pi<float>(), sinX), 2 * std::atan2(q.y, q.w), 0};
  } else {
    radians = {std::asin(sinX), std::atan2(2 * (q.w * q.y + q.x * q.z), 1 - 2 * (q.x * q.x + q.y * q.y)),
               std::atan2(2 * (q.w * q.z + q.x * q.y), 1 - 2 * (q.x * q.x + q.z * q.z))};
  }
  Vector3 degrees = glm::degrees(radians);
  for (int i = 0; i < 3; ++i)
    if (degrees[i] < 0) degrees[i] += 360;
  return degrees;
}

Matrix4 FromPlacement(Vector3 position, Quaternion rotation, Vector3 scale) {
  // Most things in a flat scene are not turned.
  if (rotation == NoRotation)
    return {{scale.x, 0, 0, 0}, {0, scale.y, 0, 0}, {0, 0, scale.z, 0}, Vector4(position, 1)};
  Matrix4 matrix = glm::mat4_cast(rotation);
  // Scaling the columns applies the scale before the rotation; the position comes last.
  return {matrix[0] * scale.x, matrix[1] * scale.y, matrix[2] * scale.z, Vector4(position, 1)};
}

bool Approximately(float a, float b) {
  // The second term keeps the limit above 0, without which 0 would not equal 0.
  return std::abs(a - b) < std::max(0.000001f * std::max(std::abs(a), std::abs(b)), 8 * 1.4e-45f);
}

bool Approximately(Vector3 a, Vector3 b) {
  return glm::dot(a - b, a - b) < 1e-10f;
}

Vector3 Normalized(Vector3 vector) {
  float length = glm::length(vector);
  return length > 0.00001f ? vector / length : Vector3(0);
}

Vector2 Normalized(Vector2 vector) {
  float length = glm::length(vector);
  return length > 0.00001f ? vector / length : Vector2(0);
}

Color32 Color::ToBytes() const {
  auto byte = [](float channel) {
    // 0.5 gives 127.5, which rounds to 128.
    return static_cast<uint8_t>(std::lround(glm::clamp(channel, 0.f, 1.f) * 255));
  };
  return {byte(R), byte(G), byte(B), byte(A)};
}

Color operator*(Color a, Color b) {
  return {a.R * b.R, a.G * b.G, a.B * b.B, a.A * b.A};
}

Color Lerp(Color a, Color b, float factor) {
  factor = glm::clamp(factor, 0.f, 1.f);
  auto mix = [factor](float from, float to) { return from + (to - from) * factor; };
  return {mix(a.R, b.R), mix(a.G, b.G), mix(a.B, b.B), mix(a.A, b.A)};
}

bool Bounds::Contains(Vector3 point) const {
  return glm::all(glm::lessThanEqual(glm::abs(point - Center), Extents));
}

// A default Bounds is a point at the origin, so growing one keeps the origin inside.
void Bounds::Encapsulate(Vector3 point) {
  *this = FromCorners(glm::min(Min(), point), glm::max(Max(), point));
}

void Bounds::Encapsulate(const Bounds& other) {
  // Two opposite corners suffice, since both boxes are axis-aligned.
  Encapsulate(other.Min());
  Encapsulate(other.Max());
}

}  // namespace engine
