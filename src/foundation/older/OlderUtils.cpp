/*
 * Gathers small helpers for time, native calls, scene objects, cached files, texts and random
 * numbers. Many of them hand on to the engine or to helpers such as TimeUtils and FileUtils and
 * add a unit conversion, a fallback or a path. The only variable kept here between calls is the
 * flag for the first launch. Native calls catch their exceptions here, so callers see an empty
 * text or false instead.
 */
#include "foundation/older/OlderUtils.h"

#include "data/GameConfig.h"
#include "engine/core/Clock.h"
#include "engine/core/Format.h"
#include "engine/core/Numbers.h"
#include "engine/core/Random.h"
#include "engine/core/Static.h"
#include "engine/core/Text.h"
#include "engine/device/services/NativeObjects.h"
#include "engine/draw/Camera.h"
#include "engine/io/Files.h"
#include "engine/ui/Layout.h"
#include "foundation/LoggerHelper.h"
#include "foundation/ScreenUtils.h"
#include "foundation/TimeUtils.h"
#include "foundation/TransformExtensions.h"
#include "net/WWWLoader.h"

namespace game {

using engine::Callback;
using engine::Camera;
using engine::Component;
using engine::DateTime;
using engine::Files;
using engine::Json;
using engine::Routine;
using engine::SceneObject;
using engine::TimeSpan;
using engine::Vector3;

namespace {

constexpr int64_t MillisecondsPerDay = 86'400'000;

// Held inverted: false stands for the first launch.
engine::Static<bool> isLaterLaunch;

// The action is taken by value, so it lives in the routine's own frame during the wait.
Routine CallAfter(engine::Yield wait, Callback<> action) {
  co_await wait;
  action();
}

std::string AskActivity(const std::string& method) {
  try {
    return std::get<std::string>(engine::NativeObjects::Get().Call(engine::NativeObjects::Activity, method));
  } catch (const std::exception&) {
    // A result that is no text ends here as well, because std::get throws for it.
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

// The vector is a copy. Axes 0, 1 and 2 are x, y and z.
Vector3 With(Vector3 vector, int axis, float value) {
  vector[axis] = value;
  return vector;
}

std::string CachePath(const std::string& name) {
  return Files::Inside(Files::CacheFolder(), name);
}

// The points are in viewport coordinates, where 0 to 1 spans the screen. Without a camera the
// distance is 0.
float DistanceInView(Vector3 from, Vector3 to) {
  Camera* camera = ScreenUtils::ParallaxCamera();
  return camera ? glm::distance(camera->ViewportToWorld(from), camera->ViewportToWorld(to)) : 0;
}

}  // namespace

int OlderTimeUtils::GetTimeStampMS(bool isreal) {
  return engine::TruncateToInt(1000 * (isreal ? engine::Clock::RealTime() : engine::Clock::GameTime()));
}

int64_t OlderTimeUtils::GetTimestampMS(const DateTime& date) {
  return date.UnixMilliseconds();
}

int64_t OlderTimeUtils::GetUnixTimeInt(const DateTime& localDate) {
  // The epoch is taken to local time to match localDate; a UTC date would be off by the zone's
  // offset.
  return (localDate - DateTime::FromUnixSeconds(0).ToLocal()).Ticks() / TimeSpan::TicksPerSecond;
}

int OlderTimeUtils::GetSubDays(const DateTime& start, const DateTime& end) {
  // Counts full spans of 24 hours, not calendar days: from 23:00 to 01:00 the next day is 0. The
  // order of the two dates doesn't matter.
  return std::abs((end - start).Days());
}

int OlderTimeUtils::GetLeftTime(int64_t lastSynTime, int totalLeftTime) {
  // lastSynTime has to be in the unit and epoch of TimeUtils::GetTime. Synchronized at 1000 with
  // 60 left, it gives 15 at 1045 and 0 from 1060 on.
  return static_cast<int>(std::max<int64_t>(0, lastSynTime + totalLeftTime - TimeUtils::GetTime()));
}

int OlderTimeUtils::GetCostByTime(int totalCost, int totalTime, int leftTime) {
  // leftTime is in seconds and totalTime in hours, and a started hour counts in full. With a cost
  // of 100 for 8 hours, 5400 seconds left count as 2 hours and cost 25.
  float hours = std::ceil(static_cast<float>(leftTime) / 3600);
  return engine::CeilToInt(hours / static_cast<float>(totalTime) * static_cast<float>(totalCost));
}

std::string OlderTimeUtils::GetTimeByStampYY(int64_t stamp) {
  return TimeUtils::GetTimeByStamp(stamp, "MM/dd HH:mm:ss");
}

std::string OlderTimeUtils::FormatTimeMS(int64_t milliseconds) {
  return TimeUtils::FormatTime(engine::TruncateToInt(static_cast<double>(milliseconds) / 1000));
}

std::string OlderTimeUtils::GetCountDownTime(int64_t milliseconds) {
  // The days are taken off first. 93,784,000 ms are 1 day and 7384 seconds, shown as "1d:2h:3m";
  // the last 4 seconds are dropped.
  int64_t seconds = milliseconds % MillisecondsPerDay / 1000;
  return engine::Format("{0}d:{1}h:{2}m", milliseconds / MillisecondsPerDay, seconds / 3600,
                        seconds % 3600 / 60);
}

void OlderGameUtils::DelayCallSceneRealTime(Component* component, float seconds, Callback<> action) {
  // The wait belongs to the component: stopping its routines cancels the action.
  component->StartRoutine(CallAfter(engine::RealSeconds(seconds), std::move(action)));
}

std::string OlderGameUtils::GetDecimalNum(int maxnum, int percent, bool rounding) {
  // The divisor `percent` must not be 0. With rounding, 300 by 100 gives "3", while 250 by 100
  // gives "2.5" and a space.
  if (rounding && maxnum % percent == 0) return std::to_string(maxnum / percent);
  return engine::Format("{0:F1} ", static_cast<float>(maxnum) / static_cast<float>(percent));
}

int OlderGameUtils::GetRandom(int max) {
  return engine::Random::Shared().Next(max);
}

int OlderGameUtils::GetRandom(int min, int max) {
  return engine::Random::Shared().Next(min, max);
}

std::string OlderGameUtils::GetHeroSkinName(const std::string& protoId, int skinIndex) {
  // Replaces exactly one character at the end: "hero10" with index 2 becomes "hero12". Without the
  // check, an empty id would yield the bare index.
  return protoId.empty() ? "" : protoId.substr(0, protoId.size() - 1) + std::to_string(skinIndex);
}

std::string OlderGameUtils::GetPPUrl() {
  return AskActivity("getPPUrl");
}

std::string OlderGameUtils::GetTOSUrl() {
  return AskActivity("getTOSUrl");
}

bool OlderGameUtils::OpenFacebookFanPage() {
  try {
    engine::NativeObjects::Get().Call(engine::NativeObjects::Activity, "OpenFacebookIntent");
    // True means that the native call didn't throw; its result isn't looked at.
    return true;
  } catch (const std::exception& failure) {
    LoggerHelper::Error("Open Facebook Fan Page Failed. Exception:" + engine::Describe(failure));
    return false;
  }
}

void OlderGameUtils::JoinQQGroup(Callback<void(bool isJoined)> done) {
  // The body of the answer is used as the key, and `done` hears whether the join worked.
  auto join = [done](const engine::HttpRequest& request) { done(JoinGroup(request.Body())); };
  auto joinReplacement = [done](const std::string&) {
    // Here the key comes from the settings, and `done` gets false however that attempt goes.
    JoinGroup(GameConfig::Get().QQGroup.DefaultKey);
    done(false);
  };
  WWWLoader::Instance()->Load(GameConfig::Get().QQGroup.KeyAddress, {engine::Nobody, join},
                              {engine::Nobody, joinReplacement}, 10);
}

bool OlderGameUtils::IsGameFirstLaunch() {
  return !*isLaterLaunch;
}

void OlderGameUtils::SetGameFirstLaunch(bool isFirst) {
  *isLaterLaunch = !isFirst;
}

SceneObject* OlderTransformExtensions::FindChildRecursive(const SceneObject* parent, std::string_view name) {
  // What Find gives for this object wins over deeper matches. After that each branch is searched
  // to the bottom before the next, so a deep match in the first child beats a shallower one in the
  // second.
  if (SceneObject* child = parent->Find(name)) return child;
  for (SceneObject* child : parent->Children())
    if (SceneObject* found = FindChildRecursive(child, name)) return found;
  return nullptr;
}

void OlderTransformExtensions::ForceChildLayoutUpdates(SceneObject* object, engine::Include include) {
  for (auto* layout : object->GetAllInTree<engine::ui::Layout>(include)) layout->Reposition();
}

void OlderTransformExtensions::MarkChildLayoutsForRebuild(SceneObject* object, engine::Include include) {
  for (auto* layout : object->GetAllInTree<engine::ui::Layout>(include)) layout->RepositionLater();
}

SceneObject* OlderTransformExtensions::Set(SceneObject* object, const SceneObject* reference) {
  object->SetPosition(reference->Position());
  object->SetRotation(reference->Rotation());
  // The scale is copied as a local value, so under parents of different scale the two objects can
  // still differ in size.
  object->SetLocalScale(reference->LocalScale());
  return object;
}

SceneObject* OlderTransformExtensions::SetLocalScale(SceneObject* object, float allAxes) {
  object->SetLocalScale(Vector3(allAxes));
  return object;
}

SceneObject* OlderTransformExtensions::CorrectNegativeScale(SceneObject* object) {
  Vector3 scale = object->LocalScale(), inWorld = object->WorldScale();
  // Flipping the local sign also undoes a mirroring parent: with -1 above and 1 here, the local
  // scale becomes -1 and the product 1.
  for (int axis = 0; axis < 3; ++axis)
    if (inWorld[axis] < 0) scale[axis] = -scale[axis];
  object->SetLocalScale(scale);
  return object;
}

SceneObject* OlderTransformExtensions::SetPosition(SceneObject* object, int axis, float value) {
  object->SetPosition(With(object->Position(), axis, value));
  return object;
}

SceneObject* OlderTransformExtensions::SetEuler(SceneObject* object, int axis, float value) {
  object->SetEuler(With(object->Euler(), axis, value));
  return object;
}

SceneObject* OlderTransformExtensions::SetLocalEuler(SceneObject* object, int axis, float value) {
  object->SetLocalEuler(With(object->LocalEuler(), axis, value));
  return object;
}

void OlderFileUtils::CreateDirectoryIfNotExists(const std::string& directoryName) {
  Files::MakeFolder(CachePath(directoryName));
}

bool OlderFileUtils::SerializeJsonDocToFile(const std::string& resourceName, const Json& jsonDoc) {
  // An empty document is refused before anything is written, so an earlier file stays as it was.
  return jsonDoc && FileUtils::WriteStringToFile(jsonDoc.Write(), CachePath(resourceName));
}

Json OlderFileUtils::DeSerializeJsonDocFromCacheOrResource(const std::string& resourceName) {
  // The copy in the cache takes precedence; the resource is read only when the cache yields no
  // document.
  Json document = FileUtils::DeSerializeJsonDocFromFile(CachePath(resourceName));
  return document ? document : FileUtils::DeSerializeJsonDocFromResource(resourceName);
}

std::vector<std::string> OlderStringUtils::ParseCsvLine(std::string_view line) {
  std::vector<std::string> fields;
  bool isQuoted = false;
  size_t start = 0;
  for (size_t i = 0; i < line.size(); ++i) {
    // A doubled quote flips the state twice and so leaves it unchanged. Quotes are not removed:
    // a,"b,c",d gives three fields, the middle one still quoted.
    if (line[i] == '"') isQuoted = !isQuoted;
    if (line[i] != ',' || isQuoted) continue;
    fields.push_back(engine::Trim(line.substr(start, i - start)));
    start = i + 1;
  }
  // A comma at the very end adds no empty field: "a,b," gives two, while "a,,b" gives three. An
  // empty line gives none.
  if (start < line.size()) fields.push_back(engine::Trim(line.substr(start)));
  return fields;
}

int OlderStringUtils::Crunch(std::string_view text) {
  // Adds up UTF-16 units, so a character from 0x10000 on counts as its two surrogates: 0x1F600
  // adds 0xD83D and 0xDE00. The order of characters has no effect, "AB" and "BA" both give 131.
  // Unsigned arithmetic lets a long text wrap around without undefined behaviour.
  uint32_t sum = 0;
  for (char32_t character : engine::CodePoints(text))
    sum += character < 0x10000 ? character
                               : 0xD800 + ((character - 0x10000) >> 10) + 0xDC00 + (character & 0x3FF);
  return static_cast<int>(sum);
}

float OlderRandomUtil::RangeNormalized(float min, float max) {
  // The product of two even draws favours the low end: it averages a quarter, so a range from 0 to
  // 10 averages 2.5.
  const double way = RandomUtil::NextDouble() * RandomUtil::NextDouble();
  return min + (max - min) * static_cast<float>(way);
}

std::string OlderAssetUtils::PathFromResources(const std::string& path) {
  constexpr std::string_view folder = "Resources/";
  // "Assets/Resources/UI/Icon.png" starts at 17 and gives "UI/Icon". Without the folder the path
  // is kept from its beginning. Without a dot the length is too large, and substr stops at the
  // end.
  const size_t found = path.find(folder), start = found == std::string::npos ? 0 : found + folder.size();
  return path.substr(start, path.rfind('.') - start);
}

std::string OlderAssetUtils::ResourceName(const std::string& path, bool trimExtension) {
  // With no slash, npos + 1 wraps to 0 and the whole path is the name. Only the last extension is
  // trimmed: "a.b.png" gives "a.b".
  const std::string name = path.substr(path.rfind('/') + 1);
  return trimExtension ? name.substr(0, name.rfind('.')) : name;
}

float OlderScreenUtils::GetScreenWidth() {
  // Measured between the middles of the left and right edges, in world units.
  return DistanceInView({0, 0.5f, 0}, {1, 0.5f, 0});
}

float OlderScreenUtils::GetScreenHeight() {
  return DistanceInView({0.5f, 0, 0}, {0.5f, 1, 0});
}

SceneObject* OlderTransformExtensions::SetLocalXY(SceneObject* object, Vector2 xy) {
  // The inner call sets x and hands the object on to the one that sets y.
  return TransformExtensions::SetLocalY(TransformExtensions::SetLocalX(object, xy.x), xy.y);
}

}  // namespace game
