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

  // --- Short number texts, cut to so many decimals ---
  // 1234 gives "1.2k", a million "1m"; with `formatBillion` a billion "1b" instead of "1000m". Each language
  // has its own words for them: "1,2 Tsd.".
  static std::string HandleCountNum(int64_t number, int decimals = 0, bool formatBillion = false);
  // Plain below 100000, then "123k" and "123.4m".
  static std::string ShowBallteNum(int64_t number);
  // A number in units of 10^count: GetFinStr(1999, 3, 2, 'k') gives "1.99k".
  static std::string GetFinStr(int64_t number, int count, int decimals, char unit);

  // --- Real money ---
  // "€" for "EUR"; a rare currency keeps its code.
  static std::string CurrencySign(const std::string& code);
  // "$4.99", in German "4,99 €". The amount is a text already.
  static std::string MoneyText(const std::string& currencyCode, const std::string& amount);

  // "0", "1", … in this run.
  static std::string GetUniqueID();

  // The template of a unit's skin, counted from 1: the last one when it has fewer, "" when it has none.
  static std::string GetUnitSkin(const std::string& skinProtoId, int skinIndex);
  // The skins, counted from 1, that a number of stars brings to who isn't a player.
  static std::vector<int> GetSkinIDList(int star);
};

}  // namespace game
