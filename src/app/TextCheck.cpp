#include "app/TextCheck.h"

#include "battle/view/FloatingTextManager.h"
#include "engine/core/Format.h"
#include "engine/scene/World.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "engine/ui/Panel.h"
#include "engine/ui/Root.h"
#include "engine/ui/Sprite.h"
#include "ui/AbstractDialog.h"

using namespace engine;

namespace app {

namespace {

constexpr float Tolerance = 3, SmallestSize = 16;  // units
// How far a button's nails reach into it, with the contour of the text beside them: a part of its height.
constexpr float Nails = 0.325f;

// Of what is printed, in the root's space.
Bounds AreaOf(const ui::Label& label, const SceneObject* root) {
  Vector2 origin = label.TextOrigin(), size = label.Layout().PrintedSize();
  const float free = label.Width() - size.x;
  if (label.Alignment() == TextAlignment::Center) origin.x += free / 2;
  if (label.Alignment() == TextAlignment::Right) origin.x += free;
  if (label.Alignment() == TextAlignment::Automatic) origin.x += free * label.Pivot().x;
  Bounds area{root->ToLocal(label.Host()->ToWorld(Vector3(origin, 0))), Vector3(0)};
  area.Encapsulate(root->ToLocal(label.Host()->ToWorld(Vector3(origin.x + size.x, origin.y - size.y, 0))));
  return area;
}

// The picture that the text is written on; none for a caption, whose middle is beside the picture, or for one
// that hangs on a rope.
const ui::Sprite* PaperOf(const ui::Label& label, const Bounds& text, const SceneObject* root) {
  for (const SceneObject* above = label.Host()->Parent(); above; above = above->Parent())
    if (const auto* sprite = above->Find<ui::Sprite>(); sprite && sprite->IsShown() && sprite->Image()) {
      // What scrolls may stand out of what it lies on.
      if (label.Panel()->Region() && label.Panel() != sprite->Panel()) return nullptr;
      Bounds area = sprite->BoundsIn(root);
      Vector3 middle(text.Center.x, text.Center.y, area.Center.z);
      bool isWide = area.Size().x > text.Size().x / 2;
      return isWide && area.Contains(middle) ? sprite : nullptr;
    }
  return nullptr;
}

float ScaleIn(const SceneObject* root, const SceneObject& object) {
  Vector3 origin = root->ToLocal(object.ToWorld(Vector3(0)));
  return glm::distance(origin, root->ToLocal(object.ToWorld(Vector3(0, 1, 0))));
}

// To the left or right; captions often stand on a lower edge.
float OutOf(const Bounds& outer, const Bounds& inner) {
  return std::max(outer.Min().x - inner.Min().x, inner.Max().x - outer.Max().x);
}

bool HasNails(const ui::Sprite& paper) {
  return paper.Find<ui::Button>() && paper.Image()->BordersGrow;
}

struct Printed {
  const ui::Label* Label;
  Bounds Area;
};

// Lines may touch each other.
bool Overlap(const Bounds& text, const Bounds& other) {
  auto shared = [&](int axis) {
    return std::min(text.Max()[axis], other.Max()[axis]) - std::max(text.Min()[axis], other.Min()[axis]);
  };
  float height = std::min(text.Size().y, other.Size().y);
  return shared(0) > Tolerance && shared(1) > height * 0.4f;
}

// Of one screen or window. What scrolls ends at its edge.
bool Collide(const Printed& one, const Printed& other) {
  auto windowOf = [](const ui::Label* label) -> const SceneObject* {
    if (const auto* dialog = label->Host()->FindInParents<game::AbstractDialog>()) return dialog->Host();
    const SceneObject* window = label->Host();
    while (window->Parent() && window->Parent()->Parent()) window = window->Parent();
    return window;
  };
  auto isCut = [](const ui::Label* label) { return label->Panel()->Region(); };
  if (one.Label->Panel() != other.Label->Panel() && (isCut(one.Label) || isCut(other.Label))) return false;
  return Overlap(one.Area, other.Area) && windowOf(one.Label) == windowOf(other.Label);
}

// A button that lies beside the text in the template, and over it on the screen.
const ui::Button* FindCover(const Printed& text, const std::vector<ui::Button*>& buttons,
                            const SceneObject* root) {
  for (const ui::Button* button : buttons) {
    const auto* sprite = button->Find<ui::Sprite>();
    if (!sprite || !sprite->IsShown() || !sprite->Image() || sprite->Panel() != text.Label->Panel()) continue;
    bool isBeside = button->Host()->Parent() == text.Label->Host()->Parent();
    if (isBeside && Overlap(text.Area, sprite->BoundsIn(root))) return button;
  }
  return nullptr;
}

}  // namespace

std::string PathOf(const SceneObject* object) {
  std::string path = object->Name();
  for (object = object->Parent(); object && object->Parent(); object = object->Parent())
    path = object->Name() + "/" + path;
  return path;
}

std::vector<std::string> FindUnreadableTexts() {
  std::vector<std::string> flaws;
  std::vector<Printed> seen;
  auto* root = World::Find<ui::Root>();
  if (!root) return flaws;
  const SceneObject* space = root->Host();
  Rect area = root->Area();
  Bounds screen = Bounds::FromCorners(Vector3(area.X, area.Y, 0), Vector3(area.Right(), area.Top(), 0));
  const auto buttons = World::FindAll<ui::Button>();
  for (const auto* label : World::FindAll<ui::Label>()) {
    if (!label->IsShown() || label->Text().empty() || !label->Panel()) continue;
    // Numbers rise wherever somebody is hit, also beside the view.
    if (label->Host()->FindInParents<game::FlyingTextWidget>()) continue;
    Bounds text = AreaOf(*label, space);
    auto tell = [&](const std::string& what) {
      flaws.push_back(Format("{0}: '{1}' {2}", PathOf(label->Host()), label->Text(), what));
    };
    if (label->Layout().IsCut()) tell("is cut");
    bool isSeen = !label->Panel()->Region() && text.Max().x > screen.Min().x && text.Min().x < screen.Max().x;
    if (float out = OutOf(screen, text); isSeen && out > Tolerance)
      tell(Format("leaves the screen by {0:n0}", out));
    if (const ui::Sprite* paper = PaperOf(*label, text, space)) {
      Bounds area = paper->BoundsIn(space);
      float nails = HasNails(*paper) ? area.Size().y * Nails : 0;
      if (float out = OutOf(area, text); out > Tolerance)
        tell(Format("leaves '{0}' by {1:n0}", paper->Host()->Name(), out));
      else if (nails > 0 && out + nails > 0)
        tell(Format("covers the nails of '{0}' by {1:n0}", paper->Host()->Name(), out + nails));
    }
    if (const ui::Button* cover = FindCover({label, text}, buttons, space))
      tell(Format("lies under '{0}'", cover->Host()->Name()));
    for (const Printed& other : seen)
      if (Collide({label, text}, other)) tell(Format("collides with '{0}'", other.Label->Text()));
    seen.push_back({label, text});
    if (float size = label->Layout().FontSize() * ScaleIn(space, *label->Host()); size < SmallestSize)
      tell(Format("is written in {0:n0}", size));
  }
  return flaws;
}

}  // namespace app
