#pragma once

#include "engine/scene/Component.h"
#include "engine/ui/Widgets.h"

namespace game {

struct ChapterVideoPrototype;

// The film of a chapter. Who has come so far can see it again.
class ChapterVideoItem final : public engine::Component {
 public:
  void SetData(const ChapterVideoPrototype& row);

  engine::Ref<engine::ui::Sprite> ChapterCover;
  engine::Ref<engine::SceneObject> GreyMask, PlayIcon;
  engine::Ref<engine::Localizer> ChapterName;
  FIELDS(Component, ChapterCover, GreyMask, PlayIcon, ChapterName)

  void OnClick();
  METHODS(Component, OnClick)

 private:
  int m_Chapter = 0;
  bool m_IsUnlocked = false;
};

}  // namespace game
