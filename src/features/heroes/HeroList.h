#pragma once

#include "engine/core/EnumTable.h"

namespace game {

class UILoopTitleGrid;
struct HeroData;
enum class Race : int;

ENUM(KnapsackShowType, All, Tower, Hero, Unit);
ENUM(KnapsackSortType, Level, Cost, Star);

using HeroCards = std::vector<std::shared_ptr<HeroData>>;

// The player's cards: who is in a squad comes first.
HeroCards OwnCards(Race race, KnapsackShowType kind, KnapsackSortType order);
// One card of each kind, as it would be if the player had brought it as far as his best one.
// Those with a present come first.
HeroCards GalleryCards(Race race);

// A tap on a card opens its details, where the player can leaf through the others.
void ShowHeroList(UILoopTitleGrid& grid, const HeroCards& cards, bool isNewList);

}  // namespace game
