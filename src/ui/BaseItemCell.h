#pragma once

#include "engine/core/Callback.h"
#include "engine/scene/Component.h"
#include "engine/ui/Widgets.h"

namespace game {

struct ItemData;
struct RewardData;

// The square cell that shows one item, currency, card or piece of equipment nearly everywhere:
//   Rewards->Show(RewardManager::GetRewardDatas(ids), "UI/BaseItemCell", [](BaseItemCell& cell, const auto&
//   reward) {
//     cell.SetData(reward);
//   });
class BaseItemCell final : public engine::Component {
 public:
  void SetData(const RewardData& reward);
  void SetData(const ItemData& item);

  // Dims it under a mark: this one was taken already.
  void SetReceived(bool isReceived);
  void SetRedPoint(bool isShown);
  void SetClickCB(engine::Callback<void(BaseItemCell*)> callback);

  engine::Ref<engine::ui::Sprite> Icon, Frame;
  engine::Ref<engine::ui::Label> Count;
  engine::Ref<engine::SceneObject> Received, RedPoint;
  FIELDS(Component, Icon, Frame, Count, Received, RedPoint)

  void OnClick();
  METHODS(Component, OnClick)

 private:
  void Show(const std::string& icon, int quality, const std::string& count);

  engine::Callback<void(BaseItemCell*)> m_clickCb;
};

}  // namespace game
