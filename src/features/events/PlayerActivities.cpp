/*
 * Keeps the server's events in one list, found by their number, and asks for them again at each
 * new day.
 */
#include "features/events/PlayerActivities.h"

#include "activity_list.pb.h"
#include "features/events/ActivityCommands.h"
#include "features/sevendays/PlayerSevenDayTasks.h"
#include "foundation/TimeUtils.h"
#include "model/DailyReset.h"
#include "model/PlayerData.h"

namespace game {

// Events begin and end with a day.
static const DailyReset newDay([] { GetActivityListCommand.Fetch(); });

void PlayerActivities::HandlePlayerActivities(const Messages<::Activity>& activities) {
  for (const ::Activity& activity : activities) {
    // Replaces the whole event, adding it first if it is new.
    Of(static_cast<ActivityTag>(activity.actid())) = activity;
    if (activity.has_weektaskinfo())
      PlayerData::Get().Record<PlayerSevenDayActivity>().UpdateData(activity.weektaskinfo());
  }
}

::Activity& PlayerActivities::Of(ActivityTag tag) {
  // A linear search. An unknown event is added with its number, so the next call finds the same
  // one.
  auto& known = *m_Activities->mutable_activitylist();
  const auto found = std::ranges::find(known, static_cast<int>(tag), &::Activity::actid);
  if (found != known.end()) return *found;
  ::Activity& added = *known.Add();
  added.set_actid(static_cast<int>(tag));
  return added;
}

// Searches the list itself, since Of could add an event and this method is const.
bool PlayerActivities::CheckIsOpen(ActivityTag tag) const {
  return std::ranges::any_of(m_Activities->activitylist(), [tag](const ::Activity& activity) {
    return activity.actid() == static_cast<int>(tag) && TimeUtils::IsAhead(activity.endtime());
  });
}

}  // namespace game
