#include "features/tutorials/TutorialsWnd.h"

#include "engine/core/Class.h"
#include "engine/core/Clock.h"
#include "engine/draw/Input.h"
#include "engine/draw/Material.h"
#include "engine/text/Localizer.h"
#include "engine/ui/DesignArea.h"
#include "engine/ui/Sprite.h"
#include "engine/ui/TouchRouter.h"
#include "features/tutorials/TutorialsManager.h"

namespace game {

using engine::Vector2;
using engine::Vector3;

void TutorialsWnd::OnCreate() {
  m_Night = new engine::Material("Tutorial/Mask");
  Mask->SetMaterial(m_Night);
  MaskCollider->HitChecks += {this, [this](Vector3 point) { return ColliderWithoutEventCollide(point); }};
}

void TutorialsWnd::OnEnable() {
  m_ShownAt = engine::Clock::RealTime();
  engine::ui::TouchRouter::Get().Select(Host());  // so that it hears the back key
}

void TutorialsWnd::OnDestroy() {
  Destroy(m_Night);
}

constexpr float Rope = 1.28f;  // how much larger the round one is than its hole

void TutorialsWnd::SetMaskStyle(EMaskType type, Vector2 location, Vector2 size) {
  // A round rope would be cut by the screen's edge, or cut what it points at.
  const Vector2 room = glm::min(location, 1.f - location) * 2.f;
  if (type == EMaskType::CIRCEL && glm::any(glm::greaterThan(size * Rope, room))) {
    type = EMaskType::BOX;
    size = glm::min(size, room * 0.95f);
  }
  const bool isRound = type == EMaskType::CIRCEL, isBox = type == EMaskType::BOX;
  m_Type = type;
  m_Location = location;
  m_Size = size;
  m_Night->SetFloat("_X", location.x);
  m_Night->SetFloat("_Y", location.y);
  m_Night->SetFloat("_Width", size.x);
  m_Night->SetFloat("_Height", size.y);
  m_Night->SetFloat("_MaskType", isRound ? 2 : isBox ? 1 : 0);

  const Vector2 window = engine::ui::DesignArea::WindowSize(), hole = size * window;
  const Vector3 middle((location - 0.5f) * window, 0);
  Round->Host()->SetActive(isRound);
  Box->Host()->SetActive(isBox);
  Hand->SetActive(isRound || isBox);
  Round->SetSize(hole.x * Rope, hole.y * Rope);
  Box->SetSize(hole.x, hole.y);
  for (engine::SceneObject* part : {Round->Host(), Box->Host(), Hand.Get()}) part->SetLocalPosition(middle);
  PlaceHand(hole);
}

// It comes from the side of the screen's middle; from above to what stands in a row at the lower edge.
void TutorialsWnd::PlaceHand(Vector2 hole) {
  constexpr float length = 105, distance = 24, small = 0.7f;
  const float side = m_Location.x < 0.5f ? -1.f : 1.f;
  const bool isFromAbove = m_Location.y < 0.25f;
  const Vector3 way = isFromAbove ? Vector3(0, hole.y / 2 + length * small, 0)
                                  : Vector3(-side * (hole.x / 2 + length + distance), 0, 0);
  Hand->SetLocalPosition(Hand->LocalPosition() + way);
  Hand->SetLocalEuler({0, 0, isFromAbove ? -90 * side : 0});
  Hand->SetLocalScale(isFromAbove ? Vector3(small * side, small, 1) : Vector3(side, 1, 1));
}

void TutorialsWnd::SetCollision(ECollisionType collision) {
  Mask->Host()->SetActive(m_Type != EMaskType::NO_MASK && collision != ECollisionType::NO_COLLISION);
  MaskCollider->Host()->SetActive(collision == ECollisionType::MASK_COLLISION);
  EventCollider->Host()->SetActive(collision == ECollisionType::EVENT_COLLISION);
}

bool TutorialsWnd::ColliderWithoutEventCollide(Vector3 point) const {
  if (m_Type == EMaskType::NO_MASK) return false;
  const Vector2 middle = (m_Location - 0.5f) * engine::ui::DesignArea::WindowSize();
  const Vector2 half = m_Size * engine::ui::DesignArea::WindowSize() / 2.f;
  const Vector2 way = glm::abs(Vector2(Host()->ToLocal(point)) - middle);
  if (m_Type == EMaskType::BOX) return way.x >= half.x || way.y >= half.y;
  if (m_Type == EMaskType::CIRCEL) return half.x <= 0 || half.y <= 0 || glm::length(way / half) >= 1;
  return true;
}

// --- Taps ---

bool TutorialsWnd::IsTooSoon() const {
  constexpr double moment = 0.7;
  return engine::Clock::RealTime() - m_ShownAt < moment;
}

void TutorialsWnd::OnSkip() {
  if (!IsTooSoon()) TutorialsManager::Instance()->Skip();
}

void TutorialsWnd::OnRead() {
  if (!IsTooSoon()) TutorialsManager::Instance()->StepEnd();
}

void TutorialsWnd::OnEscape() {
  engine::Input::Swallow(engine::Key::Escape);
  EventCollider->Host()->IsActive() ? OnRead() : OnSkip();
}

// --- Speech ---

void TutorialsDialogWnd::Show(Vector2 location, const std::string& term, const std::string& speaker) {
  Host()->SetLocalPosition(Vector3(location, 0));
  Text->SetTerm(term);
  Speaker->Host()->SetActive(!speaker.empty());
  if (speaker.empty()) return;
  Speaker->SetSpriteName(speaker);
  const bool hasRoomAbove = location.y < 100;
  Speaker->Host()->SetLocalPosition(hasRoomAbove ? Vector3(-90, 188, 0) : Vector3(-290, 64, 0));
}

REGISTER(TutorialsWnd)
REGISTER(TutorialsDialogWnd)

}  // namespace game
