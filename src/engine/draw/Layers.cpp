/*
 * Keeps the table of layers and turns names into numbers, masks and places in the draw order. A
 * layer's number is its index in both lists and stays the same, since masks use it as a bit; its
 * place may shift when Declare puts another layer behind it.
 */
#include "engine/draw/Layers.h"

#include "engine/core/Console.h"
#include "engine/core/FieldType.h"
#include "engine/core/Static.h"

namespace engine {

namespace {

struct State {
  std::vector<std::string> Names{"Default",   "Background", "ParallaxBG", "Characters", "ParallaxFG",
                                 "UI",        "OverTopUI",  "Dialog",     "OverDialog", "Popup",
                                 "GlassPane", "Loading",    "Movie"};
  std::vector<int> Places{0, 1, 2, 3, 4, 5, 6, 7, 8, 9, 10, 11, 12};  // by number
};
Static<State> layers;

constexpr int MaxLayers = 32;  // the bits of a culling mask

}  // namespace

int Layers::Number(std::string_view name) {
  auto found = std::find(layers->Names.begin(), layers->Names.end(), name);
  return found == layers->Names.end() ? -1 : static_cast<int>(found - layers->Names.begin());
}

const std::string& Layers::NameOf(int number) {
  return layers->Names[number >= 0 && number < static_cast<int>(layers->Names.size()) ? number : 0];
}

int Layers::Place(int number) {
  return number >= 0 && number < static_cast<int>(layers->Places.size()) ? layers->Places[number] : 0;
}

int Layers::Declare(std::string name, std::string_view inFrontOf) {
  // A name that exists keeps its place, whatever it should be in front of.
  if (int present = Number(name); present >= 0) return present;
  int below = Number(inFrontOf);
  if (below < 0 || layers->Names.size() == MaxLayers) {
    Console::Mistake("can't declare the layer '" + name + "' in front of '" + std::string(inFrontOf) + "'");
    return 0;
  }
  // In front of UI, at place 5, a new layer gets place 6; OverTopUI moves from 6 to 7, and those
  // above it follow. With 13 layers before, its number is 13.
  int place = Place(below) + 1;
  for (int& other : layers->Places)
    if (other >= place) ++other;
  layers->Names.push_back(std::move(name));
  layers->Places.push_back(place);
  return static_cast<int>(layers->Names.size()) - 1;
}

uint32_t Layers::Mask(std::initializer_list<std::string_view> names) {
  uint32_t mask = 0;
  // Unknown names add no bit and are not reported.
  for (std::string_view name : names)
    if (int number = Number(name); number >= 0) mask |= 1u << number;
  return mask;
}

void ReadField(LayerMask& field, const Json& value, FieldReader& reader) {
  // The list replaces the field's earlier value instead of adding to it.
  field = 0;
  for (const Json& name : value) {
    int number = Layers::Number(name.AsText());
    if (number < 0)
      reader.Report("there is no layer '" + name.AsText() + "'");
    else
      field.Bits |= 1u << number;
  }
}

Json WriteField(LayerMask field) {
  Json names = Json::NewList();
  // Bits that no declared layer has are left out.
  for (size_t number = 0; number < layers->Names.size(); ++number)
    if (field.Bits >> number & 1) names.Add(layers->Names[number]);
  return names;
}

int SortingLayerPlace(std::string_view name) {
  // Puts this one behind all other sorting layers of the same layer.
  return name == "ParallaxLayers" ? -1 : 0;
}

}  // namespace engine
