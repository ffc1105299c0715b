/*
 * Collects what features want to fetch and runs it at login, when a feature opens and on a new
 * day. All three ways go through FetchWhere, which leaves out features that are still closed.
 */
#include "model/FeatureFetch.h"

#include "engine/core/Console.h"
#include "model/DailyReset.h"
#include "model/LoginStep.h"
#include "model/PlayerData.h"

namespace game {

namespace {

struct Entry {
  FunctionType Feature;
  FeatureFetch::Steps Steps;
  FeatureFetch::When When;
};
// Filled while the program starts.
std::vector<Entry>& AllEntries() {
  // Created by the first call, as entries arrive from the constructors of globals in other files.
  static std::vector<Entry> entries;
  return entries;
}

template <class Condition>
void FetchWhere(Condition condition) {
  for (const Entry& entry : AllEntries())
    if (condition(entry) && UnLockManager::IsFunctionOpen(entry.Feature)) engine::Guarded(entry.Steps);
}

const LoginStep login(LoginStep::LoggedIn,
                      [](PlayerData&, const ::Init&) { FetchWhere([](const Entry&) { return true; }); });
// The model outlives a login, so subscribing at each one would add the handler again and fetch
// twice.
const LoginStep opening(LoginStep::FirstLogin, [](PlayerData& player, const ::Init&) {
  player.OnFunctionUnlock +=
      {engine::Nobody, [](const std::string& feature) {
         // The event carries the feature's name as text, so it is compared with the name of the
         // enum value.
         FetchWhere([&](const Entry& entry) { return feature == engine::NameOf(entry.Feature); });
       }};
});
// Uses the default AfterMidnight, so these requests go out some seconds into the new day.
const DailyReset newDay([] {
  FetchWhere([](const Entry& entry) { return entry.When == FeatureFetch::AtLoginAndEachDay; });
});

}  // namespace

FeatureFetch::FeatureFetch(FunctionType feature, Steps steps, When when) {
  AllEntries().push_back({feature, steps, when});
}

}  // namespace game
