#pragma once

#include <string>
#include <vector>

#include "protocol/MessageNames.h"

namespace game {

// Which skins of a unit the player owns.
struct SkinData {
  explicit SkinData(const ::HeroSkinInfo& skins);
  void UpdateSkinData(const ::HeroSkinInfo& skins);

  std::string HeroId;
  std::vector<int> SkinIDList;  // counted from 1, as the unit's row lists them
};

}  // namespace game
