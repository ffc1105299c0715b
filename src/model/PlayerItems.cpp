/*
 * Keeps the player's items and choice boxes and says how both look as rewards. Login and rewards
 * bring whole messages, which go through UpdateItem and HandleChooseBoxData to change a known
 * stack or add a new one. Other callers may set just a new total by id. Items are kept by the uuid
 * of their stack and boxes by their configured id, and each change tells PlayerDataKey::Item or
 * ChooseBox.
 */
#include "battle/sim/UnitPrototype.h"
#include "data/ItemPrototype.h"
#include "engine/core/Format.h"
#include "engine/text/Language.h"
#include "foundation/LoggerHelper.h"
#include "init.pb.h"
#include "model/ChooseBoxData.h"
#include "model/DataManager.h"
#include "model/DropMissing.h"
#include "model/ItemData.h"
#include "model/LoginStep.h"
#include "model/PlayerData.h"
#include "model/RewardData.h"
#include "model/RewardHandler.h"
#include "model/RewardManager.h"
#include "model/UnitCardPrototype.h"
#include "reward.pb.h"
#include "settings/SettingUtil.h"

namespace game {

namespace {

const LoginStep items(LoginStep::EachLogin,
                      [](PlayerData& player, const ::Init& state) { player.LoadPlayerItemList(state); });

const LoginStep boxes(LoginStep::EachLogin,
                      [](PlayerData& player, const ::Init& state) { player.LoadChooseBoxData(state); });

void AddItem(PlayerData& player, const ::Reward& reward) {
  if (!reward.has_item()) return;
  player.UpdateItem(reward.item());
  int id = reward.item().configid();
  // An id without a row still reaches the bag, but gets no mark.
  const ItemPrototype* row = ItemDatas.Find(id);
  // The bag marks it until it was looked at.
  if (row && row->IsThing()) SettingUtil::SetNewGetItem(row->Type, row->SubType, id, true);
}

// Tells who comes for them, or what they are for once he is there.
std::string CalledBy(const ItemPrototype& pieces) {
  // The second parameter is the unit and the first is the number put into the text. The caller has
  // to make sure that there are two.
  const UnitPrototype* unit = Units.Find(pieces.Param[1]);
  const std::string* name = unit ? engine::Language::FindText(unit->LocKey) : nullptr;
  // Falls back to the item's own description if the unit or its text is not found.
  if (!name) return pieces.DescKey;
  const PlayerData* player = DataManager::NativePlayerData();  // nobody in the gallery
  const bool isHere = player && std::ranges::count(player->HasHeroIdList(), unit->IntBaseUnitId) > 0;
  return engine::Language::Text(isHere ? "Item/Desc/Common/MoreHeroPiece" : "Item/Desc/Common/HeroPiece",
                                {{"A1", pieces.Param[0]}, {"A2", *name}});
}

RewardLook LookOfItem(const RewardData& reward) {
  constexpr int ofHero = 2;
  const ItemPrototype& item = ItemDatas[reward.RewardId];
  // The size check protects CalledBy, which reads Param[1].
  const bool isFragment = item.SubType == ofHero && item.Param.size() > 1;
  return {.Icon = item.Icon,
          .Name = item.NameKey,
          .Description = isFragment ? CalledBy(item) : item.DescKey,
          .Quality = item.Quality,
          .IsFragment = isFragment};
}

// The item in the message decides the row if there is one, otherwise the id of the reward does.
const RewardHandler item(ERewardType::ItemType,
                         {.Add = &AddItem, .Look = &LookOfItem, .Row = [](const ::Reward& reward) {
                            return reward.has_item() ? reward.item().configid() : reward.id();
                          }});

void AddBox(PlayerData& player, const ::Reward& reward) {
  if (!reward.has_choosebox()) return;
  player.HandleChooseBoxData(reward.choosebox());
  SettingUtil::SetNewGetChooseBox(reward.choosebox().configid(), true);
}

// Boxes of several peoples have none.
std::string SignOfPeople(int camp) {
  auto race = static_cast<Race>(camp);
  // Needs the races from human to ice to follow each other in the enum. A camp outside that range
  // gives an empty sign.
  return race >= Race::human && race <= Race::ice ? "race-" + engine::NameOf(race) : "";
}

RewardLook LookOfBox(const RewardData& reward) {
  constexpr int oneHero = 1;
  const UnitCardPrototype& box = UnitCardDatas[reward.RewardId];
  // The portrait of an unknown hero stands unless the box holds one hero that can be shown.
  RewardLook look{.Portrait = "hero-unknown",
                  .Race = SignOfPeople(box.Camp),
                  .Name = box.Name,
                  .Description = box.Desc,
                  .Quality = box.QualityLevel,
                  .Stars = box.Stars};
  // Only a box of type 1 has its reward list looked up. For the others the list stays empty and
  // the portrait is kept.
  auto inside = box.Type == oneHero ? RewardManager::GetRewardDatas(box.Reward) : std::vector<RewardData>();
  // Asks the handler of the reward inside, so the box shows the same portrait as that reward
  // would.
  if (!inside.empty()) look.Portrait = RewardHandler::LookOf(inside.front()).Portrait;
  return look;
}

const RewardHandler box(ERewardType::HeroBox,
                        {.Add = &AddBox, .Look = &LookOfBox, .Row = [](const ::Reward& reward) {
                           return reward.has_choosebox() ? reward.choosebox().configid() : reward.id();
                         }});

}  // namespace

// --- Items ---

void PlayerData::LoadPlayerItemList(const ::Init& state) {
  DropMissing(m_ItemDic, state.item(), &::Item::uuid);
  for (const ::Item& item : state.item()) UpdateItem(item);
  // Needed although UpdateItem tells each change: if the server's list is empty, the loop tells
  // nothing, but stacks may have been dropped.
  InvokeOnPlayerDataChanged(PlayerDataKey::Item);
}

std::vector<std::shared_ptr<ItemData>> PlayerData::ItemList() const {
  return SortedRecords(m_ItemDic);
}

// Adds up all stacks of the item, so stacks of 99 and 5 give 104. An item that the player doesn't
// have gives 0.
int64_t PlayerData::GetItemCount(int itemId) const {
  int64_t count = 0;
  for (const auto& [uuid, stack] : m_ItemDic)
    if (stack->ConfigId == itemId) count += stack->Count;
  return count;
}

// The message holds the new total of the stack and no difference: a stack of 5 with a message of 3
// has 3 afterwards.
void PlayerData::UpdateItem(const ::Item& item) {
  if (auto* stack = m_ItemDic.Find(item.uuid())) {
    (*stack)->Count = item.count();
    // Removed only after the count was set, so whoever still holds the stack sees that it is used
    // up.
    if (item.count() <= 0) m_ItemDic.Remove(item.uuid());
  } else if (auto added = ItemData::BuildAItemData(item)) {
    // A message from which no item can be built adds nothing, but the notice below is sent all the
    // same.
    m_ItemDic.Add(item.uuid(), std::move(added));
  }
  InvokeOnPlayerDataChanged(PlayerDataKey::Item);
}

// For news that names the item but not the stack. It can't add an item, as there is no uuid to
// keep it under.
void PlayerData::UpdateItem(int itemId, int64_t totalCount) {
  for (const auto& [uuid, stack] : m_ItemDic) {
    if (stack->ConfigId != itemId) continue;
    stack->Count = totalCount;
    if (totalCount <= 0) m_ItemDic.Remove(uuid);
    // Leaves at the first match, so the loop doesn't go on over m_ItemDic after an entry was
    // removed.
    return InvokeOnPlayerDataChanged(PlayerDataKey::Item);
  }
  // The news that the last one is gone may come twice.
  if (totalCount > 0)
    LoggerHelper::Error("don't has this item, this item configId =" + std::to_string(itemId));
}

// --- Boxes ---

void PlayerData::LoadChooseBoxData(const ::Init& state) {
  // Boxes are matched by configured id, so there is one stack for each kind.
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

// Unlike an item, a box with count 0 stays in the dictionary, and GetAllChooseBoxData leaves it
// out. An unknown box is ignored without a notice.
void PlayerData::UpdateChooseBoxData(int boxId, int64_t totalCount) {
  auto stack = GetChooseBoxData(boxId);
  if (!stack) return;
  stack->Count = totalCount;
  InvokeOnPlayerDataChanged(PlayerDataKey::ChooseBox);
}

std::vector<std::shared_ptr<ChooseBoxData>> PlayerData::GetAllChooseBoxData() const {
  // Works on a copy of the values, so the erasing below leaves m_ChooseBoxDic as it is.
  std::vector<std::shared_ptr<ChooseBoxData>> boxes = m_ChooseBoxDic.Values();
  std::erase_if(boxes, [](const auto& box) { return box->Count <= 0; });
  return boxes;
}

}  // namespace game
