#pragma once

#include <cstdint>
#include <map>

#include "protocol/MessageList.h"

class AdvertInfo;

namespace game {

// The adverts that the player has watched for a reward: PlayerData::Get().Record<PlayerAdverts>().
class PlayerAdverts {
 public:
  void Load(const Messages<::AdvertInfo>& adverts);
  void Refresh(const ::AdvertInfo& advert);
  // Each can be watched as often as ever.
  void BeginDay();

  int GetAdvertLookTimes(int adId) const;
  // Watched as often as it may be on one day.
  bool IsUsedUp(int adId) const;
  // When it can be watched again, by the server's clock; 0 when it can.
  int64_t GetCoolDownEnd(int adId) const;
  bool IsADInCoolDown(int adId) const { return GetCoolDownEnd(adId) != 0; }
  bool IsADAvailable(int adId) const;
  bool IsFirstTime(int adId) const;  // which is free of watching

 private:
  struct Views {
    int Count = 0;
    int64_t Last = 0;  // by the server's clock, in milliseconds
    bool IsFirst = false;
  };
  const Views* Find(int adId) const;

  std::map<int, Views> m_Views;
};

}  // namespace game
