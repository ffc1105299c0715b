/*
 * Prepares the button for the advert ThreeTimesAd: hides it without an offer, otherwise sets its
 * text, its count and whether it can be pressed.
 */
#include "platform/ThreeTimes.h"

#include "engine/core/Format.h"
#include "engine/text/Localizer.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "model/PlayerData.h"
#include "platform/ADBtnItem.h"
#include "platform/ADPrototype.h"
#include "platform/PlayerAdverts.h"

namespace game {

bool OfferThreeTimes(ADBtnItem& button, bool isWanted) {
  const ADPrototype* row = FindADPrototypeByAdId(ThreeTimesAd);
  engine::SceneObject* host = button.Host();
  host->SetActive(row && isWanted);
  // Leaves before row is used, which may be null here.
  if (!row || !isWanted) return false;
  button.SetData(ThreeTimesAd);
  const auto& adverts = PlayerData::Get().Record<PlayerAdverts>();
  const bool isUsedUp = adverts.IsUsedUp(ThreeTimesAd);
  // A used-up advert stays visible but can't be pressed, and its text changes with it.
  host->Get<engine::ui::Button>()->SetEnabled(!isUsedUp);
  host->Find("Text")->Get<engine::Localizer>()->SetTerm(isUsedUp ? "Rewards/AgainTomorrow"
                                                                 : "Rewards/ThreeTimes");
  const int watched = adverts.GetAdvertLookTimes(ThreeTimesAd);
  // The count shows from the first view on, and only where there is a limit: one view of three
  // reads "1 / 3".
  host->Find("Watched")->SetActive(watched > 0 && row->MaxTimes > 0);
  host->Find("Watched/Text")
      ->Get<engine::ui::Label>()
      ->SetText(engine::Format("{0} / {1}", watched, row->MaxTimes));
  return true;
}

}  // namespace game
