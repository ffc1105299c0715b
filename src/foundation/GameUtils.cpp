#include "foundation/GameUtils.h"

#include "engine/core/Format.h"
#include "engine/core/Static.h"
#include "engine/scene/Component.h"
#include "engine/text/Language.h"
#include "foundation/LoggerHelper.h"
#include "model/UnitSkinPrototype.h"

namespace game {

using engine::Callback;
using engine::Component;
using engine::Routine;

namespace {

engine::Static<int> uniqueId;

Routine CallAfter(engine::Yield wait, Callback<> action) {
  co_await wait;
  action();
}

Routine CallAfterFrames(int frames, Callback<> action) {
  while (frames-- > 0) co_await engine::NextFrame();
  action();
}

// The least number of all has no positive counterpart among the whole ones.
double SizeOf(int64_t number) {
  return std::abs(static_cast<double>(number));
}

}  // namespace

void GameUtils::DelayCall(Component* component, float seconds, Callback<> action) {
  component->StartRoutine(CallAfter(engine::Seconds(seconds), std::move(action)));
}

void GameUtils::DelayFrameCall(Component* component, int frames, Callback<> action) {
  component->StartRoutine(frames < 1 ? CallAfter(engine::EndOfFrame(), std::move(action))
                                     : CallAfterFrames(frames, std::move(action)));
}

std::string GameUtils::HandleCountNum(int64_t number, int decimals, bool formatBillion) {
  double size = SizeOf(number);
  if (size < 1000) return std::to_string(number);
  if (size < 1'000'000) return GetFinStr(number, 3, decimals, 'k');
  if (formatBillion && size >= 1'000'000'000) return GetFinStr(number, 9, decimals, 'b');
  return GetFinStr(number, 6, decimals, 'm');
}

std::string GameUtils::ShowBallteNum(int64_t number) {
  double size = SizeOf(number);
  if (size < 100'000) return engine::ToText(number, "n0");
  return size < 100'000'000 ? GetFinStr(number, 3, 0, 'k') : GetFinStr(number, 6, 1, 'm');
}

std::string GameUtils::GetFinStr(int64_t number, int count, int decimals, char unit) {
  decimals = std::clamp(decimals, 0, count);
  int64_t cutOff = 1;
  for (int i = decimals; i < count; ++i) cutOff *= 10;
  // Rounds down, also below 0.
  int64_t digits = number / cutOff - (number % cutOff < 0 ? 1 : 0);
  double value = static_cast<double>(digits) / std::pow(10.0, decimals);
  const std::string* word = engine::Language::FindText(std::string("Number/") + unit);
  return engine::ToText(value, "0." + std::string(static_cast<size_t>(decimals), '#')) +
         (word ? *word : std::string(1, unit));
}

std::string GameUtils::CurrencySign(const std::string& code) {
  constexpr std::pair<const char*, const char*> signs[] = {{"EUR", "€"}, {"GBP", "£"}, {"USD", "$"}};
  for (const auto& [known, sign] : signs)
    if (code == known) return sign;
  return code;
}

std::string GameUtils::MoneyText(const std::string& currencyCode, const std::string& amount) {
  const std::string sign = CurrencySign(currencyCode);
  const char* term = sign == currencyCode ? "Money/ByCode" : "Money";
  return engine::Language::Text(term, {{"Sign", sign}, {"Amount", amount}});
}

std::string GameUtils::GetUniqueID() {
  return std::to_string((*uniqueId)++);
}

std::string GameUtils::GetUnitSkin(const std::string& skinProtoId, int skinIndex) {
  const UnitSkinPrototype* row = UnitSkinDatas.Find(skinProtoId);
  if (!row || row->SkinResNameList.empty()) return "";
  int count = static_cast<int>(row->SkinResNameList.size());
  if (skinIndex > count)
    LoggerHelper::Error("皮肤ID error || skinIndex== " + skinProtoId +
                        "|| skinIndex = " + std::to_string(skinIndex) + ": no such skin");
  return row->SkinResNameList[static_cast<size_t>(std::clamp(skinIndex, 1, count) - 1)];
}

std::vector<int> GameUtils::GetSkinIDList(int star) {
  if (star <= 3) return {1};
  if (star <= 6) return {1, 2};
  return {1, 2, 3};
}

}  // namespace game
