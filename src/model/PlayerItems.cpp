#include "data/ItemPrototype.h"
#include "foundation/LoggerHelper.h"
#include "init.pb.h"
#include "model/ChooseBoxData.h"
#include "model/DropMissing.h"
#include "model/ERewardType.h"
#include "model/ItemData.h"
#include "model/LoginStep.h"
#include "model/PlayerData.h"
#include "model/RewardManager.h"
#include "reward.pb.h"
#include "settings/SettingUtil.h"

namespace game {

namespace {

const LoginStep items(LoginStep::EachLogin,
                      [](PlayerData& player, const ::Init& state) { player.LoadPlayerItemList(state); });

const LoginStep boxes(LoginStep::EachLogin,
                      [](PlayerData& player, const ::Init& state) { player.LoadChooseBoxData(state); });

const RewardHandler item(ERewardType::ItemType, [](PlayerData& player, const ::Reward& reward) {
  if (!reward.has_item()) return;
  player.UpdateItem(reward.item());
  int id = reward.item().configid();
  const ItemPrototype* row = ItemDatas.Find(id);
  // The bag marks it until it was looked at.
  if (row && row->IsThing()) SettingUtil::SetNewGetItem(row->Type, row->SubType, id, true);
});

const RewardHandler box(ERewardType::HeroBox, [](PlayerData& player, const ::Reward& reward) {
  if (!reward.has_choosebox()) return;
  player.HandleChooseBoxData(reward.choosebox());
  SettingUtil::SetNewGetChooseBox(reward.choosebox().configid(), true);
});

}  // namespace

// --- Items ---

void PlayerData::LoadPlayerItemList(const ::Init& state) {
  DropMissing(m_ItemDic, state.item(), &::Item::uuid);
  for (const ::Item& item : state.item()) UpdateItem(item);
  InvokeOnPlayerDataChanged(PlayerDataKey::Item);
}

std::vector<std::shared_ptr<ItemData>> PlayerData::ItemList() const {
  return SortedRecords(m_ItemDic);
}

int64_t PlayerData::GetItemCount(int itemId) const {
  int64_t count = 0;
  for (const auto& [uuid, stack] : m_ItemDic)
    if (stack->ConfigId == itemId) count += stack->Count;
  return count;
}

void PlayerData::UpdateItem(const ::Item& item) {
  if (auto* stack = m_ItemDic.Find(item.uuid())) {
    (*stack)->Count = item.count();
    if (item.count() <= 0) m_ItemDic.Remove(item.uuid());
  } else if (auto added = ItemData::BuildAItemData(item)) {
    m_ItemDic.Add(item.uuid(), std::move(added));
  }
  InvokeOnPlayerDataChanged(PlayerDataKey::Item);
}

void PlayerData::UpdateItem(int itemId, int64_t totalCount) {
  for (const auto& [uuid, stack] : m_ItemDic) {
    if (stack->ConfigId != itemId) continue;
    stack->Count = totalCount;
    if (totalCount <= 0) m_ItemDic.Remove(uuid);
    return InvokeOnPlayerDataChanged(PlayerDataKey::Item);
  }
  LoggerHelper::Error("don't has this item, this item configId =" + std::to_string(itemId));
}

// --- Boxes ---

void PlayerData::LoadChooseBoxData(const ::Init& state) {
  DropMissing(m_ChooseBoxDic, state.choosebox(), &::ChooseBox::configid);
  for (const ::ChooseBox& box : state.choosebox()) HandleChooseBoxData(box);
  InvokeOnPlayerDataChanged(PlayerDataKey::ChooseBox);
}

void PlayerData::HandleChooseBoxData(const ::ChooseBox& box) {
  if (auto stack = GetChooseBoxData(box.configid()))
    stack->UpdateData(box);
  else if (auto added = ChooseBoxData::BuildAChooseBoxData(box))
    m_ChooseBoxDic.Add(box.configid(), std::move(added));
  InvokeOnPlayerDataChanged(PlayerDataKey::ChooseBox);
}

void PlayerData::UpdateChooseBoxData(int boxId, int64_t totalCount) {
  auto stack = GetChooseBoxData(boxId);
  if (!stack) return;
  stack->Count = totalCount;
  InvokeOnPlayerDataChanged(PlayerDataKey::ChooseBox);
}

std::vector<std::shared_ptr<ChooseBoxData>> PlayerData::GetAllChooseBoxData() const {
  std::vector<std::shared_ptr<ChooseBoxData>> boxes = m_ChooseBoxDic.Values();
  std::erase_if(boxes, [](const auto& box) { return box->Count <= 0; });
  return boxes;
}

}  // namespace game
