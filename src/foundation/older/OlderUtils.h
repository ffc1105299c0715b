#pragma once

#include <string>
#include <vector>

#include "engine/core/DateTime.h"
#include "engine/scene/SceneObject.h"
#include "foundation/FileUtils.h"
#include "foundation/RandomUtil.h"

// What nobody asks of the helpers any more, under the name of each.
namespace game {

class OlderTimeUtils {
 public:
  // Milliseconds since the program started: real ones, or those of game time.
  static int GetTimeStampMS(bool isreal);
  static int64_t GetTimestampMS(const engine::DateTime& date);
  // Seconds from 1970 to a date of the device's time zone.
  static int64_t GetUnixTimeInt(const engine::DateTime& localDate);
  // Whole days between two dates, in whatever order.
  static int GetSubDays(const engine::DateTime& start, const engine::DateTime& end);
  // In seconds, never negative.
  static int GetLeftTime(int64_t lastSynTime, int totalLeftTime);
  // The part of a price for the hours that have begun.
  static int GetCostByTime(int totalCost, int totalTime, int leftTime);
  static std::string GetTimeByStampYY(int64_t stamp);
  static std::string FormatTimeMS(int64_t milliseconds);      // 25:01:01
  static std::string GetCountDownTime(int64_t milliseconds);  // 1d:1h:1m
};

class OlderGameUtils {
 public:
  // In real time, also while the game is paused.
  static void DelayCallSceneRealTime(engine::Component* component, float seconds, engine::Callback<> action);
  // maxnum / percent: "2.5 "; without decimals when it is whole and `rounding` is set.
  static std::string GetDecimalNum(int maxnum, int percent, bool rounding);
  static int GetProtoKey(int key1, int key2) { return key1 * 100 + key2; }
  // From min, or 0, to below max.
  static int GetRandom(int max);
  static int GetRandom(int min, int max);
  // The unit's id with its last digit replaced: "100101" and 3 give "100103".
  static std::string GetHeroSkinName(const std::string& protoId, int skinIndex);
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

// The setters answer the object, so that they can be chained.
class OlderTransformExtensions {
  using Object = engine::SceneObject;
  using Vector2 = engine::Vector2;
  using Vector3 = engine::Vector3;
  using Vector4 = engine::Vector4;
  using Color = engine::Color;

 public:
  // Among all below it; the direct children of each object come before what is below them.
  static Object* FindChildRecursive(const Object* parent, std::string_view name);
  // All layouts on the object and below it place their children: now, or once at the end of the frame.
  static void ForceChildLayoutUpdates(Object* object, engine::Include include = engine::Include::ActiveOnly);
  static void MarkChildLayoutsForRebuild(Object* object,
                                         engine::Include include = engine::Include::ActiveOnly);

  // Position, rotation and local scale of another object.
  static Object* Set(Object* object, const Object* reference);
  static Object* SetX(Object* object, float x) { return SetPosition(object, 0, x); }
  static Object* SetY(Object* object, float y) { return SetPosition(object, 1, y); }
  static Object* SetZ(Object* object, float z) { return SetPosition(object, 2, z); }
  static Object* SetXY(Object* object, Vector2 xy) { return SetY(SetX(object, xy.x), xy.y); }
  static Object* SetLocalXY(Object* object, Vector2 xy);
  // One of the three angles, in degrees.
  static Object* SetRotationX(Object* object, float angle) { return SetEuler(object, 0, angle); }
  static Object* SetRotationY(Object* object, float angle) { return SetEuler(object, 1, angle); }
  static Object* SetRotationZ(Object* object, float angle) { return SetEuler(object, 2, angle); }
  static Object* SetLocalRotationX(Object* object, float angle) { return SetLocalEuler(object, 0, angle); }
  static Object* SetLocalRotationY(Object* object, float angle) { return SetLocalEuler(object, 1, angle); }
  static Object* SetLocalRotationZ(Object* object, float angle) { return SetLocalEuler(object, 2, angle); }
  static Object* SetLocalScale(Object* object, float allAxes);
  // Flips axes that are mirrored in the world.
  static Object* CorrectNegativeScale(Object* object);
  static Vector3 ToNormalizeScale(Vector2 scale) { return {scale.x, scale.y, scale.x}; }

  // Nearly equal: the squared distance is below the precision.
  static bool AlmostEqualsRGBA(Color a, Color b, float precision = 0.001f) {
    return AlmostEqualsVec4({a.R, a.G, a.B, a.A}, {b.R, b.G, b.B, b.A}, precision);
  }
  static bool AlmostEqualsRGB(Color a, Color b, float precision = 0.001f) {
    return AlmostEqualsVec3({a.R, a.G, a.B}, {b.R, b.G, b.B}, precision);
  }
  static bool AlmostEqualsVec4(Vector4 a, Vector4 b, float precision = 0.001f) {
    return glm::dot(a - b, a - b) < precision;
  }
  static bool AlmostEqualsVec3(Vector3 a, Vector3 b, float precision = 0.001f) {
    return glm::dot(a - b, a - b) < precision;
  }
  static bool AlmostEqualsVec2(Vector2 a, Vector2 b, float precision = 0.001f) {
    return glm::dot(a - b, a - b) < precision;
  }

 private:
  static Object* SetPosition(Object* object, int axis, float value);
  static Object* SetEuler(Object* object, int axis, float value);
  static Object* SetLocalEuler(Object* object, int axis, float value);
};

class OlderFileUtils {
 public:
  // In the cache folder, with its parents.
  static void CreateDirectoryIfNotExists(const std::string& directoryName);
  // JSON objects. Only a damaged file throws.
  static bool SerializeJsonDocToFile(const std::string& resourceName, const engine::Json& jsonDoc);
  static engine::Json DeSerializeJsonDocFromCacheOrResource(const std::string& resourceName);
};

class OlderStringUtils {
 public:
  // Commas inside quotes don't part the fields; the quotes stay.
  static std::vector<std::string> ParseCsvLine(std::string_view line);
  // A cheap check sum: that of the text's UTF-16 units.
  static int Crunch(std::string_view text);
};

class OlderRandomUtil {
 public:
  // Leans towards min: on average a quarter of the way.
  static float RangeNormalized(float min, float max);
  // False when there is none.
  template <class T>
  static bool RemoveRandom(std::vector<T>& list) {
    if (list.empty()) return false;
    list.erase(list.begin() + RandomUtil::Next(static_cast<int>(list.size())));
    return true;
  }
};

class OlderAssetUtils {
 public:
  // "client/Resources/UI/Shop.template" gives "UI/Shop".
  static std::string PathFromResources(const std::string& path);
  // Its last part: "Shop.template", or "Shop".
  static std::string ResourceName(const std::string& path, bool trimExtension);
};

// What the battle's camera shows, in world units.
class OlderScreenUtils {
 public:
  static float GetScreenWidth();
  static float GetScreenHeight();
};

}  // namespace game
