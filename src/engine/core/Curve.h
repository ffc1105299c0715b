#pragma once

#include <vector>

#include "engine/core/EnumTable.h"
#include "engine/core/Math.h"

namespace engine {

// What a curve does outside its keys. Default, Once and ClampForever hold the value of the end.
ENUM(WrapMode, Default = 0, Once = 1, Clamp = 1, Loop = 2, PingPong = 4, ClampForever = 8);

struct CurveKey {
  float Time = 0, Value = 0;
  // Slopes before and after the key. An infinite or NaN one holds the earlier value until the next key.
  float InTangent = 0, OutTangent = 0;
  bool operator==(const CurveKey&) const = default;
};

// A value over time: smooth (cubic Hermite) between its keys, 0 without keys.
class Curve {
 public:
  Curve() = default;
  explicit Curve(std::vector<CurveKey> keys, WrapMode before = WrapMode::Once,
                 WrapMode after = WrapMode::Once);

  float Evaluate(float time) const;

  // By ascending time.
  const std::vector<CurveKey>& Keys() const { return m_Keys; }
  void SetKeys(std::vector<CurveKey> keys);

  WrapMode Before = WrapMode::Once, After = WrapMode::Once;

  bool operator==(const Curve&) const = default;

 private:
  std::vector<CurveKey> m_Keys;
};

struct ColorKey {
  float Time = 0;
  Color Value;
  bool operator==(const ColorKey&) const = default;
};
struct AlphaKey {
  float Time = 0, Value = 1;
  bool operator==(const AlphaKey&) const = default;
};

// A colour over time: linear between its keys, held at the ends. Colour and alpha have keys of their own.
class Gradient {
 public:
  // Opaque white.
  Gradient() = default;
  Gradient(std::vector<ColorKey> colors, std::vector<AlphaKey> alphas);

  Color Evaluate(float time) const;

  const std::vector<ColorKey>& Colors() const { return m_Colors; }
  const std::vector<AlphaKey>& Alphas() const { return m_Alphas; }
  void SetKeys(std::vector<ColorKey> colors, std::vector<AlphaKey> alphas);

  bool operator==(const Gradient&) const = default;

 private:
  std::vector<ColorKey> m_Colors;
  std::vector<AlphaKey> m_Alphas;
};

}  // namespace engine
