/*
 * Lets the player pick a number of one item or box and then spends it. The dialog holds either
 * m_Item or m_Box: each way of filling it clears the other, and all of them go through Show. On
 * yes, a callback from outside takes precedence over the item's own use, and boxes come last.
 * Kinds that offer a choice pass through ItemSelectDialog before their request is sent.
 */
#include "features/bag/ItemNumberSelectDialog.h"

#include "data/ItemPrototype.h"
#include "engine/core/Class.h"
#include "engine/text/Localizer.h"
#include "engine/ui/Sprite.h"
#include "features/bag/ItemSelectDialog.h"
#include "features/bag/RoomInBag.h"
#include "features/heroes/HeroCommands.h"
#include "item.pb.h"
#include "model/ChooseBoxData.h"
#include "model/PlayerData.h"
#include "model/RewardData.h"
#include "model/UnitCardPrototype.h"
#include "ui/CountPicker.h"
#include "ui/DialogManager.h"
#include "ui/ItemDetails.h"
#include "ui/TipDialog.h"

namespace game {

namespace {

// What using it means, as the table numbers it.
enum SubType { Used = 6, OffersChoice = 7, UsedToo = 8, UsedInBatches = 9 };

// How many of it are used at once.
int StepOf(const ItemPrototype& item) {
  // A batch item whose first Param is "10" is counted in tens; other kinds, or a batch item
  // without Param, go one by one.
  return item.SubType == UsedInBatches && !item.Param.empty() ? std::atoi(item.Param[0].c_str()) : 1;
}

void SendItem(int item, int count, int choice) {
  UseItemRequest request;
  request.set_itemid(item);
  request.set_count(count);
  request.set_index(choice);
  HeroUserItemCommand.Send(request);
}

void SendBox(int box, int count, int choice) {
  if (WhyNoRoomInBag(count).Tell()) return;
  ChooseBoxRequest request;
  request.set_id(box);
  request.set_count(count);
  request.set_index(choice);
  ChooseHeroBoxCommand.Send(request);
}

}  // namespace

// The range test holds because the four kinds are numbered 6 to 9 without a gap.
bool ItemNumberSelectDialog::IsUsable(const ItemPrototype& item) {
  return item.SubType >= Used && item.SubType <= UsedInBatches;
}

void ItemNumberSelectDialog::SetData(int itemId) {
  m_Item = &ItemDatas[itemId];
  m_Box = nullptr;
  m_Use = {};
  Show(m_Item->NameKey, RewardData(ERewardType::ItemType, itemId, PlayerData::Get().GetItemCount(itemId)),
       StepOf(*m_Item));
}

void ItemNumberSelectDialog::SetData(int itemId, int atMost, const char* verb,
                                     engine::Callback<void(int count)> use) {
  // Has to run first: it clears m_Use and sets the common verb and the full range, which the lines
  // below replace. With 12 owned and atMost 5, the picker ends up with 5.
  SetData(itemId);
  Verb->SetTerm(verb);
  m_Use = std::move(use);
  Picker->SetRange(std::min<int64_t>(PlayerData::Get().GetItemCount(itemId), atMost));
}

void ItemNumberSelectDialog::SetBox(int boxId) {
  m_Item = nullptr;
  m_Use = {};
  m_Box = &UnitCardDatas[boxId];
  auto owned = PlayerData::Get().GetChooseBoxData(boxId);
  Show(m_Box->Name, RewardData(ERewardType::HeroBox, boxId, owned ? owned->Count : 0), 1);
}

void ItemNumberSelectDialog::Show(const std::string& name, const RewardData& owned, int step) {
  Title->SetTerm(name);
  Verb->SetTerm("UI/Common/Use");
  Details->SetData(owned);
  Picker->SetRange(owned.Count, step);
  // Owning 10 at a step of 10 leaves nothing to pick, so the picker is hidden and the board
  // shrinks; owning 20 shows it.
  const bool isChoice = owned.Count > step;
  Picker->Host()->SetActive(isChoice);
  Board->SetHeight(isChoice ? 700.f : 560.f);
}

void ItemNumberSelectDialog::OnClickYesBtn() {
  CloseDialog();
  // Asked before m_Item, which is set as well when a callback was given.
  if (m_Use)
    m_Use(Picker->Count());
  else if (m_Item)
    UseItem();
  else
    OpenBoxes();
}

void ItemNumberSelectDialog::UseItem() const {
  const int count = Picker->Count();
  // The stock is read anew, as it may have changed since the dialog was filled.
  if (PlayerData::Get().GetItemCount(m_Item->Id) < StepOf(*m_Item)) return TipDialog::Refuse("Error/3");
  if (m_Item->SubType != OffersChoice) return SendItem(m_Item->Id, Picker->Steps(), 0);
  // The callback copies id and count, since this dialog is closed by the time the choice is made.
  DialogManager::PopDialog<ItemSelectDialog>()->SetData(
      m_Item->selectParam, count, [id = m_Item->Id, count](int choice) {
        const RewardData chosen(ItemDatas[id].selectParam.at(choice).GetList());
        if (!WhyNoRoomInBag({chosen}, count).Tell()) SendItem(id, count, choice);
      });
}

void ItemNumberSelectDialog::OpenBoxes() const {
  // Boxes number their kinds differently from items, where 7 offers the choice.
  constexpr int offersChoice = 3;
  int count = Picker->Count();
  if (m_Box->Type != offersChoice) return SendBox(m_Box->Id, count, 0);
  DialogManager::PopDialog<ItemSelectDialog>()->SetData(
      m_Box->m_CommonParam, count, [id = m_Box->Id, count](int choice) { SendBox(id, count, choice); });
}

REGISTER(ItemNumberSelectDialog)

}  // namespace game
