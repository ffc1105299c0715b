#include "platform/AdTipsDialog.h"

#include "engine/core/Class.h"
#include "engine/ui/Sprite.h"
#include "platform/ADBtnItem.h"
#include "platform/AdvertRewards.h"
#include "ui/DialogManager.h"

namespace game {

namespace {

struct Offer {
  int AdId;
  const char* Term;
  const char* Icon;
};
constexpr Offer offers[] = {{1, "AD/Desc/1", "icon-speed"},  {2, "AD/Desc/2", "icon-auto"},
                            {3, "AD/Desc/3", "icon-mana"},   {4, "AD/Desc/4", "icon-gift"},
                            {7, "UI/Ad/Tips7", "icon-gift"}, {8, "UI/Ad/Tips8", "icon-again"}};

// The player has what was offered.
const AdvertFollowUp taken({1, 2, 3, 4, 8}, [](const AdvertReward&) {
  if (auto* dialog = DialogManager::FindDialog<AdTipsDialog>()) dialog->DestroyDialog();
});

}  // namespace

void AdTipsDialog::OnInit(int adId, const std::string& parameter, engine::Callback<> closeAction) {
  m_CloseAction = std::move(closeAction);
  AdBtnItem->SetData(adId, parameter);
  auto offer = std::ranges::find(offers, adId, &Offer::AdId);
  if (offer == std::end(offers)) return;
  MainTips->SetTerm(offer->Term);
  Picture->SetSpriteName(offer->Icon);
}

void AdTipsDialog::OnDecline() {
  if (auto action = std::exchange(m_CloseAction, nullptr)) action();
  DestroyDialog();
}

REGISTER(AdTipsDialog)

}  // namespace game
