/*
 * Copies a unit's skins from a server message; an update replaces the whole list but leaves HeroId
 * alone.
 */
#include "model/SkinData.h"

#include "model.pb.h"

namespace game {

SkinData::SkinData(const ::HeroSkinInfo& skins) : HeroId(skins.heroid()) {
  UpdateSkinData(skins);
}

void SkinData::UpdateSkinData(const ::HeroSkinInfo& skins) {
  SkinIDList.assign(skins.skinid().begin(), skins.skinid().end());
}

}  // namespace game
