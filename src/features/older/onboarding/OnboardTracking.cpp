/*
 * Keeps two sets of step ids: the completed ones, which belong to one tracking and go to and from
 * JSON, and the begun ones, which all trackings share and which aren't written out.
 */
#include "features/older/onboarding/OnboardTracking.h"

#include "engine/core/Static.h"
#include "engine/io/Json.h"

namespace game {

using engine::Json;

static engine::Static<std::set<std::string>> inProgress;

bool OnboardTracking::IsStepInProgress(const std::string& id) {
  return inProgress->contains(id);
}

void OnboardTracking::MarkStepInProgress(const std::string& id) {
  inProgress->insert(id);
}

Json OnboardTracking::ToJson() const {
  // IsLocalisationShown isn't written either, so a tracking read back has it false.
  return Json::NewObject({{"completed", std::vector(m_Completed.begin(), m_Completed.end())}});
}

OnboardTracking OnboardTracking::FromJson(const Json& saved) {
  OnboardTracking tracking;
  for (const std::string& id : saved.Texts("completed")) tracking.MarkStepComplete(id);
  return tracking;
}

}  // namespace game
