#include "ui/ItemDetails.h"

#include "engine/core/Class.h"
#include "engine/core/Format.h"
#include "engine/text/Localizer.h"
#include "engine/ui/Label.h"
#include "model/Price.h"
#include "model/RewardData.h"
#include "model/RewardHandler.h"
#include "ui/BaseItemCell.h"

namespace game {

void ItemDetails::SetData(const RewardData& thing) {
  const RewardLook look = RewardHandler::LookOf(thing);
  Thing->SetData(thing);
  // Without a term the text before would stay.
  for (const auto& text : {ThingName, Description}) text->Get<engine::ui::Label>()->SetText("");
  ThingName->SetTerm(look.Name);
  Description->SetTerm(look.Description);
  const bool isCounted =
      thing.RewardType == ERewardType::ItemType || thing.RewardType == ERewardType::ResourceType;
  HaveCount->Host()->SetActive(isCounted);
  HaveCount->SetParameter("Value",
                          engine::Format("{0:n0}", Price(thing.RewardType, thing.RewardId, 0).Owned()));
}

REGISTER(ItemDetails)

}  // namespace game
