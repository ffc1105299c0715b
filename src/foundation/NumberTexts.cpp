/*
 * Turns counts, battle numbers and money into short texts. The two number functions choose a unit
 * by size, regardless of sign, and InUnits does the cutting. Unit letters and the money pattern go
 * through the language texts.
 */
#include "foundation/NumberTexts.h"

#include "engine/core/Format.h"
#include "engine/text/Language.h"

namespace game {

namespace {

// The least number of all has no positive counterpart among the whole ones.
double SizeOf(int64_t number) {
  return std::abs(static_cast<double>(number));
}

// In units of 10^count: (1999, 3, 2, 'k') gives "1.99k".
std::string InUnits(int64_t number, int count, int decimals, char unit) {
  decimals = std::clamp(decimals, 0, count);
  // The part to cut away: for (1999, 3, 2) it is 10, which leaves 199 digits and a value of 1.99.
  int64_t cutOff = 1;
  for (int i = decimals; i < count; ++i) cutOff *= 10;
  // Rounds down, also below 0.
  int64_t digits = number / cutOff - (number % cutOff < 0 ? 1 : 0);
  double value = static_cast<double>(digits) / std::pow(10.0, decimals);
  const std::string* word = engine::Language::FindText(std::string("Number/") + unit);
  return engine::ToText(value, "0." + std::string(static_cast<size_t>(decimals), '#')) +
         (word ? *word : std::string(1, unit));
}

}  // namespace

std::string HandleCountNum(int64_t number, int decimals, bool formatBillion) {
  double size = SizeOf(number);
  if (size < 1000) return std::to_string(number);
  if (size < 1'000'000) return InUnits(number, 3, decimals, 'k');
  // Without `formatBillion` large numbers stay in millions: 2,500,000,000 becomes 2500 with the
  // unit 'm'.
  if (formatBillion && size >= 1'000'000'000) return InUnits(number, 9, decimals, 'b');
  return InUnits(number, 6, decimals, 'm');
}

std::string ShowBallteNum(int64_t number) {
  double size = SizeOf(number);
  if (size < 100'000) return engine::ToText(number, "n0");
  // 123,456 becomes 123 with 'k', and 123,456,789 becomes 123.4 with 'm'.
  return size < 100'000'000 ? InUnits(number, 3, 0, 'k') : InUnits(number, 6, 1, 'm');
}

std::string CurrencySign(const std::string& code) {
  constexpr std::pair<const char*, const char*> signs[] = {{"EUR", "€"}, {"GBP", "£"}, {"USD", "$"}};
  for (const auto& [known, sign] : signs)
    if (code == known) return sign;
  // An unknown code comes back unchanged, which MoneyText relies on to choose its pattern: "CHF"
  // takes "Money/ByCode", "EUR" takes "Money".
  return code;
}

std::string MoneyText(const std::string& currencyCode, const std::string& amount) {
  const std::string sign = CurrencySign(currencyCode);
  const char* term = sign == currencyCode ? "Money/ByCode" : "Money";
  return engine::Language::Text(term, {{"Sign", sign}, {"Amount", amount}});
}

}  // namespace game
