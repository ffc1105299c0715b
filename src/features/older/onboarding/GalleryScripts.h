#pragma once

#include <optional>

#include "features/older/onboarding/OnboardScript.h"
#include "settings/LocKey.h"

namespace game {

class UnitInventoryItem;

// Leads to the album, and there to the cards with which the player can do something.
class HighlightGalleryCards final : public OnboardScript {
 public:
  using Test = bool (UnitInventoryItem::*)(bool showAlert) const;
  HighlightGalleryCards(Test canDoIt, std::optional<LocKey> text, const char* reports)
      : m_CanDoIt(canDoIt), m_Text(text), m_Reports(reports) {}

 private:
  engine::Routine OnExecute() override;

  const Test m_CanDoIt;
  const std::optional<LocKey> m_Text;
  const std::string m_Reports;
};

}  // namespace game
