#pragma once

#include "engine/device/services/RewardedVideos.h"
#include "foundation/Singleton.h"
#include "model/Refusal.h"

namespace game {

struct ADPrototype;

// Adverts that players watch for a reward. A feature offers one by its AdId, and says with AdvertFollowUp
// what the reward changes:
//   ADManager::OnClickAd(10);
class ADManager final : public Singleton<ADManager> {
 public:
  // The player wants the reward. He watches the advert, or need not, or is told why there is none. The
  // parameter goes to the server with the request for the reward.
  static void OnClickAd(int adId, const std::string& parameter = "");
  // He watches it, even if he need not. He is told when there is none.
  static void Watch(int adId, const std::string& parameter = "");
  static Refusal WhyNotWatch(int adId);

  // Shows the advert in any case. The callback hears whether there was a video; nobody is told anything when
  // the store has no such advert, or no more today.
  void PlayAd(int adId, const std::string& parameter = "", engine::Callback<void(bool isPlayed)> done = {});

  static constexpr int SkipTicket = 5001;  // an item
  // Not every advert can be skipped.
  static bool HasSkipTicket(int adId);
  // Whether one would go now.
  static bool CostsTicket(int adId);

 private:
  // From the loading of a video to its reward.
  struct Viewing : engine::Counted {
    int AdId = 0;
    std::string Parameter;
    int64_t OpenedAt = 0;  // by the server's clock, in milliseconds
    bool IsEarned = false, IsClosed = false, IsClaimed = false;
  };
  struct Video {
    engine::Pin<engine::RewardedVideo> File;
    engine::Pin<Viewing> For;
  };

  engine::Routine Show(const ADPrototype* ad, std::string parameter,
                       engine::Callback<void(bool isPlayed)> done);
  // None until one has loaded, which this begins.
  Video TakeVideo(const ADPrototype& ad, const std::string& parameter);
  void Load(const ADPrototype& ad, const std::string& parameter);
  void OnNotice(Viewing* viewing, engine::RewardedVideo* video, engine::RewardedVideos::Notice notice);
  engine::Routine Claim(engine::Pin<Viewing> viewing);

  std::map<int, Video> m_Videos;  // that load, or wait to be shown, by advert
};

}  // namespace game
