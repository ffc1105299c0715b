/*
 * Fills an item cell from whatever it is to show. The overloads of SetData turn an item, a piece
 * of equipment or a hero box into a RewardData and end in the first one, where
 * RewardHandler::LookOf supplies sprites, stars and tip texts. That one also resets the marks, so
 * ShowUnknown, SetReceived and the marks that a caller switches on must come after it. A click
 * callback stays when the data changes.
 */
#include "ui/BaseItemCell.h"

#include "engine/audio/PlaySound.h"
#include "engine/core/Class.h"
#include "engine/core/Format.h"
#include "engine/io/Resources.h"
#include "engine/ui/Label.h"
#include "engine/ui/Layout.h"
#include "engine/ui/Sprite.h"
#include "model/ChooseBoxData.h"
#include "model/EquipData.h"
#include "model/ItemData.h"
#include "model/PlayerData.h"
#include "model/RewardData.h"
#include "model/RewardHandler.h"
#include "model/UnitCardPrototype.h"
#include "ui/StarComponent.h"
#include "ui/ToolTipHandler.h"

namespace game {

void BaseItemCell::SetData(const RewardData& reward) {
  const RewardLook look = RewardHandler::LookOf(reward);
  m_Quality = look.Quality;
  Frame->SetSpriteName(FrameOf(look.Quality));
  Icon->SetSpriteName(look.Icon);
  Portrait->SetSpriteName(look.Portrait);
  Race->SetSpriteName(look.Race);
  Fragment->Host()->SetActive(look.IsFragment);
  Stars->SetData(look.Stars);
  Tip->ToolTipKeyTitle = look.Name;
  Tip->ToolTipKeyText = look.Description;
  // A count of 0 stands for no number at all: ShowPartOfCount then leaves the label empty.
  m_Count = look.IsCounted ? reward.Count : 0;
  ShowPartOfCount(1);
  SetReceived(false);
  for (const auto& mark : {Glow, RedPoint, NewTip, UpTip}) mark->SetActive(false);
}

void BaseItemCell::SetData(const ItemData& item) {
  SetData(RewardData(ERewardType::ItemType, item.ConfigId, item.Count));
}

void BaseItemCell::SetData(const EquipData& equip) {
  RewardData reward(ERewardType::Equip, equip.ConfigId, 0);
  reward.Level = equip.Level;
  SetData(reward);
}

void BaseItemCell::SetData(const UnitCardPrototype& box) {
  auto owned = PlayerData::Get().GetChooseBoxData(box.Id);
  SetData(RewardData(ERewardType::HeroBox, box.Id, owned ? owned->Count : 0));
}

const char* BaseItemCell::FrameOf(const RewardData& reward) {
  return FrameOf(RewardHandler::LookOf(reward).Quality);
}

const char* BaseItemCell::FrameOf(int quality) {
  switch (quality) {
    case RewardLook::Rare:
      return "frame-item-rare";
    case RewardLook::Epic:
      return "frame-item-epic";
    case RewardLook::Mascot:
      return "frame-item-mascot";
    default:
      return "frame-item-common";
  }
}

void BaseItemCell::ShowPartOfCount(float part) {
  // In double, because a float holds whole numbers exactly only up to 16,777,216. The fraction is
  // cut off: 25 at part 0.5 shows 12.
  auto shown = static_cast<int64_t>(static_cast<double>(m_Count) * part);
  Count->SetText(m_Count > 0 ? engine::Format("{0:n0}", shown) : "");
}

// Frame, icon and count stay as SetData left them.
void BaseItemCell::ShowUnknown() {
  Portrait->SetSpriteName("hero-unknown");
  Race->SetSpriteName("");
  Stars->SetData(0);
  Tip->ToolTipKeyTitle = "Rewards/Somebody";
  Tip->ToolTipKeyText = "Rewards/SomebodyText";
  Glow->SetActive(true);
}

void BaseItemCell::SetReceived(bool isReceived) {
  Received->SetActive(isReceived);
  constexpr float dimmed = 0.6f;
  // The other branch puts the colour back, which a cell that is filled again needs.
  engine::Color color = isReceived ? engine::Color(dimmed, dimmed, dimmed) : engine::Color();
  Icon->SetColor(color);
  Portrait->SetColor(color);
}

void BaseItemCell::SetClickCB(engine::Callback<void(BaseItemCell*)> callback) {
  m_clickCb = std::move(callback);
  // The tip is for taps only while no callback takes them; setting an empty callback gives them
  // back.
  Tip->IsForTaps = !m_clickCb;
}

void BaseItemCell::OnClick() {
  if (!m_clickCb) return;
  engine::PlaySound("button.press");
  m_clickCb(this);
}

void BaseItemCell::ShowAll(engine::ui::Layout& layout, const std::vector<RewardData>& rewards,
                           const char* look) {
  layout.Show(rewards, engine::Resources::Find<engine::SceneObject>(look),
              [](BaseItemCell& cell, const RewardData& reward) { cell.SetData(reward); });
}

REGISTER(BaseItemCell)

}  // namespace game
