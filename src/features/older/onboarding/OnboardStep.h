#pragma once

#include "features/older/onboarding/OBCondition.h"
#include "features/older/onboarding/OnboardScript.h"

namespace game {

// One step of a lesson: when its moment has come, its script leads the player, until he has done what it is
// about.
class OnboardStep final : public engine::Counted {
 public:
  std::string Id;
  std::vector<OBCondition> AvailableCriteria;
  engine::Pin<OnboardScript> OnAvailable;  // may be none
  std::vector<OBCondition> CompleteCriteria;
  // Of those with the same one, only one speaks at a time.
  std::string Tag{};
  bool CanShowDuringDialog = false;

  bool Available = false, Complete = false;
  engine::RoutineHandle Run;  // of its script

  OnboardStep(std::string id, std::vector<OBCondition> available, engine::Pin<OnboardScript> script,
              std::vector<OBCondition> complete)
      : Id(std::move(id)),
        AvailableCriteria(std::move(available)),
        OnAvailable(std::move(script)),
        CompleteCriteria(std::move(complete)) {}

  // As if it had never begun.
  void Reset();
};

}  // namespace game
