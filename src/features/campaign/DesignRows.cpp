/*
 * Declares the campaign's row types to the data layer, one entry each with its Id member; in
 * MainStoryAreaPrototype that Id is a string.
 */
#include "data/RowClass.h"
#include "features/campaign/ChapterVideoPrototype.h"
#include "features/campaign/DailyPvePrototype.h"
#include "features/campaign/MainStoryAreaPrototype.h"
#include "features/campaign/MainStoryBranchPrototype.h"
#include "features/campaign/MainStoryPrototype.h"

namespace game {

DESIGN_ROW(ChapterVideoPrototype, Id)
DESIGN_ROW(DailyPvePrototype, Id)
DESIGN_ROW(MainStoryAreaPrototype, Id)
DESIGN_ROW(MainStoryBranchPrototype, Id)
DESIGN_ROW(MainStoryPrototype, Id)

}  // namespace game
