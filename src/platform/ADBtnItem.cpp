#include "platform/ADBtnItem.h"

#include "engine/core/Class.h"
#include "engine/ui/Label.h"
#include "foundation/EventManager.h"
#include "foundation/TimeUtils.h"
#include "model/PlayerData.h"
#include "model/PrivilegeData.h"
#include "platform/ADManager.h"
#include "platform/AdvertRewards.h"
#include "platform/PlayerAdverts.h"

namespace game {

namespace {

// The first two adverts bring the privileges of the same numbers.
constexpr int LastPrivilege = 2;

int64_t EndOfPrivilege(int adId) {
  auto privilege = adId <= LastPrivilege ? PlayerData::Get().GetPrivilegeData(adId) : nullptr;
  return privilege && privilege->IsPrivilegeActive() ? privilege->EndTime : 0;
}

bool IsOwnedForGood(int adId) {
  constexpr int firstForGood = 11;
  return adId <= LastPrivilege && PrivilegeData::IsAnyActive({firstForGood + adId - 1});
}

}  // namespace

void ADBtnItem::OnCreate() {
  EventManager::AddListener<WatchADEvent, &ADBtnItem::ShowState>(this);
}

void ADBtnItem::SetData(int adId, const std::string& parameter) {
  m_AdId = adId;
  m_Parameter = parameter;
  if (IsOwnedForGood(adId)) Host()->SetActive(false);
  ShowState();
}

void ADBtnItem::ShowState() {
  const auto& adverts = PlayerData::Get().Record<PlayerAdverts>();
  m_WaitsUntil = std::max(adverts.GetCoolDownEnd(m_AdId), EndOfPrivilege(m_AdId));
  bool isFree = adverts.IsFirstTime(m_AdId);
  bool isForTicket = !isFree && (ADManager::HasSkipTicket() || m_AdId <= LastPrivilege);
  CoolDown->SetActive(m_WaitsUntil > 0);
  FreeNode->SetActive(!m_WaitsUntil && isFree);
  TicketNode->SetActive(!m_WaitsUntil && isForTicket);
  ADNode->SetActive(!m_WaitsUntil && !isFree && !isForTicket);
  SkipADTicketCount->SetText("x" + std::to_string(PlayerData::Get().GetItemCount(ADManager::SkipTicket)));
}

void ADBtnItem::OnUpdate() {
  if (m_WaitsUntil == 0) return;
  int64_t left = TimeUtils::GetLeftTimeFromServer(m_WaitsUntil);
  if (left <= 0) return ShowState();
  constexpr int64_t hour = 3'600'000;
  int seconds = static_cast<int>(left / 1000);
  CDTimeLb->SetText(left < hour ? TimeUtils::FormatShotTime(seconds) : TimeUtils::FormatTime(seconds));
}

void ADBtnItem::OnADBtnClick() {
  ADManager::OnClickAd(m_AdId, m_Parameter);
}

REGISTER(ADBtnItem)

}  // namespace game
