#pragma once

#include <cstdint>
#include <initializer_list>
#include <string>
#include <string_view>

namespace engine {

class FieldReader;
class Json;

// The named layers that objects stand on. Each has a number, which objects and cameras keep, and a place in
// the draw order. At the start, from back to front: Default, Background, ParallaxBG, Characters, ParallaxFG,
// UI, OverTopUI, Dialog, OverDialog, Popup, GlassPane, Loading, Movie.
class Layers {
 public:
  // -1 when there is none of this name.
  static int Number(std::string_view name);
  static const std::string& NameOf(int number);
  // Larger is drawn later. An unknown number stands with Default.
  static int Place(int number);
  // The one of two that is drawn later.
  static int Further(int a, int b) { return Place(b) > Place(a) ? b : a; }

  // Adds a layer right in front of another one. Answers its number; a present layer keeps its own.
  static int Declare(std::string name, std::string_view inFrontOf);

  // For a camera's culling mask.
  static uint32_t Mask(std::initializer_list<std::string_view> names);
  static constexpr uint32_t All = ~0u;
};

// A set of layers, one bit for each number. Content gives a list of names.
struct LayerMask {
  uint32_t Bits = Layers::All;

  LayerMask() = default;
  LayerMask(uint32_t bits) : Bits(bits) {}
  operator uint32_t() const { return Bits; }
};
void ReadField(LayerMask& field, const Json& value, FieldReader& reader);
Json WriteField(LayerMask field);

// Inside a layer, sorting layers are drawn one after the other: "ParallaxLayers", then "Default" (0).
int SortingLayerPlace(std::string_view name);

}  // namespace engine
