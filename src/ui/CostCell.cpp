/*
 * Shows a price as an icon and a grouped number; whether it can be paid is asked only in SetData,
 * so a later change needs another call.
 */
#include "ui/CostCell.h"

#include "engine/core/Class.h"
#include "engine/core/Format.h"
#include "engine/scene/Style.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"
#include "model/Price.h"

namespace game {

void CostCell::SetData(const Price& price) {
  ResIcon->SetSpriteName(price.Icon());
  ResNumLb->SetText(engine::Format("{0:n0}", price.Amount));
  const bool canPay = price.CanPay();
  ResNumLb->SetColor(*engine::Style::FindColor(canPay ? "GainOnDark" : "LackOnDark"));
}

REGISTER(CostCell)

}  // namespace game
