/*
 * Reports milestones to attribution, analytics and the social network. Registration, levels,
 * purchases and watched adverts go to attribution alone; LogEvent serves attribution and the
 * social network together; LogOnce and LogRepeate serve analytics and, through FacebookHelper, the
 * social network. Preferences keep on the device which names were logged once and when the first
 * launch was.
 */
#include "platform/AppEventLogTraceManager.h"

#include "data/GameConfig.h"
#include "engine/core/Format.h"
#include "engine/core/Text.h"
#include "engine/device/services/SocialNetwork.h"
#include "engine/io/Preferences.h"
#include "foundation/TimeUtils.h"
#include "platform/FacebookHelper.h"
#include "platform/PlatformManager.h"
#include "platform/TessilSDKDefinition.h"

namespace game {

using engine::Attribution;
using engine::Preferences;

namespace {

constexpr const char* FirstLaunch = "App First Launches";
constexpr const char* FirstLaunchTimeKey = "App First Launches Time";

// LogOnce("X") leaves its mark under "app_event_log_X", apart from other preferences.
std::string KeyOf(const std::string& name) {
  return "app_event_log_" + name;
}

}  // namespace

void AppEventLogTraceManager::StartAttribution() {
  using Environment = Attribution::Environment;
  const auto& settings = GameConfig::Get().Analytics;
  // Every device type other than "ios" takes the Android token.
  const bool isApple = TessilSDKDefinition::Settings().DeviceType == "ios";
  const std::string& token = isApple ? settings.AdjustIOS.AppToken : settings.AdjustAndroid.AppToken;
  // With an empty token the attribution is not started at all.
  if (!token.empty())
    Attribution::Get().Start(token,
                             settings.AdjustProductionMode ? Environment::Production : Environment::Sandbox);
}

void AppEventLogTraceManager::LogLaunch() {
  // The mark that LogOnce leaves tells the first launch from later ones, so a launch is logged
  // under one of the two names, not both.
  if (Preferences::Has(KeyOf(FirstLaunch))) return LogRepeate("App Launches");
  // Set before LogOnce, so that it is in place when that saves the preferences.
  Preferences::Set(FirstLaunchTimeKey, static_cast<int>(TimeUtils::GetTime()));
  LogOnce(FirstLaunch);
}

int AppEventLogTraceManager::FirstLaunchTime() {
  return Preferences::Has(FirstLaunchTimeKey) ? Preferences::Int(FirstLaunchTimeKey) : -1;
}

void AppEventLogTraceManager::LogCompleteRegistrationEvent(const std::string& registrationMethod) {
  Attribution::Get().LogEvent("af_complete_registration", {{"af_registration_method", registrationMethod}});
}

void AppEventLogTraceManager::LogAchieveLevelEvent(int level) {
  Attribution::Get().LogEvent("af_level_achieved", {{"af_level", std::to_string(level)}});
}

void AppEventLogTraceManager::LogStoryBattleEvent(const std::string& story) {
  LogEvent("StoryBattle", {{"Story", story}});
}

void AppEventLogTraceManager::LogPaySuccessEvent(int rechargeId) {
  // As the store tells it, not as labels write it.
  const std::string price = PlatformManager::CurPlatform()->GetPrice(rechargeId);
  // The price goes out as the store writes it if a number can be found in it; a text without one
  // counts as "0".
  Attribution::Get().LogEvent("af_purchase",
                              {{"af_content_id", std::to_string(rechargeId)},
                               {"af_currency", PlatformManager::GetRechargeCurrencyCode(rechargeId)},
                               {"af_revenue", engine::FindNumber<float>(price) ? price : "0"}});
}

void AppEventLogTraceManager::LogWatchADEvent(int adId) {
  Attribution::Get().LogEvent("Watchad", {{"ID", std::to_string(adId)}});
}

void AppEventLogTraceManager::LogEvent(const std::string& name, const engine::Analytics::Texts& parameters) {
  engine::SocialNetwork& network = engine::SocialNetwork::Get();
  // Until the network has started, the event is dropped for attribution as well and not kept for
  // later.
  if (!network.IsStarted()) return;
  network.LogEvent(name, {}, {parameters.begin(), parameters.end()});
  Attribution::Get().LogEvent(name, parameters);
}

void AppEventLogTraceManager::LogOnce(const std::string& name) {
  if (Preferences::Has(KeyOf(name))) return;
  LogRepeate(name);
  Preferences::Set(KeyOf(name), std::string("1"));
  // Saved at once, so that the mark outlasts a program that is ended soon afterwards.
  Preferences::Save();
}

void AppEventLogTraceManager::LogRepeate(const std::string& name) {
  engine::Analytics::Get().LogEvent(name);
  FacebookHelper::AppEvent(name);
}

}  // namespace game
