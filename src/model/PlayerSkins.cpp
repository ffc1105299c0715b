/*
 * Keeps the skins a player owns, one SkinData per hero, filled at login and by skin rewards
 * through the same UpdateSkinData. The other functions translate between a skin's id and its place
 * in the unit's SkinIdList, since ownership is recorded by place.
 */
#include "init.pb.h"
#include "model/DropMissing.h"
#include "model/LoginStep.h"
#include "model/PlayerData.h"
#include "model/RewardData.h"
#include "model/RewardHandler.h"
#include "model/SkinData.h"
#include "model/UnitSkinPrototype.h"
#include "reward.pb.h"

namespace game {

const LoginStep skins(LoginStep::EachLogin,
                      [](PlayerData& player, const ::Init& state) { player.LoadPlayerSkinData(state); });

static void AddSkin(PlayerData& player, const ::Reward& reward) {
  if (reward.has_skininfo()) player.UpdateSkinData(reward.skininfo());
}

// From 0.
static auto PlaceOf(int skinId, const UnitSkinPrototype& unit) {
  return std::ranges::find(unit.SkinIdList, skinId) - unit.SkinIdList.begin();
}

static RewardLook LookOfSkin(const RewardData& reward) {
  RewardLook look{.Quality = RewardLook::Epic};
  if (const UnitSkinPrototype* unit = FindUnitSkinPrototype(reward.RewardId)) {
    const auto place = static_cast<size_t>(PlaceOf(reward.RewardId, *unit));
    // Skin() counts from 1, while SkinResNameList below is indexed from 0.
    const SkinLook skin = unit->Skin(static_cast<int>(place) + 1);
    look.Portrait = skin.Icon;
    look.Unit = unit->Id;
    if (place < unit->SkinResNameList.size()) look.Skin = unit->SkinResNameList[place];
    look.Name = skin.Name;
    look.Description = skin.BonusText();
  }
  return look;
}

// A unit's third and fourth skin are worth a look; the plain ones come along in silence.
static bool IsSkinShown(const ::Reward& reward) {
  constexpr int firstHiddenId = 100001;
  const UnitSkinPrototype* unit = FindUnitSkinPrototype(reward.id());
  if (!unit || reward.id() >= firstHiddenId) return false;
  auto place = PlaceOf(reward.id(), *unit);
  return place == 2 || place == 3;
}

const RewardHandler skin(ERewardType::Skin, {.Add = &AddSkin, .Look = &LookOfSkin, .IsShown = &IsSkinShown});

void PlayerData::LoadPlayerSkinData(const ::Init& state) {
  // The loop below only adds and updates; heroes that the new state no longer names have to be
  // dealt with here.
  DropMissing(m_SkinDataDic, state.heroskininfo(), &::HeroSkinInfo::heroid);
  for (const ::HeroSkinInfo& skins : state.heroskininfo()) UpdateSkinData(skins);
}

// A known hero's record is changed in place, so those who hold it see the new skins. The change is
// announced for each hero, thus many times during a login.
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
  // SkinIDList holds places counted from 1, not skin ids: the second skin in the unit's list is
  // owned when the list contains 2.
  return std::ranges::count(owned->SkinIDList, PlaceOf(skinId, *unit) + 1) > 0;
}

}  // namespace game
