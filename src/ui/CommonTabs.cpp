/*
 * Keeps a row of tabs and their pages in step. A tap reaches OnTab, which lets SetSelect restyle
 * the tabs and switch the pages, slides the new page in and only then raises OnSelect; a direct
 * call of SetSelect brings neither slide nor event. Tabs and pages are matched by position, so
 * both must stand in the same order.
 */
#include "ui/CommonTabs.h"

#include "engine/core/Class.h"
#include "engine/tween/TweenPlacement.h"
#include "engine/ui/Label.h"
#include "engine/ui/Listener.h"
#include "engine/ui/Sprite.h"
#include "engine/ui/TweenWidget.h"

namespace game {

using engine::SceneObject;

namespace {

// A sheet that the player turns to comes in from the side.
void SlideIn(SceneObject* page) {
  // A page caught in mid-slide is off its place, so the end of the earlier tween counts. If the
  // place is 0 and the page stands at 10, taking 10 would shift it for good.
  auto* earlier = page->Find<engine::TweenPosition>();
  engine::Vector3 place = earlier ? earlier->To : page->LocalPosition();
  page->SetLocalPosition(place + engine::Vector3(24, 0, 0));
  engine::ApplyStyle(*engine::TweenPosition::Begin(page, 1, place), "SheetSlides");
  page->Get<engine::ui::Element>()->SetAlpha(0);
  engine::ApplyStyle(*engine::ui::TweenAlpha::Begin(page, 1, 1), "SheetSlides");
}

}  // namespace

void CommonTabItem::SetSelect(bool isSelect) {
  auto* sheet = Get<engine::ui::Sprite>();
  sheet->SetSpriteName(isSelect ? "tab-active" : "tab-idle");
  sheet->SetDepth(isSelect ? 2 : 0);  // in front of its neighbours
  engine::ApplyStyle(*Text, isSelect ? "Title36Plain" : "TabIdle");
}

void CommonTabs::OnCreate() {
  for (SceneObject* tab : Host()->Children())
    engine::ui::Listener::Of(tab)->OnClick += engine::Bind<&CommonTabs::OnTab>(this);
  SetSelect(0);
}

void CommonTabs::SetSelect(int index) {
  m_Index = index;
  const std::vector<SceneObject*>& tabs = Host()->Children();
  for (size_t i = 0; i < tabs.size(); ++i)
    tabs[i]->Get<CommonTabItem>()->SetSelect(static_cast<int>(i) == index);
  for (size_t i = 0; i < Pages.size(); ++i) Pages[i]->SetActive(static_cast<int>(i) == index);
}

void CommonTabs::OnTab(SceneObject* tab) {
  if (tab->SiblingIndex() == m_Index) return;
  SetSelect(tab->SiblingIndex());
  // There may be fewer pages than tabs.
  if (m_Index < static_cast<int>(Pages.size())) SlideIn(Pages[m_Index]);
  OnSelect(m_Index);
}

REGISTER(CommonTabItem)
REGISTER(CommonTabs)

}  // namespace game
