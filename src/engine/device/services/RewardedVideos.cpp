/*
 * Plays an advertising network whose answers are scripted: each call is recorded, and its callback
 * is handed to the matching list of answers. A video keeps the listener it was loaded with and
 * goes back to the shared fake when it is shown, so one listener hears the notices of both loading
 * and showing.
 */
#include "engine/device/services/RewardedVideos.h"

#include "engine/core/Routine.h"
#include "engine/core/Static.h"

namespace engine {

namespace {

Static<FakeRewardedVideos> fake;

class FakeVideo final : public RewardedVideo {
 public:
  explicit FakeVideo(RewardedVideos::Listener listener) : m_Listener(std::move(listener)) {}

  void Load(RewardedVideos::Notice notice) {
    // Set before the listener runs, so a listener that asks IsLoaded sees the new state.
    // FailedToLoad leaves it false.
    m_IsLoaded = notice == RewardedVideos::Notice::Loaded;
    m_Listener(this, notice);
  }
  bool IsLoaded() const override { return m_IsLoaded; }
  void Show() override { fake->Show(this, m_Listener); }

 private:
  RewardedVideos::Listener m_Listener;
  bool m_IsLoaded = false;
};

}  // namespace

FakeRewardedVideos& FakeRewardedVideos::Get() {
  return *fake;
}
RewardedVideos& RewardedVideos::Get() {
  return *fake;
}

void FakeRewardedVideos::Start(Callback<> done) {
  Record("Start");
  Starts.Deliver({Nobody, [done](bool) {
                    if (done) done();
                  }});
}

Pin<RewardedVideo> FakeRewardedVideos::Load(const std::string& unitId, const std::string& userId,
                                            const std::string& customData, Listener listener) {
  Record("Load", {unitId, userId, customData});
  auto video = Make<FakeVideo>(std::move(listener));
  Loads.Deliver({Nobody, [video](Notice notice) { video->Load(notice); }});
  return video;
}

void FakeRewardedVideos::Show(const Pin<RewardedVideo>& video, const Listener& listener) {
  Record("Show");
  // Copies of the pin and the listener keep both alive until the answer comes. One answer is a
  // whole list of notices, told in its order.
  Shows.Deliver({Nobody, [video, listener](const Notices& notices) {
                   for (Notice notice : notices) listener(video.Get(), notice);
                 }});
}

}  // namespace engine
