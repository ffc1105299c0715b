#include "activity_list.pb.h"
#include "features/events/ActivityCommands.h"
#include "server/Answer.h"

namespace server {

namespace {

// None runs at present.
const Answer activities(game::GetActivityListCommand, [](Player&, const auto&, auto&) {});

}  // namespace

}  // namespace server
