#include "ui/CostCell.h"

#include "engine/core/Class.h"
#include "engine/core/Format.h"
#include "engine/scene/Style.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"
#include "foundation/LoggerHelper.h"
#include "model/PlayerData.h"
#include "model/RewardData.h"

namespace game {

void CostCell::SetData(const std::vector<int>& price) {
  if (price.size() < 3) return LoggerHelper::Error("A price needs a kind, an id and an amount.");
  RewardData goods(price);
  ResIcon->SetSpriteName(goods.Icon);
  ResNumLb->SetText(engine::Format("{0:n0}", goods.Count));
  bool isPayable = PlayerData::Get().CanConsumeResource(price, PlayerData::Alert::Silent);
  ResNumLb->SetColor(*engine::Style::FindColor(isPayable ? "GainOnDark" : "LackOnDark"));
}

REGISTER(CostCell)

}  // namespace game
