#pragma once

#include <string>

namespace game {

// --- Short numbers ---
// With one decimal 1234 gives "1.2k", a million "1m"; with `formatBillion` a billion "1b" instead of "1000m".
// What lies beyond the decimals is cut off. Each language has its own words for them: "1,2 Tsd.".
std::string HandleCountNum(int64_t number, int decimals = 0, bool formatBillion = false);
// Plain below 100000, then "123k" and "123.4m".
std::string ShowBallteNum(int64_t number);

// --- Real money ---
// "€" for "EUR"; a rare currency keeps its code.
std::string CurrencySign(const std::string& code);
// "$4.99", in German "4,99 €". The amount is a text already.
std::string MoneyText(const std::string& currencyCode, const std::string& amount);

}  // namespace game
