#include "ui/BaseItemCell.h"

#include "data/ItemPrototype.h"
#include "engine/core/Class.h"
#include "engine/core/Format.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"
#include "model/ItemData.h"
#include "model/RewardData.h"

namespace game {

namespace {

// The frame tells how rare something is.
const char* FrameOf(int quality) {
  switch (quality) {
    case 2:
      return "frame-item-rare";
    case 3:
      return "frame-item-epic";
    case 4:
      return "frame-item-mascot";
    default:
      return "frame-item-common";
  }
}

int QualityOf(const RewardData& reward) {
  if (reward.RewardType != ERewardType::ItemType) return 1;
  return ItemDatas[reward.RewardId].Quality;
}

}  // namespace

void BaseItemCell::SetData(const RewardData& reward) {
  bool isCard = reward.RewardType == ERewardType::HeroType || reward.RewardType == ERewardType::TailorUnit;
  Show(reward.Icon, QualityOf(reward), isCard ? "" : engine::Format("{0:n0}", reward.Count));
}

void BaseItemCell::SetData(const ItemData& item) {
  Show(item.Proto->Icon, item.Proto->Quality, engine::Format("{0:n0}", item.Count));
}

void BaseItemCell::Show(const std::string& icon, int quality, const std::string& count) {
  Icon->SetSpriteName(icon);
  Frame->SetSpriteName(FrameOf(quality));
  Count->SetText(count);
  SetReceived(false);
  SetRedPoint(false);
}

void BaseItemCell::SetReceived(bool isReceived) {
  Received->SetActive(isReceived);
  constexpr float dimmed = 0.6f;
  Icon->SetColor(isReceived ? engine::Color(dimmed, dimmed, dimmed) : engine::Color());
}

void BaseItemCell::SetRedPoint(bool isShown) {
  RedPoint->SetActive(isShown);
}

void BaseItemCell::SetClickCB(engine::Callback<void(BaseItemCell*)> callback) {
  m_clickCb = std::move(callback);
}

void BaseItemCell::OnClick() {
  if (m_clickCb) m_clickCb(this);
}

REGISTER(BaseItemCell)

}  // namespace game
