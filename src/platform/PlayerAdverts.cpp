/*
 * Keeps how often and when each advert was watched, and works out with the ADPrototype table
 * whether it may be watched now. Each login loads the records anew, Refresh replaces one of them,
 * and midnight sets the counts back.
 */
#include "platform/PlayerAdverts.h"

#include "foundation/TimeUtils.h"
#include "init.pb.h"
#include "model/DailyReset.h"
#include "model/LoginStep.h"
#include "model/PlayerData.h"
#include "platform/ADPrototype.h"

namespace game {

const LoginStep adverts(LoginStep::EachLogin, [](PlayerData& player, const ::Init& state) {
  player.Record<PlayerAdverts>().Load(state.advertinfo());
});

const DailyReset newDay([] { PlayerData::Get().Record<PlayerAdverts>().BeginDay(); }, DailyReset::AtMidnight);

void PlayerAdverts::Load(const Messages<::AdvertInfo>& adverts) {
  m_Views.clear();
  for (const ::AdvertInfo& advert : adverts) Refresh(advert);
}

void PlayerAdverts::Refresh(const ::AdvertInfo& advert) {
  m_Views[advert.id()] = {advert.lookcount(), advert.lastlooktime(), advert.isfirst()};
}

void PlayerAdverts::BeginDay() {
  // Last and IsFirst stay, so a cool-down that began before midnight goes on.
  for (auto& [adId, views] : m_Views) views.Count = 0;
}

const PlayerAdverts::Views* PlayerAdverts::Find(int adId) const {
  auto views = m_Views.find(adId);
  return views == m_Views.end() ? nullptr : &views->second;
}

int PlayerAdverts::GetAdvertLookTimes(int adId) const {
  const Views* views = Find(adId);
  return views ? views->Count : 0;
}

bool PlayerAdverts::IsUsedUp(int adId) const {
  const ADPrototype* row = FindADPrototypeByAdId(adId);
  // A MaxTimes of 0 sets no limit; with 3, the third view uses the advert up.
  return row && row->MaxTimes > 0 && GetAdvertLookTimes(adId) >= row->MaxTimes;
}

int64_t PlayerAdverts::GetCoolDownEnd(int adId) const {
  const Views* views = Find(adId);
  const ADPrototype* row = FindADPrototypeByAdId(adId);
  if (!views || !row || row->CD == 0 || IsUsedUp(adId)) return 0;
  // CD counts seconds and Last milliseconds: a CD of 30 ends 30000 after Last. The 64-bit factor
  // keeps the product from overflowing an int.
  const int64_t end = views->Last + row->CD * int64_t{1000};
  return TimeUtils::IsAhead(end) ? end : 0;
}

bool PlayerAdverts::IsADAvailable(int adId) const {
  return Find(adId) && FindADPrototypeByAdId(adId) && !IsADInCoolDown(adId) && !IsUsedUp(adId);
}

bool PlayerAdverts::IsFirstTime(int adId) const {
  const Views* views = Find(adId);
  const ADPrototype* row = FindADPrototypeByAdId(adId);
  // No record counts as a first time here, while IsADAvailable refuses such an advert.
  return row && row->FirstFree == 1 && (!views || views->IsFirst);
}

}  // namespace game
