#pragma once

#include <memory>

#include "engine/ui/Widgets.h"

namespace game {

class BaseItemCell;
class UnitInventoryItem;
struct HeroData;
struct UnitPrototype;

// How screens show cards of the older kind.

// Whose they are, and how many; 0 is only a face. Below it, how many of them the player has.
void ShowUnitCards(BaseItemCell& cell, const UnitPrototype& unit, int count);

// How far it is to the next star, with so many cards.
void ShowCardCount(const UnitInventoryItem& card, int cards, engine::ui::Label& count,
                   engine::ui::ProgressBar& bar);

// The card as one of today's, for the screens that show what it can do. It gets the player's own level.
std::shared_ptr<HeroData> AsHero(const UnitInventoryItem& card);

}  // namespace game
