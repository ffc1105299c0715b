/*
 * Looks up a fixed list of unit ids in the unit table. An id that the table lacks is left out, so
 * callers get no null among the pointers, but perhaps fewer units.
 */
#include "features/older/UnitsOffSale.h"

#include "battle/sim/UnitPrototype.h"

namespace game {

std::vector<const UnitPrototype*> UnitsOffSale() {
  std::vector<const UnitPrototype*> units;
  for (const char* id : {"Medieval_He_Druidess_01", "Medieval_Md_Ballista_01", "Medieval_Md_MageKnight_01",
                         "Undead_Lg_TombstoneThrower_01", "Undead_Md_PumpkinHead_01", "Undead_He_Witch_01",
                         "Undead_To_GingerbreadHouse_01", "Medieval_He_Santa_01", "Medieval_Md_Elf_01"})
    if (const UnitPrototype* unit = Units.Find(id)) units.push_back(unit);
  return units;
}

}  // namespace game
