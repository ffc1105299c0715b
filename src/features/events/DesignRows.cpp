/*
 * Names the key member of each type of design row used by the events. The types themselves are
 * structs in the included headers, whose members are read from the columns of a row. A type may be
 * listed here without a table in DesignTables.cpp, as OfflineHeroPrototype is.
 */
#include "data/RowClass.h"
#include "features/events/ActivityPrototype.h"
#include "features/events/ActivitySevenDayPreviewPrototype.h"
#include "features/events/ActivitySevenDayPrototype.h"
#include "features/events/FlowerLevelPrototype.h"
#include "features/events/FlowerPKPrototype.h"
#include "features/events/FlowerTimesPrototype.h"
#include "features/events/LevelPassPrototype.h"
#include "features/events/OfflineHeroPrototype.h"
#include "features/events/OfflineRewardPrototype.h"
#include "features/events/OfflineShipPrototype.h"
#include "features/events/RoulettePrototype.h"
#include "features/events/ServeCodePrototype.h"
#include "features/events/ServeNewRewardPrototype.h"
#include "features/events/ServeOldRewardPrototype.h"
#include "features/events/ServeTaskPrototype.h"
#include "features/events/SevenDayBoxPrototype.h"
#include "features/events/SevenDayPreviewPrototype.h"
#include "features/events/SevenDayPrototype.h"
#include "features/events/SevendayRewardPrototype.h"
#include "features/events/SignInPrototype.h"
#include "features/events/StoryPassPrototype.h"
#include "features/events/TreePrototype.h"
#include "features/events/WarTokenPrototype.h"

namespace game {

// The second argument has to be a member of the struct. It is Id for all but ServeCodePrototype,
// which goes by TypeId. For a type that has a table in DesignTables.cpp, the key given there is
// the same, so a change of key has to be made in both places.
DESIGN_ROW(ActivityPrototype, Id)
DESIGN_ROW(ActivitySevenDayPreviewPrototype, Id)
DESIGN_ROW(ActivitySevenDayPrototype, Id)
DESIGN_ROW(FlowerLevelPrototype, Id)
DESIGN_ROW(FlowerPKPrototype, Id)
DESIGN_ROW(FlowerTimesPrototype, Id)
DESIGN_ROW(LevelPassPrototype, Id)
DESIGN_ROW(OfflineHeroPrototype, Id)
DESIGN_ROW(OfflineRewardPrototype, Id)
DESIGN_ROW(OfflineShipPrototype, Id)
DESIGN_ROW(RoulettePrototype, Id)
DESIGN_ROW(ServeCodePrototype, TypeId)
DESIGN_ROW(ServeNewRewardPrototype, Id)
DESIGN_ROW(ServeOldRewardPrototype, Id)
DESIGN_ROW(ServeTaskPrototype, Id)
DESIGN_ROW(SevenDayBoxPrototype, Id)
DESIGN_ROW(SevenDayPreviewPrototype, Id)
DESIGN_ROW(SevenDayPrototype, Id)
DESIGN_ROW(SevendayRewardPrototype, Id)
DESIGN_ROW(SignInPrototype, Id)
DESIGN_ROW(StoryPassPrototype, Id)
DESIGN_ROW(TreePrototype, Id)
DESIGN_ROW(WarTokenPrototype, Id)

}  // namespace game
