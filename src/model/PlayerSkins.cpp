#include "features/heroes/UnitSkinPrototype.h"
#include "init.pb.h"
#include "model/DropMissing.h"
#include "model/ERewardType.h"
#include "model/LoginStep.h"
#include "model/PlayerData.h"
#include "model/RewardManager.h"
#include "model/SkinData.h"
#include "reward.pb.h"

namespace game {

const LoginStep skins(LoginStep::EachLogin,
                      [](PlayerData& player, const ::Init& state) { player.LoadPlayerSkinData(state); });

const RewardHandler skin(ERewardType::Skin, [](PlayerData& player, const ::Reward& reward) {
  if (reward.has_skininfo()) player.UpdateSkinData(reward.skininfo());
});

void PlayerData::LoadPlayerSkinData(const ::Init& state) {
  DropMissing(m_SkinDataDic, state.heroskininfo(), &::HeroSkinInfo::heroid);
  for (const ::HeroSkinInfo& skins : state.heroskininfo()) UpdateSkinData(skins);
}

void PlayerData::UpdateSkinData(const ::HeroSkinInfo& skins) {
  if (auto known = GetSkinDataById(skins.heroid()))
    known->UpdateSkinData(skins);
  else
    m_SkinDataDic.Add(skins.heroid(), std::make_shared<SkinData>(skins));
  InvokeOnPlayerDataChanged(PlayerDataKey::Hero);
}

bool PlayerData::IsPlayerHasSkin(int skinId) const {
  const UnitSkinPrototype* unit = FindUnitSkinPrototype(skinId);
  auto owned = unit ? GetSkinDataById(unit->Id) : nullptr;
  if (!owned) return false;
  auto place = std::ranges::find(unit->SkinIdList, skinId) - unit->SkinIdList.begin();
  return std::ranges::count(owned->SkinIDList, place + 1) > 0;
}

}  // namespace game
