/*
 * Finds the sounds of a blow by trying the exact pair of tags first and ever more general ones
 * after it, with Unknown standing for anything.
 */
#include "battle/view/FoleyImpactData.h"

#include "engine/core/Class.h"

namespace game {

FoleyImpactData::Sounds FoleyImpactData::FindFoley(game::AttackTag attack, game::MaterialTag material,
                                                   bool isCritical) const {
  constexpr auto anyAttack = AttackTag::Unknown;
  constexpr auto anyMaterial = MaterialTag::Unknown;
  const std::pair<AttackTag, MaterialTag> choices[] = {
      {attack, material}, {attack, anyMaterial}, {anyAttack, material}, {anyAttack, anyMaterial}};
  // A closer match wins wherever it stands in Entries; among equal ones the first wins, even if
  // its list of sounds is empty.
  for (auto [attackTag, materialTag] : choices)
    for (const FoleyImpactDataEntry& entry : Entries)
      if (entry.AttackTag == attackTag && entry.MaterialTag == materialTag)
        return isCritical ? entry.CriticalAudioWells : entry.NormalAudioWells;
  return {};
}

REGISTER(FoleyImpactData)

}  // namespace game
