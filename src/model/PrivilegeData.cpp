/*
 * Decides whether a privilege is in force, by its id: some run until EndTime, some while Count is
 * above 0, and some for as long as the player has them.
 */
#include "model/PrivilegeData.h"

#include "foundation/TimeUtils.h"
#include "model/PlayerData.h"
#include "model/PrivilegePrototype.h"

namespace game {

PrivilegeData::PrivilegeData(int id, int64_t endTime, int64_t count)
    : BaseData(BaseType::PrivilegeData, id), EndTime(endTime), Count(count), Proto(&PrivilegeDatas[id]) {}

bool PrivilegeData::IsAnyActive(std::initializer_list<int> ids) {
  return std::any_of(ids.begin(), ids.end(), [](int id) {
    auto privilege = PlayerData::Get().GetPrivilegeData(id);
    return privilege && privilege->IsPrivilegeActive();
  });
}

bool PrivilegeData::MayPlayByItself() {
  constexpr int adverts = 2;
  // Privilege 2 runs out with its end time; AutoPlay, 12, does not. Either is enough.
  return IsAnyActive({adverts, AutoPlay});
}

bool PrivilegeData::IsPrivilegeActive() const {
  switch (ConfigId) {
    case 1:
    case 2:
    case 5:
    case 6:
    case 7:
    case 8:
    case 9:
    case 10:
      return TimeUtils::IsAhead(EndTime);
    case 3:
    case 4:
      return Count > 0;
    case 11:
    case 12:
      return true;
    default:
      // An id without a case here is never active, so a new privilege needs one.
      return false;
  }
}

}  // namespace game
