#pragma once

#include <compare>

namespace engine {

// Where something is drawn: later ones cover earlier ones. Everything on the screen is sorted by it.
struct DrawOrder {
  int Layer = 0;         // the layer's place, not its number: see Layers
  int SortingLayer = 0;  // its place: see SortingLayerPlace
  int PanelDepth = 0;    // of the panel that holds it; 0 outside panels
  int Panel = 0;         // its id: of two panels with one depth, the later created one lies on top
  // Models inside a panel stand in front of all its widgets. So do panels of the same dialog that carry a
  // sorting order: they take the depth of the dialog's panel, and their order sorts them among the models.
  bool IsInFrontOfWidgets = false;
  int SortingOrder = 0;
  int Depth = 0;    // a widget's
  int Created = 0;  // the object id: of equals, the later created one lies on top

  auto operator<=>(const DrawOrder&) const = default;
};

// What a panel implements: everything below its object is drawn on its layer and in its place.
class DrawGroup {
 public:
  DrawGroup() { ++s_Version; }
  virtual ~DrawGroup() { ++s_Version; }
  // Layer, sorting layer and panel depth count.
  virtual DrawOrder GroupOrder() const = 0;
  // The number of the layer, which cameras select by.
  virtual int GroupLayer() const = 0;

  // Grows with each group that comes or goes.
  static int Version() { return s_Version; }

 private:
  static inline int s_Version = 0;
};

}  // namespace engine
