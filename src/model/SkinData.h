#pragma once

#include <string>
#include <vector>

class HeroSkinInfo;

namespace game {

// Which skins of a unit the player owns.
struct SkinData {
  explicit SkinData(const ::HeroSkinInfo& skins);
  void UpdateSkinData(const ::HeroSkinInfo& skins);

  std::string HeroId;
  std::vector<int> SkinIDList;  // counted from 1, as the unit's row lists them
};

}  // namespace game
