/*
 * Maps kinds of reward to their rules. Constructing a handler enters its rules, and the lookups
 * answer empty rules or an empty look for a kind without an entry.
 */
#include "model/RewardHandler.h"

#include "data/ResourcePrototype.h"
#include "model/RewardData.h"

namespace game {

// Filled while the program starts.
static std::map<ERewardType, RewardHandler::Rules>& Handlers() {
  // Built at the first call, so that handlers in other .cpp files can register during start-up in
  // whatever order they are initialized.
  static std::map<ERewardType, RewardHandler::Rules> handlers;
  return handlers;
}

RewardHandler::RewardHandler(ERewardType type, const Rules& rules) {
  // A second handler for the same kind replaces the first.
  Handlers()[type] = rules;
}

const RewardHandler::Rules& RewardHandler::Of(ERewardType type) {
  static const Rules none;
  auto handler = Handlers().find(type);
  return handler == Handlers().end() ? none : handler->second;
}

RewardLook RewardHandler::LookOf(const RewardData& reward) {
  const Rules& rules = Of(reward.RewardType);
  return rules.Look ? rules.Look(reward) : RewardLook();
}

RewardLook RewardHandler::LookOfResource(int id) {
  const ResourcePrototype& row = ResourceDatas[id];
  return {.Icon = row.Icon, .Name = row.NameKey, .Description = row.DesKey};
}

}  // namespace game
