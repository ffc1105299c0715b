#include "foundation/GameUtils.h"

#include "data/GameConfig.h"
#include "engine/core/Format.h"
#include "engine/core/Random.h"
#include "engine/core/Static.h"
#include "engine/device/services/NativeObjects.h"
#include "engine/scene/Component.h"
#include "features/heroes/UnitSkinPrototype.h"
#include "foundation/LoggerHelper.h"
#include "net/WWWLoader.h"

namespace game {

using engine::Callback;
using engine::Component;
using engine::Nobody;
using engine::Routine;

namespace {

struct State {
  bool IsFirstLaunch = true;
  int UniqueId = 0;
};
engine::Static<State> state;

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

std::string AskActivity(const std::string& method) {
  try {
    return std::get<std::string>(engine::NativeObjects::Get().Call(engine::NativeObjects::Activity, method));
  } catch (const std::exception&) {
    return "";
  }
}

bool JoinGroup(const std::string& key) {
  if (key.empty()) return false;
  try {
    return std::get<bool>(
        engine::NativeObjects::Get().Call(engine::NativeObjects::Activity, "joinQQGroup", {key}));
  } catch (const std::exception& failure) {
    LoggerHelper::Error("Join in QQ Group Failed. Exception:" + engine::Describe(failure));
    return false;
  }
}

}  // namespace

void GameUtils::DelayCall(Component* component, float seconds, Callback<> action) {
  component->StartRoutine(CallAfter(engine::Seconds(seconds), std::move(action)));
}

void GameUtils::DelayFrameCall(Component* component, int frames, Callback<> action) {
  component->StartRoutine(frames < 1 ? CallAfter(engine::EndOfFrame(), std::move(action))
                                     : CallAfterFrames(frames, std::move(action)));
}

void GameUtils::DelayCallSceneRealTime(Component* component, float seconds, Callback<> action) {
  component->StartRoutine(CallAfter(engine::RealSeconds(seconds), std::move(action)));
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
  if (size < 100'000) return std::to_string(number);
  return size < 100'000'000 ? GetFinStr(number, 3, 0, 'k') : GetFinStr(number, 6, 1, 'm');
}

std::string GameUtils::GetFinStr(int64_t number, int count, int decimals, char unit) {
  decimals = std::clamp(decimals, 0, count);
  int64_t cutOff = 1;
  for (int i = decimals; i < count; ++i) cutOff *= 10;
  // Rounds down, also below 0.
  int64_t digits = number / cutOff - (number % cutOff < 0 ? 1 : 0);
  double value = static_cast<double>(digits) / std::pow(10.0, decimals);
  return engine::ToText(value, "0." + std::string(static_cast<size_t>(decimals), '#')) + unit;
}

std::string GameUtils::GetDecimalNum(int maxnum, int percent, bool rounding) {
  if (rounding && maxnum % percent == 0) return std::to_string(maxnum / percent);
  return engine::Format("{0:F1} ", static_cast<float>(maxnum) / static_cast<float>(percent));
}

std::string GameUtils::GetUniqueID() {
  return std::to_string(state->UniqueId++);
}

int GameUtils::GetRandom(int max) {
  return engine::Random::Shared().Next(max);
}

int GameUtils::GetRandom(int min, int max) {
  return engine::Random::Shared().Next(min, max);
}

std::string GameUtils::GetUnitSkin(const std::string& skinProtoId, int skinIndex) {
  const UnitSkinPrototype* row = UnitSkinDatas.Find(skinProtoId);
  if (!row || row->SkinResNameList.empty()) return "";
  int count = static_cast<int>(row->SkinResNameList.size());
  if (skinIndex > count)
    LoggerHelper::Error("皮肤ID error || skinIndex== " + skinProtoId +
                        "|| skinIndex = " + std::to_string(skinIndex));
  return row->SkinResNameList[static_cast<size_t>(std::clamp(skinIndex, 1, count) - 1)];
}

std::string GameUtils::GetHeroSkinName(const std::string& protoId, int skinIndex) {
  return protoId.empty() ? "" : protoId.substr(0, protoId.size() - 1) + std::to_string(skinIndex);
}

std::vector<int> GameUtils::GetSkinIDList(int star) {
  if (star <= 3) return {1};
  if (star <= 6) return {1, 2};
  return {1, 2, 3};
}

std::string GameUtils::GetPPUrl() {
  return AskActivity("getPPUrl");
}

std::string GameUtils::GetTOSUrl() {
  return AskActivity("getTOSUrl");
}

bool GameUtils::OpenFacebookFanPage() {
  try {
    engine::NativeObjects::Get().Call(engine::NativeObjects::Activity, "OpenFacebookIntent");
    return true;
  } catch (const std::exception& failure) {
    LoggerHelper::Error("Open Facebook Fan Page Failed. Exception:" + engine::Describe(failure));
    return false;
  }
}

void GameUtils::JoinQQGroup(Callback<void(bool isJoined)> done) {
  auto join = [done](const engine::HttpRequest& request) { done(JoinGroup(request.Body())); };
  auto joinReplacement = [done](const std::string&) {
    JoinGroup(GameConfig::Get().QQGroup.DefaultKey);
    done(false);
  };
  WWWLoader::Instance()->Load(GameConfig::Get().QQGroup.KeyAddress, {engine::Nobody, join},
                              {engine::Nobody, joinReplacement}, 10);
}

bool GameUtils::IsGameFirstLaunch() {
  return state->IsFirstLaunch;
}

void GameUtils::SetGameFirstLaunch(bool isFirst) {
  state->IsFirstLaunch = isFirst;
}

}  // namespace game
