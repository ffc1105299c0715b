#pragma once

#include <string>
#include <vector>

#include "engine/core/Callback.h"

namespace engine {
class Component;
}

namespace game {

class GameUtils {
 public:
  // --- Later ---
  // The action runs after so many seconds of game time, unless the component has ended by then.
  static void DelayCall(engine::Component* component, float seconds, engine::Callback<> action);
  // After so many frames; 0 is the end of this one.
  static void DelayFrameCall(engine::Component* component, int frames, engine::Callback<> action);
  // In real time, also while the game is paused.
  static void DelayCallSceneRealTime(engine::Component* component, float seconds, engine::Callback<> action);

  // --- Short number texts, cut to so many decimals ---
  // 1234 gives "1.2k", a million "1m"; with `formatBillion` a billion "1b" instead of "1000m".
  static std::string HandleCountNum(int64_t number, int decimals = 0, bool formatBillion = false);
  // Plain below 100000, then "123k" and "123.4m".
  static std::string ShowBallteNum(int64_t number);
  // A number in units of 10^count: GetFinStr(1999, 3, 2, 'k') gives "1.99k".
  static std::string GetFinStr(int64_t number, int count, int decimals, char unit);
  // maxnum / percent: "2.5 "; without decimals when it is whole and `rounding` is set.
  static std::string GetDecimalNum(int maxnum, int percent, bool rounding);

  static int GetProtoKey(int key1, int key2) { return key1 * 100 + key2; }
  // "0", "1", … in this run.
  static std::string GetUniqueID();
  // From min, or 0, to below max.
  static int GetRandom(int max);
  static int GetRandom(int min, int max);

  // The template of a unit's skin, counted from 1: the last one when it has fewer, "" when it has none.
  static std::string GetUnitSkin(const std::string& skinProtoId, int skinIndex);
  // The unit's id with its last digit replaced: "100101" and 3 give "100103".
  static std::string GetHeroSkinName(const std::string& protoId, int skinIndex);
  // The skin slots that a number of stars opens.
  static std::vector<int> GetSkinIDList(int star);

  // Addresses of the privacy policy and the terms of service, as the phone's part of the program knows them;
  // "" when it doesn't.
  static std::string GetPPUrl();
  static std::string GetTOSUrl();
  // False when the phone can't show it.
  static bool OpenFacebookFanPage();
  // Asks the publisher which group of players is open, and joins it with the phone's messenger. `done` hears
  // whether that worked; joining a replacement, when the publisher doesn't answer, counts as a failure.
  static void JoinQQGroup(engine::Callback<void(bool isJoined)> done);

  // The atlases of the main screen are read once in a run.
  static bool IsGameFirstLaunch();
  static void SetGameFirstLaunch(bool isFirst);
};

}  // namespace game
