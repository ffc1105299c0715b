/*
 * Holds the advert table and finds an advert's row for the present store.
 */
#include "data/DesignTable.h"
#include "data/GameConfig.h"
#include "platform/ADPrototype.h"
#include "platform/PlatformManager.h"

namespace game {

DESIGN_TABLE(AdDatas, "td_ad_data", Id, Refuse)

const ADPrototype* FindADPrototypeByAdId(int adId) {
  // Switched off, adverts look to callers as if the store had none.
  if (!GameConfig::Get().Ads.Enabled) return nullptr;
  constexpr int onlyNetwork = 1;
  int store = static_cast<int>(PlatformManager::CurPlatform()->ChannelType());
  return AdDatas.FindFirst([&](const ADPrototype& ad) {
    // One AdId may have a row for each store, so all three must match.
    return ad.AdId == adId && ad.PlatformId == store && ad.ChannelId == onlyNetwork;
  });
}

}  // namespace game
