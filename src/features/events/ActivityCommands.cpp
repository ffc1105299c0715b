#include "features/events/ActivityCommands.h"

#include "activity_list.pb.h"

namespace game {

const Command<Nothing, ActivityListResponse> GetActivityListCommand("activity_list.getAll",
                                                                    {.HasSpinner = false});

}  // namespace game
