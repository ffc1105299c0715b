/*
 * Shows the daily advert quota in a button's label, at the start and again on each
 * VideoQuotaUpdatedEvent.
 */
#include "platform/PlayVideoButton.h"

#include "data/GameConfig.h"
#include "engine/core/Class.h"
#include "engine/ui/Label.h"
#include "foundation/EventManager.h"
#include "settings/I18NManager.h"
#include "settings/LocKey.h"
#include "startup/GameManager.h"

namespace game {

void PlayVideoButton::OnStart() {
  ShowQuota();
  EventManager::AddListener<VideoQuotaUpdatedEvent, &PlayVideoButton::ShowQuota>(this);
}

void PlayVideoButton::ShowQuota() {
  // The token is set first, so that the text fetched next can carry the new number.
  I18NManager::SetToken("vidcap", std::to_string(GameConfig::Get().Ads.AdVideoQuota));
  PlayButtonLabel->SetText(GameManager::GetText(LocKey::UI_STORE_VIDEO_LABEL));
}

REGISTER(PlayVideoButton)
REGISTER(VideoResetTimerWidget)

}  // namespace game
