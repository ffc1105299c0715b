/*
 * Offers an advert with its text and picture. Ask opens the dialog only if a ticket would be
 * spent, and otherwise goes straight on to ADManager; OnInit with a close action makes an offer
 * that the player can decline. The ADBtnItem inside does the claiming, and TakeReward closes the
 * dialog when the reward arrives.
 */
#include "platform/AdTipsDialog.h"

#include "engine/core/Class.h"
#include "engine/ui/Sprite.h"
#include "platform/ADBtnItem.h"
#include "platform/ADPrototype.h"
#include "ui/DialogManager.h"

namespace game {

namespace {

struct Offer {
  int AdId;
  const char* Term;
  const char* Icon;
};
constexpr Offer offers[] = {
    {1, "AD/Desc/1", "icon-speed"},  {2, "AD/Desc/2", "icon-auto"},    {3, "AD/Desc/3", "icon-mana"},
    {4, "AD/Desc/4", "icon-gift"},   {5, "AD/Desc/5", "icon-crier"},   {6, "AD/Desc/5", "icon-crier"},
    {7, "UI/Ad/Tips7", "icon-gift"}, {8, "UI/Ad/Tips8", "icon-again"}, {9, "AD/Desc/5", "icon-crier"},
    {12, "AD/Desc/5", "icon-crier"}, {15, "AD/Desc/5", "icon-crier"}};

}  // namespace

void AdTipsDialog::Ask(int adId, const std::string& parameter) {
  if (ADManager::WhyNotWatch(adId).Tell()) return;
  if (ADManager::CostsTicket(adId)) return DialogManager::PopDialog<AdTipsDialog>()->OnInit(adId, parameter);
  ADManager::OnClickAd(adId, parameter);
}

void AdTipsDialog::OnInit(int adId, const std::string& parameter, engine::Callback<> closeAction) {
  m_AdId = adId;
  m_Parameter = parameter;
  m_CloseAction = std::move(closeAction);
  AdBtnItem->SetData(adId, parameter);
  // Who is offered it on his way elsewhere can also decline.
  const bool costsTicket = ADManager::CostsTicket(adId);
  // Watching is a choice only if it saves a ticket and the store has the advert; in all other
  // cases Decline takes its place.
  const bool hasChoice = !m_CloseAction && costsTicket && FindADPrototypeByAdId(adId);
  Watch->SetActive(hasChoice);
  Decline->SetActive(!hasChoice);
  AdBtnItem->Host()->Find("Text")->Get<engine::Localizer>()->SetTerm(costsTicket ? "Item/5001" : "AD/Watch");
  auto offer = std::ranges::find(offers, adId, &Offer::AdId);
  // An advert without an entry, such as 10, leaves text and picture as they are.
  if (offer == std::end(offers)) return;
  MainTips->SetTerm(offer->Term);
  Picture->SetSpriteName(offer->Icon);
}

void AdTipsDialog::OnDecline() {
  // Emptied before it runs, so a second decline cannot run it again.
  if (auto action = std::exchange(m_CloseAction, nullptr)) action();
  DestroyDialog();
}

REGISTER(AdTipsDialog)

}  // namespace game
