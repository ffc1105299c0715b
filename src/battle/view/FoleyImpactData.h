#pragma once

#include <vector>

#include "battle/sim/factory/ImpactTags.h"
#include "engine/scene/Component.h"

namespace game {

// How a blow sounds, by what strikes and what is struck.
class FoleyImpactData final : public engine::Component {
 public:
  using Sounds = std::vector<std::string>;  // the style names them
  struct FoleyImpactDataEntry {
    game::AttackTag AttackTag = game::AttackTag::Unknown;
    game::MaterialTag MaterialTag = game::MaterialTag::Unknown;
    Sounds NormalAudioWells, CriticalAudioWells;
    RECORD(AttackTag, MaterialTag, NormalAudioWells, CriticalAudioWells)
  };
  std::vector<FoleyImpactDataEntry> Entries;
  FIELDS(Component, Entries)

  // The entry for both, or else for this attack on anything, anything on this material, anything on anything.
  Sounds FindFoley(AttackTag attack, MaterialTag material, bool isCritical) const;
};

}  // namespace game
