#include "data/DesignTable.h"
#include "platform/ADPrototype.h"

namespace game {

DESIGN_TABLE(AdDatas, "td_ad_data", Id, Refuse)

const ADPrototype* FindADPrototypeByAdId(int adId) {
  if (adId == 0) return nullptr;
  return AdDatas.FindFirst([&](const ADPrototype& ad) { return ad.AdId == adId; });
}

}  // namespace game
