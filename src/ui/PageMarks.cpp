#include "ui/PageMarks.h"

#include "engine/core/Class.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Widget.h"
#include "ui/SwipeToChangePage.h"

namespace game {

void PageMarks::Show(int page, int count) {
  constexpr float distance = 30;
  const int marks = Host()->ChildCount(), shown = std::min(count, marks);
  m_Page = page;
  m_First = std::clamp(page - marks / 2, 0, count - shown);
  for (int i = 0; i < marks; ++i) {
    Host()->Child(i)->SetActive(i < shown && count > 1);
    Host()->Child(i)->SetLocalPosition(
        {distance * (static_cast<float>(i) - static_cast<float>(shown - 1) / 2), 0, 0});
  }
}

void PageMarks::OnUpdate() {
  constexpr float small = 0.6f;
  const float present = static_cast<float>(m_Page - m_First) - Pages->PartTurned();
  for (int i = 0; i < Host()->ChildCount(); ++i) {
    const float nearness = std::max(1 - std::abs(static_cast<float>(i) - present), 0.f);
    const float size = small + (1 - small) * nearness;
    Host()->Child(i)->SetLocalScale({size, size, 1});
    Host()->Child(i)->Get<engine::ui::Widget>()->SetAlpha(size);
  }
}

REGISTER(PageMarks)

}  // namespace game
