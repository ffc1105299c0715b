/*
 * Shows the splinters of one item, what they can be turned into and where to find more, and sends
 * the request to use them. OnInit picks the item and fills the window; the other methods read that
 * item, so it must come first. The picker's count then sets both the cost shown and the amount
 * requested.
 */
#include "features/heroes/FragmentSynthesisDialog.h"

#include "battle/sim/BattleId.h"
#include "battle/sim/UnitPrototype.h"
#include "data/ItemPrototype.h"
#include "engine/core/Class.h"
#include "engine/core/Format.h"
#include "engine/text/Localizer.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "features/bag/RoomInBag.h"
#include "features/campaign/MainStageManager.h"
#include "features/heroes/HeroCommands.h"
#include "item.pb.h"
#include "model/HeroData.h"
#include "model/ItemData.h"
#include "model/PlayerData.h"
#include "model/Price.h"
#include "ui/BaseItemCell.h"
#include "ui/CountPicker.h"
#include "ui/UIUtils.h"

namespace game {

void FragmentSynthesisDialog::OnInit(int itemId) {
  m_Item = &ItemDatas[itemId];
  // Whole division drops the rest: 250 owned at 100 each allow 2. With fewer than 100 it gives 0,
  // which disables the button below.
  int64_t owned = PlayerData::Get().GetItemCount(itemId), most = owned / m_Item->FragmentsNeeded();
  Piece->SetData(ItemData(itemId, owned));
  ItemName->SetTerm(m_Item->NameKey);
  Description->SetTerm(m_Item->DescKey);
  constexpr int ofHero = 2;
  HeroLines->SetActive(m_Item->SubType == ofHero);
  // The second parameter holds the unit's id, so the size is checked before it is read.
  if (m_Item->SubType == ofHero && m_Item->Param.size() > 1) ShowHero(m_Item->Param[1]);
  ShowSources();
  Picker->SetRange(most);
  Call->SetEnabled(most > 0);
}

void FragmentSynthesisDialog::ShowHero(const std::string& unitId) {
  const UnitPrototype& unit = Units[unitId];
  Rarity->SetTerm(engine::Format("UI/Knapsack/Fragment/UnitRarity{0}", unit.Quality));
  People->SetTerm(UIUtils::GetTermByRace(unit.Race));
  auto cards = PlayerData::Get().GetPlayerHerosByConfigID(unit.BaseUnitId());
  HaveCount->SetParameter("Value", std::to_string(cards.size()));
}

// The last three stages that the player has reached.
void FragmentSynthesisDialog::ShowSources() {
  BattleId reached = PlayerData::Get().PlayerFarestBattleID();
  std::vector<std::string> stages;
  for (const ItemFromParam& from : m_Item->itemFromParams) {
    BattleId stage{BattleType::Story, from.ChapterId, from.AreaId, from.StageId};
    // Stages beyond the farthest one reached are left out.
    if (stage.Number() > reached.Number()) continue;
    stages.push_back(MainStageManager::StageName(stage));
  }
  constexpr size_t shown = 3;
  std::string text;
  // Starts three before the end: 5 stages begin at index 2. The min keeps the unsigned subtraction
  // from wrapping when there are fewer than three.
  for (size_t i = stages.size() - std::min(stages.size(), shown); i < stages.size(); ++i)
    text += (text.empty() ? "" : ", ") + stages[i];
  From->Host()->SetActive(!text.empty());
  From->SetParameter("Value", text);
}

void FragmentSynthesisDialog::OnCount(int count) {
  int64_t owned = PlayerData::Get().GetItemCount(m_Item->Id);
  // Owned against needed: 250 pieces and a count of 3 at 100 each print "250 / 300".
  Cost->SetText(engine::Format("{0:n0} / {1:n0}", owned, int64_t{count} * m_Item->FragmentsNeeded()));
}

void FragmentSynthesisDialog::OnSynthesisBtnClick() {
  const Price pieces(ERewardType::ItemType, m_Item->Id, m_Item->FragmentsNeeded());
  // The price is that of a single use, while the room is asked for the whole count. If the first
  // check tells a reason, the second isn't made.
  if (pieces.WhyNotPay().Tell() || WhyNoRoomInBag(Picker->Count()).Tell()) return;
  UseItemRequest request;
  request.set_itemid(m_Item->Id);
  request.set_count(Picker->Count());
  // Closes on the answer, not on sending.
  HeroUserItemCommand.Send(request, {this, [this](const auto&) { CloseDialog(); }});
}

REGISTER(FragmentSynthesisDialog)

}  // namespace game
