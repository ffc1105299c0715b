#pragma once

#include "engine/scene/Component.h"

namespace game {

class SwipeToChangePage;

// A row of dots that tells which page is open. It moves along with the finger that turns the page. Of many
// pages it shows the nearest. Its children are the dots.
class PageMarks final : public engine::Component {
 public:
  engine::Ref<SwipeToChangePage> Pages;
  FIELDS(Component, Pages)

  void Show(int page, int count);

  void OnUpdate() override;

 private:
  int m_Page = 0, m_First = 0;
};

}  // namespace game
