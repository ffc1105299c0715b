#include "engine/core/Class.h"
#include "engine/core/Format.h"
#include "engine/ui/Label.h"
#include "engine/ui/Layout.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Widgets.h"

namespace game {

namespace {

// How many friends have a gift for the player, but are scrolled out of sight on one side. A tap leads to the
// next one.
class SocialNotifWidget final : public engine::Component {
 public:
  bool Top = false;
  engine::Ref<engine::ui::ScrollView> View;
  engine::Ref<engine::ui::Grid> Friends;
  engine::Ref<engine::SceneObject> Root;
  engine::Ref<engine::ui::Label> Quantity;
  FIELDS(Component, Top, View, Friends, Root, Quantity)

  void OnClick() {
    if (m_Nearest) View->SpringToShow(m_Nearest);
  }
  METHODS(Component, OnClick)

  void OnUpdate() override {
    m_Nearest = nullptr;
    int count = 0;
    for (engine::SceneObject* row : Friends->Host()->Children()) {
      const bool hasGift =
          row->Find("ClaimGift")->IsActiveSelf() || row->Find("ClaimInviteReward")->IsActiveSelf();
      if (!hasGift || !IsBeyond(*row)) continue;
      ++count;
      // They stand from top to bottom.
      if (Top || !m_Nearest) m_Nearest = row;
    }
    Root->SetActive(count > 0);
    Quantity->SetText(engine::ToText(count, "N0"));
  }

 private:
  bool IsBeyond(const engine::SceneObject& row) const {
    const engine::Rect area = View->ViewArea();
    const float place = View->Host()->ToLocal(row.Position()).y;
    return Top ? place > area.Top() : place < area.Y;
  }

  engine::Ref<engine::SceneObject> m_Nearest;
};

REGISTER(SocialNotifWidget)

}  // namespace

}  // namespace game
