#pragma once

#include <cstdint>
#include <map>

#include "protocol/MessageList.h"

namespace game {

// The adverts that the player has watched for a reward: PlayerData::Get().Record<PlayerAdverts>().
class PlayerAdverts {
 public:
  void Load(const Messages<::AdvertInfo>& adverts);
  void Refresh(const ::AdvertInfo& advert);

  int GetAdvertLookTimes(int adId) const;
  int64_t GetLastPlayTime(int adId) const;  // by the server's clock, in milliseconds
  int GetRemainTimes(int adId) const;
  bool IsADInCoolDown(int adId) const;
  bool IsADAvailable(int adId) const { return !IsADInCoolDown(adId) && GetRemainTimes(adId) > 0; }
  bool IsFirstTime(int adId) const;  // which is free of watching

 private:
  struct Views {
    int Count = 0;
    int64_t Last = 0;
    bool IsFirst = false;
  };
  const Views* Find(int adId) const;

  std::map<int, Views> m_Views;
};

}  // namespace game
