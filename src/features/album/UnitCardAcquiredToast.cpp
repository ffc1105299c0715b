/*
 * Builds the toast that tells of cards received, folds another one for the same unit into it, and
 * composes the text only when it is about to be shown.
 */
#include "features/album/UnitCardAcquiredToast.h"

#include "battle/sim/UnitPrototype.h"
#include "engine/text/Language.h"
#include "settings/I18NManager.h"
#include "settings/LocKey.h"
#include "startup/GameManager.h"
#include "ui/GlassPaneManager.h"

namespace game {

void UnitCardAcquiredToast::Send(const UnitPrototype& unit, int quantity) {
  GlassPaneManager::QueueToast(engine::Make<UnitCardAcquiredToast>(unit, quantity), ToastLength::Normal);
}

UnitCardAcquiredToast::UnitCardAcquiredToast(const UnitPrototype& unit, int quantity)
    : m_BaseUnit(Units[unit.BaseUnitId()]), m_Quantity(quantity) {
  Icon = m_BaseUnit.HeadIcon;
}

bool UnitCardAcquiredToast::OfferMerge(const AbstractToast& toast) {
  auto* other = dynamic_cast<const UnitCardAcquiredToast*>(&toast);
  // Both references point into Units, so the same address means the same base unit, whatever star
  // either toast was sent with.
  if (!other || &other->m_BaseUnit != &m_BaseUnit) return false;
  m_Quantity += other->m_Quantity;
  return true;
}

void UnitCardAcquiredToast::PrepareToPresent() {
  // Read this late, the amount includes merged toasts: 2 and 3 give 5.
  I18NManager::SetToken("unitName", engine::Language::Text(m_BaseUnit.LocKey));
  I18NManager::SetToken("amount", std::to_string(m_Quantity));
  TextContent = GameManager::GetText(LocKey::TOAST_UNIT_ACQUIRE);
}

}  // namespace game
