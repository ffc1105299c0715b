#pragma once

#include "engine/core/Callback.h"
#include "engine/scene/Component.h"
#include "engine/ui/Widgets.h"

namespace game {

class StarComponent;
class ToolTipHandler;
struct EquipData;
struct ItemData;
struct RewardData;
struct UnitCardPrototype;

// The square cell that shows one item, currency, card or piece of equipment nearly everywhere.
//   BaseItemCell::ShowAll(*Rewards, RewardManager::GetRewardDatas(row.Reward));
class BaseItemCell final : public engine::Component {
 public:
  // A cell for each, in a grid or another layout. Where they are small, "UI/SmallItemCell" has larger
  // numbers.
  static void ShowAll(engine::ui::Layout& layout, const std::vector<RewardData>& rewards,
                      const char* look = "UI/BaseItemCell");

  // Each shows nothing but the new thing: marks that were set before are gone.
  void SetData(const RewardData& reward);
  void SetData(const ItemData& item);
  void SetData(const EquipData& equip);
  // A hero box, with how many of them the player has.
  void SetData(const UnitCardPrototype& box);

  // A card that the player has yet to see.
  void ShowUnknown();
  // Dims it under a mark: this one was taken already.
  void SetReceived(bool isReceived);
  void SetClickCB(engine::Callback<void(BaseItemCell*)> callback);
  // While it is counted: from 0 to 1 of the amount.
  void ShowPartOfCount(float part);
  // Worth a second look.
  bool IsPrecious() const { return m_Quality >= 3; }

  // The frame tells how rare something is: common, rare, epic, mascot.
  static const char* FrameOf(int quality);
  static const char* FrameOf(const RewardData& reward);

  engine::Ref<engine::ui::Sprite> Frame;
  engine::Ref<engine::ui::Sprite> Icon;      // shows a thing
  engine::Ref<engine::ui::Sprite> Portrait;  // somebody who looks out of the frame
  engine::Ref<engine::ui::Sprite> Race, Fragment;
  engine::Ref<engine::ui::Label> Count;
  engine::Ref<StarComponent> Stars;
  engine::Ref<ToolTipHandler> Tip;  // says what it is while a finger rests on it
  // Switched on by whoever shows the cell.
  engine::Ref<engine::SceneObject> Glow, Received, RedPoint, NewTip, UpTip;
  FIELDS(Component, Frame, Icon, Portrait, Race, Fragment, Count, Stars, Tip, Glow, Received, RedPoint,
         NewTip, UpTip)

  void OnClick();
  METHODS(Component, OnClick)

 private:
  int64_t m_Count = 0;
  int m_Quality = 1;
  engine::Callback<void(BaseItemCell*)> m_clickCb;
};

}  // namespace game
