#pragma once

#include "engine/device/services/FakeService.h"

namespace engine {

// One advertising video that is loaded and can then be shown once.
class RewardedVideo : public Counted {
 public:
  virtual bool IsLoaded() const = 0;
  virtual void Show() = 0;
};

// Advertising videos that players watch for a reward.
class RewardedVideos {
 public:
  // They may come in any order.
  enum class Notice { Loaded, FailedToLoad, Opening, FailedToShow, Earned, Closed };
  using Listener = Callback<void(RewardedVideo*, Notice)>;

  static RewardedVideos& Get();

  virtual void Start(Callback<> done) = 0;
  // The network tells the game's server user id and custom data when the reward is earned.
  virtual Pin<RewardedVideo> Load(const std::string& unitId, const std::string& userId,
                                  const std::string& customData, Listener listener) = 0;

 protected:
  ~RewardedVideos() = default;
};

class FakeRewardedVideos final : public RewardedVideos, public FakeService {
 public:
  using Notices = std::vector<Notice>;

  static FakeRewardedVideos& Get();

  Answers<bool> Starts;
  Answers<Notice> Loads{Notice::Loaded};
  Answers<Notices> Shows{{Notice::Opening, Notice::Earned, Notice::Closed}};

  void Start(Callback<> done) override;
  Pin<RewardedVideo> Load(const std::string& unitId, const std::string& userId, const std::string& customData,
                          Listener listener) override;
  void Show(const Pin<RewardedVideo>& video, const Listener& listener);
};

}  // namespace engine
