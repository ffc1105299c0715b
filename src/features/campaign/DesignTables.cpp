/*
 * Binds each table to its data name, with Id as the key; the movie table takes Replace, the two
 * others Refuse.
 */
#include "data/DesignTable.h"
#include "features/campaign/ChapterVideoPrototype.h"
#include "features/campaign/MainStoryAreaPrototype.h"
#include "features/campaign/MainStoryBranchPrototype.h"

namespace game {

DESIGN_TABLE(ChapterVideoDatas, "td_movie_data", Id, Replace)
DESIGN_TABLE(MainStoryBranchDatas, "td_branch_data", Id, Refuse)
DESIGN_TABLE(StoryAreaDatas, "td_mainstory_area_data", Id, Refuse)

}  // namespace game
