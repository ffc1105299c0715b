/*
 * Keeps the sign-in activities by id: Load replaces them all with what the server sent, and
 * OnUpdateSignActivityInfo later adds a taken day to one of them.
 */
#include "features/signin/PlayerSignActivity.h"

#include "activity.pb.h"
#include "model/BaseData.h"

namespace game {

void PlayerSignActivity::Load(const Messages<::SignActivityInfo>& activities) {
  m_Activities.Clear();
  for (const ::SignActivityInfo& activity : activities)
    m_Activities.Set(activity.id(),
                     {.LoginDay = activity.loginday(),
                      .ReceiveId = {activity.receiveid().begin(), activity.receiveid().end()}});
}

// An id that was not loaded is ignored.
void PlayerSignActivity::OnUpdateSignActivityInfo(int id, int day) {
  if (Activity* activity = m_Activities.Find(id)) AddOnce(activity->ReceiveId, day);
}

}  // namespace game
