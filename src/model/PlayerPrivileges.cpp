/*
 * Keeps the player's privileges by id and works out what they add. The server's entries replace
 * the stored object, while local ones change only its end time. PrivilegeBonus is what other code
 * asks for the number, as MaxBagCount does.
 */
#include "buff.pb.h"
#include "init.pb.h"
#include "model/LoginStep.h"
#include "model/PlayerData.h"
#include "model/PrivilegeData.h"
#include "model/PrivilegePrototype.h"

namespace game {

const LoginStep privileges(LoginStep::EachLogin, [](PlayerData& player, const ::Init& state) {
  for (const ::BuffInfo& privilege : state.buffinfo()) player.UpdatePrivilege(privilege);
});

// The server sends one number: what it means depends on the privilege.
void PlayerData::UpdatePrivilege(const ::BuffInfo& privilege) {
  int id = privilege.buffid();
  // The same number goes in as end time and as count.
  m_PrivilegeDataDic.Set(id, std::make_shared<PrivilegeData>(id, privilege.param(), privilege.param()));
}

void PlayerData::UpdateLocalPrivilege(int id, int64_t endTime) {
  // A known privilege keeps its count, and only the end time moves.
  if (auto privilege = GetPrivilegeData(id))
    privilege->EndTime = endTime;
  else
    m_PrivilegeDataDic.Add(id, std::make_shared<PrivilegeData>(id, endTime));
}

void PlayerData::OnUpdateSpeedUpAndAiPrivilegeData() {
  constexpr int ofBattles = 4;
  // The largest end time there is keeps these privileges from running out.
  for (const PrivilegePrototype& row : PrivilegeDatas)
    if (row.Type == ofBattles) UpdateLocalPrivilege(row.Id, std::numeric_limits<int64_t>::max());
}

int PlayerData::PrivilegeBonus(int id) const {
  auto privilege = GetPrivilegeData(id);
  // A privilege that is unknown, not active or without parameters adds 0, so callers can add the
  // result without a check.
  if (!privilege || !privilege->IsPrivilegeActive() || privilege->Proto->Parama.empty()) return 0;
  return privilege->Proto->Parama[0];
}

void PlayerData::OnRefreshPrivilege() {
  // Takes one from the count of each privilege, whatever its type.
  for (auto& [id, privilege] : m_PrivilegeDataDic) --privilege->Count;
}

}  // namespace game
