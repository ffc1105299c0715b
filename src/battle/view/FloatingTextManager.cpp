/*
 * Lets pooled labels rise and fade over 45 frames of 1/60 second. The enabled manager puts itself
 * into a static slot, so Float needs no instance and does nothing while the slot is empty. Float
 * sets the position first, because Init takes the start of the flight from it; MakeRoom then lifts
 * the new text clear of those still shown. After that each text moves itself in OnLateUpdate, and
 * the pool gets it back by its lifetime.
 */
#include "battle/view/FloatingTextManager.h"

#include "engine/core/Class.h"
#include "engine/core/Clock.h"
#include "engine/core/Numbers.h"
#include "engine/core/Random.h"
#include "engine/core/Static.h"
#include "engine/pool/ObjectPool.h"
#include "engine/text/Language.h"
#include "engine/ui/Label.h"

namespace game {

namespace {

engine::Static<engine::Ref<FloatingTextManager>> present;

constexpr float Frame = 1 / 60.f;
constexpr float Lifetime = 45 * Frame, Fading = 10 * Frame;
constexpr float Rise = 30;  // hundredths of a world unit

engine::Color ColorOf(TextType type) {
  switch (type) {
    case TextType::Suffered:
      return {1, 0.48f, 0.42f};
    case TextType::Gained:
      return {0.78f, 0.95f, 0.55f};
    default:
      return {1, 0.93f, 0.72f};
  }
}

// 1.6 at first, a little too small in the fourth frame, 1 from the sixth on.
float SizeAt(float time) {
  // Frame 2 is halfway down, at 1.27; frame 5 is halfway up again, at 0.97.
  float frame = time / Frame;
  if (frame < 4) return glm::mix(1.6f, 0.94f, frame / 4);
  return glm::mix(0.94f, 1.f, std::min((frame - 4) / 2, 1.f));
}

}  // namespace

void FloatingTextManager::OnEnable() {
  *present = this;
}

void FloatingTextManager::OnDisable() {
  *present = nullptr;
}

void FloatingTextManager::Float(const std::string& text, engine::Vector3 place, TextType type, float size) {
  FloatingTextManager* manager = *present;
  auto* pool = manager ? manager->Find<engine::ObjectPool>() : nullptr;
  if (!pool) return;
  engine::Random& random = engine::Random::Shared();
  constexpr float scatter = 0.15f;
  place += engine::Vector3(random.Range(-scatter, scatter), random.Range(-scatter, scatter), 0);
  engine::SceneObject* object = pool->Spawn(manager->TextTemplate, manager->Host());
  object->SetPosition(place);
  auto* flying = object->GetOrAdd<FlyingTextWidget>();
  flying->Init(text, type, size);
  manager->MakeRoom(flying);
  pool->Return(object, Lifetime);
}

void FloatingTextManager::MakeRoom(FlyingTextWidget* text) {
  // The pool may hand out a widget that is still listed from an earlier flight. That entry must go
  // too, or the text would be measured against itself.
  std::erase_if(m_Texts, [text](const auto& shown) { return !shown || !shown->IsOn() || shown == text; });
  // From the lowest upwards: a lift over one text can push the new one into the next, which is
  // then still to be tested.
  std::ranges::sort(m_Texts, {}, [](const auto& shown) { return shown->Host()->LocalPosition().y; });
  constexpr int mostRows = 5;
  int rows = 1;
  for (const auto& shown : m_Texts) {
    float way = text->RiseAbove(*shown);
    if (way <= 0) continue;
    // The new text counts as the first row, so it can be lifted four times. A fifth overlap hides
    // it, and it does not enter the list.
    if (++rows > mostRows) return text->Host()->SetActive(false);  // nobody could read it
    text->MoveUp(way);
  }
  m_Texts.emplace_back(text);
}

void FlyingTextWidget::Init(const std::string& text, TextType type, float size) {
  m_Start = Host()->LocalPosition();
  // The widget is used again, so whatever its last flight changed has to be set anew here.
  m_Time = 0;
  constexpr float suffered = 0.85f;  // the other side's numbers come first
  m_Size = type == TextType::Suffered ? size * suffered : size;
  auto* label = Get<engine::ui::Label>();
  label->SetText(type == TextType::Text ? engine::Language::Text(text) : text);
  label->SetColor(ColorOf(type));
  label->SetAlpha(1);
  Host()->SetLocalScale(engine::Vector3(m_Size));
}

float FlyingTextWidget::RiseAbove(const FlyingTextWidget& other) const {
  auto half = [](const FlyingTextWidget& text) {
    return text.Get<engine::ui::Label>()->PrintedSize() * text.m_Size * 0.5f;
  };
  engine::Vector3 way = Host()->LocalPosition() - other.Host()->LocalPosition();
  engine::Vector2 room = half(*this) + half(other);
  constexpr float lineGap = 0.7f;  // digits are lower than their line
  constexpr float wordGap = 0.3f;  // of a line: numbers side by side would read as one
  room.x += room.y * wordGap;
  room.y *= lineGap;
  // Only texts that overlap in both directions need a lift. With a summed half height of 40 the
  // room is 28; a text that stands 10 above the other must rise 18 more.
  return std::abs(way.x) < room.x && std::abs(way.y) < room.y ? room.y - way.y : 0;
}

void FlyingTextWidget::MoveUp(float way) {
  // The start moves as well as the present position: MakeRoom measures the position at once, and
  // the next late update works it out again from the start.
  m_Start.y += way;
  Host()->SetLocalPosition(Host()->LocalPosition() + engine::Vector3(0, way, 0));
}

void FlyingTextWidget::OnLateUpdate() {
  // The letters are drawn in the first frame, for the size that they keep: others would soon fill the atlas.
  float jump = m_Time > 0 ? SizeAt(m_Time) : 1;
  Host()->SetLocalPosition(m_Start + engine::Vector3(0, Rise * m_Time / Lifetime, 0));
  Host()->SetLocalScale(engine::Vector3(m_Size * jump));
  Get<engine::ui::Label>()->SetAlpha(engine::Clamp((Lifetime - m_Time) / Fading, 0, 1));
  m_Time += engine::Clock::FrameTime();
}

REGISTER(FloatingTextManager)

}  // namespace game
