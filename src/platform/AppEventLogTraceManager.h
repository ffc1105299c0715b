#pragma once

#include "engine/device/services/Analytics.h"

namespace game {

// Tells the services for analytics and attribution how far players get.
class AppEventLogTraceManager {
 public:
  // Once the configuration names the store: each has a token of its own for the attribution.
  static void StartAttribution();
  // The program has started.
  static void LogLaunch();
  // In seconds since 1970; -1 before the first LogLaunch on this device.
  static int FirstLaunchTime();

  static void LogCompleteRegistrationEvent(const std::string& registrationMethod);
  static void LogAchieveLevelEvent(int level);
  static void LogStoryBattleEvent(const std::string& story);  // "2-4": the chapter and its battle
  static void LogPaySuccessEvent(int rechargeId);
  static void LogWatchADEvent(int adId);
  // Whatever else players do: LogEvent("BuyKey", {{"Count", "3"}}).
  static void LogEvent(const std::string& name, const engine::Analytics::Texts& parameters = {});

  // For analytics and the social network: once on this device for each name, or each time.
  static void LogOnce(const std::string& name);
  static void LogRepeate(const std::string& name);
};

}  // namespace game
