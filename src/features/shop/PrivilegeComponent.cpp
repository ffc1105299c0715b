/*
 * Lists the passing privileges that the player holds, each with its icon, its tip and what is left
 * of it. PrivilegeComponent gathers the active ones and hands them to the grid, where
 * PrivilegeItem draws one each.
 */
#include "engine/core/Class.h"
#include "engine/core/Format.h"
#include "engine/ui/Label.h"
#include "engine/ui/Layout.h"
#include "engine/ui/Sprite.h"
#include "model/PlayerData.h"
#include "model/PrivilegeData.h"
#include "model/PrivilegePrototype.h"
#include "ui/Countdown.h"
#include "ui/Refreshed.h"
#include "ui/ToolTipHandler.h"

namespace game {

namespace {

// These numbers are compared with Type in the design rows, so they must agree with the data.
enum PrivilegeType { ForSomeTime = 1, ForSomeBattles = 2 };

class PrivilegeItem final : public engine::Component {
 public:
  engine::Ref<engine::ui::Sprite> Icon;
  engine::Ref<Countdown> TimeLeft;
  engine::Ref<engine::ui::Label> Count;
  engine::Ref<ToolTipHandler> Tip;
  FIELDS(Component, Icon, TimeLeft, Count, Tip)

  void SetData(const PrivilegeData& privilege) {
    const bool isTimed = privilege.Proto->Type == ForSomeTime;
    Icon->SetSpriteName(privilege.Proto->Icon);
    Tip->ToolTipKeyTitle = privilege.Proto->DesKey;
    // Either the countdown or the count is shown. Both are switched each time, so a cell can be
    // filled again with the other kind.
    TimeLeft->Host()->SetActive(isTimed);
    if (isTimed) TimeLeft->ShowUntil(privilege.EndTime);
    Count->Host()->SetActive(!isTimed);
    Count->SetText(engine::ToText(privilege.Count));
  }
};

// The privileges that end by themselves, as long as the player has them.
class PrivilegeComponent final : public Refreshed {
 public:
  engine::Ref<engine::ui::Grid> Privileges;
  engine::Ref<engine::SceneObject> ItemTemplate;
  FIELDS(Refreshed, Privileges, ItemTemplate)

  bool IsTimed() const override { return true; }

  void Refresh() override {
    // Built anew on each Refresh in the order of the design rows. What has ended is no longer
    // active and drops out, and privileges of other types are left out even while they are held.
    std::vector<std::shared_ptr<PrivilegeData>> held;
    for (const PrivilegePrototype& row : PrivilegeDatas) {
      auto privilege = PlayerData::Get().GetPrivilegeData(row.Id);
      const bool isPassing = row.Type == ForSomeTime || row.Type == ForSomeBattles;
      if (isPassing && privilege && privilege->IsPrivilegeActive()) held.push_back(privilege);
    }
    Privileges->Show(held, ItemTemplate,
                     [](PrivilegeItem& item, const auto& privilege) { item.SetData(*privilege); });
  }
};

REGISTER(PrivilegeItem)
REGISTER(PrivilegeComponent)

}  // namespace

}  // namespace game
