/*
 * Leads from the player's wish for an advert's reward to the reward itself. OnClickAd asks
 * WhyNotWatch, then either sends SkipAdCommand or has a video played. Show waits until TakeVideo
 * hands over a loaded one, and OnNotice starts Claim once that video was both earned and closed.
 * m_Videos keeps one video for each advert until it is shown; its Viewing lives on in the notice
 * callback and carries parameter and opening time to the claim.
 */
#include "platform/ADManager.h"

#include "advert.pb.h"
#include "base.pb.h"
#include "engine/core/Clock.h"
#include "engine/core/Format.h"
#include "foundation/EventManager.h"
#include "foundation/LoggerHelper.h"
#include "foundation/Managers.h"
#include "foundation/TimeUtils.h"
#include "model/PlayerData.h"
#include "model/Price.h"
#include "platform/ADPrototype.h"
#include "platform/AdTipsDialog.h"
#include "platform/AdvertRewards.h"
#include "platform/PlayVideoButton.h"
#include "platform/PlayerAdverts.h"
#include "platform/ThreeTimes.h"
#include "startup/AccountManager.h"
#include "ui/Countdown.h"
#include "ui/DialogManager.h"
#include "ui/LoadingManager.h"
#include "ui/TipDialog.h"

namespace game {

using engine::Nobody;
using engine::RewardedVideo;
using engine::Routine;
using Notice = engine::RewardedVideos::Notice;

// --- The player's wish ---

constexpr int CardFromBehindTheDoor = 14;

bool ADManager::HasSkipTicket(int adId) {
  return adId != CardFromBehindTheDoor && PlayerData::Get().GetItemCount(SkipTicket) > 0;
}

// A first time is free, so it costs no ticket even when the player holds some.
bool ADManager::CostsTicket(int adId) {
  return !PlayerData::Get().Record<PlayerAdverts>().IsFirstTime(adId) && HasSkipTicket(adId);
}

// Privileges come only for one.
static void AskForTicket() {
  if (auto* offer = DialogManager::FindDialog<AdTipsDialog>()) offer->DestroyDialog();
  const Price ticket(ERewardType::ItemType, ADManager::SkipTicket, 1);
  TipDialog::Refuse("UI/Common/ResNotEnough", {{"Value", ticket.Name()}});
}

// Whoever has seen none yet, or has a ticket, need not watch it.
static bool IsSkipped(int adId) {
  return PlayerData::Get().Record<PlayerAdverts>().IsFirstTime(adId) || ADManager::HasSkipTicket(adId);
}

// The order decides which reason the player hears. Cooldown and daily limit come before IsSkipped,
// so they hold back a free first time or a ticket too. An empty Refusal lets him go on.
Refusal ADManager::WhyNotWatch(int adId) {
  const auto& adverts = PlayerData::Get().Record<PlayerAdverts>();
  if (const int64_t end = adverts.GetCoolDownEnd(adId))
    return {"AD/Resting", {{"Value", DurationText(TimeUtils::GetLeftTimeFromServer(end))}}};
  if (adverts.IsUsedUp(adId)) return "Error/60";
  if (IsSkipped(adId)) return {};
  if ((adId == CardFromBehindTheDoor || adId == ThreeTimesAd) && !adverts.IsADAvailable(adId))
    return "Error/TIPS/NoADTimes";
  constexpr int privileges[] = {1, 2};
  // Here the refusal is an action instead of a text: AskForTicket closes the offer and names the
  // lacking item.
  if (std::ranges::count(privileges, adId)) return engine::Callback<>(&AskForTicket);
  const ADPrototype* ad = FindADPrototypeByAdId(adId);
  // No row, because adverts are off or the store lacks this one, ends in the same text as a row
  // that is switched off.
  return ad && ad->Available > 0 ? "" : "UI/Common/PlayAdError";
}

void ADManager::OnClickAd(int adId, const std::string& parameter) {
  if (WhyNotWatch(adId).Tell()) return;
  // WhyNotWatch has let him pass, so a skipped advert needs no video: the reward comes with the
  // answer to SkipAdCommand.
  if (!IsSkipped(adId)) return Watch(adId, parameter);
  ::SkipAdvertRequest request;
  request.set_advertid(adId);
  request.set_param(parameter);
  SkipAdCommand.Send(request);
}

void ADManager::Watch(int adId, const std::string& parameter) {
  Instance()->PlayAd(adId, parameter, [](bool isPlayed) {
    if (!isPlayed) TipDialog::Show("UI/Common/PlayAdError");
  });
}

// --- The video ---

void ADManager::PlayAd(int adId, const std::string& parameter, engine::Callback<void(bool isPlayed)> done) {
  // On this path done is not called, so a caller must not wait for it.
  const ADPrototype* ad = FindADPrototypeByAdId(adId);
  if (!ad || ad->Available <= 0 || PlayerData::Get().Record<PlayerAdverts>().IsUsedUp(adId))
    return LoggerHelper::Warning("playAd " + std::to_string(adId) + " No Service showed");
  // Show takes the parameter by value, since a coroutine may outlive what the caller's reference
  // points to.
  StartRoutine(Show(ad, parameter, std::move(done)));
}

// Waits in real time: a battle behind it may stand still.
Routine ADManager::Show(const ADPrototype* ad, std::string parameter,
                        engine::Callback<void(bool isPlayed)> done) {
  // This either yields a video at once or begins to load one. In the second case the loop looks
  // again every 0.1 seconds for 10 seconds, about 100 times at most. If a load fails meanwhile,
  // OnNotice drops its entry and the next look begins another.
  Video video = TakeVideo(*ad, parameter);
  if (!video.File) {
    // Lives only in this block, so it is gone before done runs and the video opens.
    Loading wait(LoadingType::LOAD_AD);
    constexpr float longest = 10, interval = 0.1f;
    for (double end = engine::Clock::RealTime() + longest; !video.File && engine::Clock::RealTime() < end;) {
      co_await engine::RealSeconds(interval);
      video = TakeVideo(*ad, parameter);
    }
  }
  if (done) engine::Guarded([&] { done(video.File != nullptr); });
  if (!video.File) co_return;
  // Set only now, as the video may have been loaded much earlier; Claim sends it as the time of
  // viewing.
  video.For->OpenedAt = TimeUtils::GetServerTimeMS();
  EventManager::QueueEvent(VideoStartedEvent{ad->AdId});
  video.File->Show();
}

ADManager::Video ADManager::TakeVideo(const ADPrototype& ad, const std::string& parameter) {
  auto known = m_Videos.find(ad.AdId);
  // A video is loaded for one parameter, and the server gives the reward for that.
  if (known == m_Videos.end() || known->second.For->Parameter != parameter) {
    // This also replaces a video that was loaded for another parameter.
    Load(ad, parameter);
    return {};
  }
  // Still loading: the entry stays, or each look by Show would begin the load anew.
  if (!known->second.File->IsLoaded()) return {};
  // Taken out of the map, so the same video is not shown twice and the next wish loads a new one.
  return m_Videos.extract(known).mapped();
}

void ADManager::Load(const ADPrototype& ad, const std::string& parameter) {
  auto viewing = engine::Make<Viewing>();
  viewing->AdId = ad.AdId;
  viewing->Parameter = parameter;
  // Server 12, advert 4 and parameter "3" give "12|4|3|td"; without a parameter it is "12|4|td".
  std::string purpose = engine::Format("{0}|{1}|", AccountManager::CurrentAccount()->LastServerId, ad.AdId);
  if (!parameter.empty()) purpose += parameter + "|";
  m_Videos[ad.AdId] = {
      engine::RewardedVideos::Get().Load(
          ad.PlacementId, std::to_string(PlayerData::Get().Uuid), purpose + "td",
          {this,
           [this, viewing](RewardedVideo* video, Notice notice) { OnNotice(viewing.Get(), video, notice); }}),
      viewing};
}

// They come in any order: some networks close the video before they tell that it was watched.
void ADManager::OnNotice(Viewing* viewing, RewardedVideo* video, Notice notice) {
  if (notice == Notice::FailedToShow)
    LoggerHelper::Warning("Reward Ad " + std::to_string(viewing->AdId) + " Show Failed, Try Again");
  // Searched by the video, not by the advert: a newer load for the same advert may have taken its
  // place and must stay.
  if (notice == Notice::FailedToLoad)
    std::erase_if(m_Videos, [&](const auto& known) { return known.second.File.Get() == video; });
  viewing->IsEarned |= notice == Notice::Earned;
  // The event tells what is known at closing; an Earned that comes later still starts the claim.
  if (notice == Notice::Closed) EventManager::QueueEvent(VideoEndedEvent{viewing->AdId, viewing->IsEarned});
  viewing->IsClosed |= notice == Notice::Closed;
  // Both notices are needed, in either order, and the exchange keeps a repeated one from claiming
  // twice.
  if (viewing->IsEarned && viewing->IsClosed && !std::exchange(viewing->IsClaimed, true))
    StartRoutine(Claim(viewing));
}

// --- The reward ---

// The game server hears from the network that the advert was watched; that may take a moment.
Routine ADManager::Claim(engine::Pin<Viewing> viewing) {
  Loading wait(LoadingType::WAIT_AD_AWARD);
  ::GetAdvertPushInfo request;
  request.set_adid(viewing->AdId);
  request.set_looktime(viewing->OpenedAt);
  // TakeReward turns this filler back into an empty parameter.
  request.set_param(viewing->Parameter.empty() ? NoParameter : viewing->Parameter);

  enum class State { Asked, NotReady, Over };
  // Shared with the callbacks, so that an answer after the end of this routine still finds it. It
  // begins as Asked, which lets the first try run.
  auto state = std::make_shared<State>();
  constexpr int most = 10;
  for (int tries = 0; tries < most && *state != State::Over; ++tries) {
    // Ten tries have nine pauses of a second between them; the time until each answer is added to
    // that.
    if (tries > 0) co_await engine::RealSeconds(1);
    *state = State::Asked;
    auto command = PullAdAwardCommand.Send(request);
    command->SuccessCallBack = command->GiveUpCallBack = {Nobody, [state] { *state = State::Over; }};
    // Only AdvertNotReady leads to another try. Any other error, or a null one, ends the asking.
    command->FailCallBack = {Nobody, [state](const ::Error* error) {
                               bool isNotReady = error && error->code() == AdvertNotReady;
                               *state = isNotReady ? State::NotReady : State::Over;
                             }};
    while (*state == State::Asked) co_await engine::NextFrame();
  }
}

MANAGER(ADManager)

}  // namespace game
