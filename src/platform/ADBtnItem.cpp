/*
 * Fills one advert button from the player's records. A running wait shows the countdown and hides
 * the rest; otherwise one of the free, ticket or advert faces shows. SetData has to come first, as
 * Refresh and both clicks work with the number and parameter it keeps. The clicks only pass these
 * on: ADManager and AdTipsDialog judge anew what the player may do.
 */
#include "platform/ADBtnItem.h"

#include "engine/core/Class.h"
#include "engine/ui/Label.h"
#include "model/PlayerData.h"
#include "model/PrivilegeData.h"
#include "platform/ADManager.h"
#include "platform/AdTipsDialog.h"
#include "platform/PlayerAdverts.h"
#include "ui/Countdown.h"

namespace game {

namespace {

// The first two adverts bring the privileges of the same numbers.
constexpr int LastPrivilege = 2;

int64_t EndOfPrivilege(int adId) {
  auto privilege = adId <= LastPrivilege ? PlayerData::Get().GetPrivilegeData(adId) : nullptr;
  return privilege && privilege->IsPrivilegeActive() ? privilege->EndTime : 0;
}

// Advert 1 asks for privilege 11 and advert 2 for 11 + 2 - 1 = 12.
bool IsOwnedForGood(int adId) {
  constexpr int firstForGood = 11;
  return adId <= LastPrivilege && PrivilegeData::IsAnyActive({firstForGood + adId - 1});
}

}  // namespace

void ADBtnItem::SetData(int adId, const std::string& parameter) {
  m_AdId = adId;
  m_Parameter = parameter;
  if (IsOwnedForGood(adId)) Host()->SetActive(false);
  Refresh();
}

void ADBtnItem::Refresh() {
  const auto& adverts = PlayerData::Get().Record<PlayerAdverts>();
  // The later end counts; 0 stands for no wait, so both must be 0 for a usable button.
  const int64_t waitsUntil = std::max(adverts.GetCoolDownEnd(m_AdId), EndOfPrivilege(m_AdId));
  bool isFree = adverts.IsFirstTime(m_AdId);
  // Adverts 1 and 2 show the ticket face even without a ticket; the click then tells what is
  // lacking.
  bool isForTicket = !isFree && (ADManager::HasSkipTicket(m_AdId) || m_AdId <= LastPrivilege);
  CoolDown->SetActive(waitsUntil > 0);
  if (waitsUntil > 0) CDTimeLb->ShowUntil(waitsUntil, engine::Bind<&ADBtnItem::RefreshSoon>(this));
  FreeNode->SetActive(!waitsUntil && isFree);
  TicketNode->SetActive(!waitsUntil && isForTicket);
  ADNode->SetActive(!waitsUntil && !isFree && !isForTicket);
  SkipADTicketCount->SetText("x" + std::to_string(PlayerData::Get().GetItemCount(ADManager::SkipTicket)));
}

void ADBtnItem::OnADBtnClick() {
  ADManager::OnClickAd(m_AdId, m_Parameter);
}

void ADBtnItem::OnAsk() {
  AdTipsDialog::Ask(m_AdId, m_Parameter);
}

REGISTER(ADBtnItem)

}  // namespace game
