#pragma once

#include "engine/core/Math.h"
#include "engine/io/Json.h"

namespace game {

// Values as the stages and effects write them. What is absent gives the default; an absent part of a value,
// 0. Another kind of value throws.

// { "x": 1, "y": 2 }
inline engine::Vector2 ReadVector(const engine::Json& json, std::string_view name, engine::Vector2 absent) {
  engine::Json value = json.StrictObject(name);
  return value ? engine::Vector2(value.Float("x"), value.Float("y")) : absent;
}

// { "r": 1, "g": 0.5, "b": 0, "a": 1 }
inline engine::Color ReadColor(const engine::Json& json, std::string_view name) {
  engine::Json value = json.StrictObject(name);
  if (!value) return {};
  return {value.Float("r"), value.Float("g"), value.Float("b"), value.Float("a")};
}

}  // namespace game
