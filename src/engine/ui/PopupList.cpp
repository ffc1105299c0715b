/*
 * Builds its list as a temporary object below the widget when it opens and destroys it when it
 * closes. Each item is a child of the list, named after its text, with a highlight, a collider and
 * a label, and its events lead back here. A click on an item closes the list and then sets the
 * value, which updates the label and tells the listeners. The list also closes when the selection
 * goes anywhere but into the list, on Escape, and when the component is switched off.
 */
#include "engine/ui/PopupList.h"

#include "engine/audio/PlaySound.h"
#include "engine/core/Class.h"
#include "engine/scene/BoxCollider.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "engine/ui/Listener.h"
#include "engine/ui/Panel.h"
#include "engine/ui/Root.h"
#include "engine/ui/Sprite.h"
#include "engine/ui/TouchRouter.h"

namespace engine::ui {

REGISTER(PopupList)

void PopupList::OnCreate() {
  if (!Label) Label = Host()->FindInTree<ui::Label>(Include::Inactive);
  if (Label) Label->SetText(m_Value);
}

void PopupList::SetValue(std::string value) {
  // Choosing the present value again tells no listener.
  if (m_Value == value) return;
  m_Value = std::move(value);
  if (Label) Label->SetText(m_Value);
  OnChange(m_Value);
}

int PopupList::Chosen() const {
  // Of equal texts the first one is found.
  auto chosen = std::ranges::find(Items, m_Value);
  return chosen == Items.end() ? -1 : static_cast<int>(chosen - Items.begin());
}

void PopupList::Click() {
  if (IsOn()) IsOpen() ? Close() : Open();
}

void PopupList::OnSelect(bool isSelected) {
  // A press on an item selects that item; the click on it is still to come.
  SceneObject* selected = TouchRouter::Get().Selected();
  // Closing here on a press would destroy the item before its click arrives, so the list stays
  // while the new selection lies below it.
  if (!isSelected && !(selected && m_List && selected->IsBelow(m_List))) Close();
}

void PopupList::OnEscape() {
  if (!IsOpen()) return;
  // Taken only while the list is open; otherwise the key is left for others.
  Input::Swallow(Key::Escape);
  Close();
}

void PopupList::Open() {
  auto* box = Find<Widget>();
  if (IsOpen() || !box || Items.empty()) return;
  PlaySound("button.press");
  ui::Panel* around = box->Panel();
  m_List = SceneObject::Create("List", Host());
  m_List->SetLayer(Host()->Layer());
  // One depth above the surrounding panel, so that the list covers its widgets.
  m_List->Add<ui::Panel>()->SetDepth(around ? around->Depth() + 1 : 1);

  auto* sprite = Find<Sprite>();
  auto* background = m_List->Add<Sprite>();
  background->SetPivot({0, 1});
  // Three items of 60 with a margin of 14 make 208.
  float height = ItemHeight * Items.size() + 2 * Margin;
  background->SetSize(box->Width(), height);
  Rect area = box->Area();
  // Goes above only if the far end doesn't fit below but does above. Where neither fits, it opens
  // below.
  bool isAbove = !IsOnScreen({area.X, area.Y - height, 0}) && IsOnScreen({area.X, area.Top() + height, 0});
  m_List->SetLocalPosition({area.X, isAbove ? area.Top() + height : area.Y, 0});
  background->SetAtlas(sprite ? sprite->Atlas() : nullptr);
  background->SetSpriteName(BackgroundSprite);
  for (size_t i = 0; i < Items.size(); ++i) AddItem(static_cast<int>(i), box->Width());
  // Items are the list's only children and are added in order, so an index into Items is also the
  // index of the child.
  if (int chosen = Chosen(); chosen >= 0) Mark(m_List->Child(chosen));
}

bool PopupList::IsOnScreen(Vector3 place) const {
  Vector3 world = Host()->ToWorld(place);
  auto* root = Host()->FindInParents<Root>();
  // Relies on Open having found the widget first. Both the root's area and the clip regions have
  // to contain the place.
  ui::Panel* around = Get<Widget>()->Panel();
  return (!root || root->Area().Contains(root->Host()->ToLocal(world))) &&
         (!around || around->IsInsideClip(world));
}

void PopupList::Mark(const SceneObject* marked) {
  for (SceneObject* item : m_List->Children())
    item->Get<Sprite>()->SetSpriteName(item == marked ? HighlightSprite : "");
}

void PopupList::AddItem(int index, float width) {
  auto* background = m_List->Find<Sprite>();
  SceneObject* item = SceneObject::Create(Items[index], m_List);
  item->SetLayer(Host()->Layer());
  // Places the item's centre, counted down from the list's top edge: with the default sizes the
  // first is at -44, the second at -104.
  item->SetLocalPosition({width / 2, -Margin - ItemHeight * (index + 0.5f), 0});
  auto* highlight = item->Add<Sprite>();
  highlight->SetDepth(1);
  highlight->SetSize(width - 2 * Margin, ItemHeight);
  highlight->SetAtlas(background->Atlas());
  item->Add<BoxCollider>();
  Listener::Of(item)->OnClick += Bind<&PopupList::OnItem>(this);
  Listener::Of(item)->OnHover += Bind<&PopupList::OnItemPointedAt>(this);
  Listener::Of(item)->OnPress += Bind<&PopupList::OnItemPointedAt>(this);
  // An item can be selected in place of the widget, so losing that selection has to close the list
  // too.
  Listener::Of(item)->OnSelect += {this, [this](SceneObject*, bool isSelected) { OnSelect(isSelected); }};

  SceneObject* text = SceneObject::Create("Text", item);
  text->SetLayer(Host()->Layer());
  auto* label = text->Add<ui::Label>();
  label->SetDepth(2);
  if (Label) {
    label->SetFont(Label->Font());
    label->SetFontSize(Label->FontSize());
    label->SetColor(Label->Color());
  }
  label->SetText(Items[index]);
}

void PopupList::OnItemPointedAt(SceneObject* item, bool isPointedAt) {
  if (isPointedAt && m_List) Mark(item);
}

void PopupList::OnItem(SceneObject* item) {
  PlaySound("button.press");
  // Copied before Close destroys the item that owns the name. The list is gone before listeners of
  // the new value run, so one of them may open it again.
  std::string chosen = item->Name();
  Close();
  SetValue(std::move(chosen));
}

void PopupList::Close() {
  Destroy(m_List);
}

}  // namespace engine::ui
