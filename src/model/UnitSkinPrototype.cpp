/*
 * Finds the looks, bonuses and templates of unit skins in the rows of UnitSkinDatas. A skin has an
 * id, which SkinIdList holds, and a number within its unit, which counts from 1; the functions
 * take one or the other. A SkinLook only refers to the fields of its row, so it must not outlive
 * that row.
 */
#include "model/UnitSkinPrototype.h"

#include "engine/core/Format.h"
#include "engine/text/Language.h"
#include "foundation/LoggerHelper.h"
#include "ui/UIUtils.h"

namespace game {

std::string SkinLook::BonusText() const {
  std::string text;
  // Types and percents belong together by index. What the longer list has beyond the shorter is
  // left out.
  for (size_t i = 0; i < std::min(Attributes.size(), Percents.size()); ++i) {
    if (Percents[i] <= 0) continue;
    const std::string term = UIUtils::GetAttrI2NameKey(static_cast<HeroDataKey>(Attributes[i]));
    text += engine::Format("{0}{1} +{2}", text.empty() ? "" : ", ", engine::Language::Text(term),
                           UIUtils::Percentage(Percents[i]));
  }
  return text;
}

SkinLook UnitSkinPrototype::Skin(int number) const {
  switch (number) {
    case 2:
      return {Skin2icon, Skin2Name, Skin2AttrTypeList, Skin2AttrPercentList};
    case 3:
      return {Skin3icon, Skin3Name, Skin3AttrTypeList, Skin3AttrPercentList};
    case 4:
      return {Skin4icon, Skin4Name, Skin4AttrTypeList, Skin4AttrPercentList};
    default:
      return {Skin1icon, Skin1Name, Skin1AttrTypeList, Skin1AttrPercentList};
  }
}

const UnitSkinPrototype* FindUnitSkinPrototype(int skinId) {
  if (skinId == 0) return nullptr;
  return UnitSkinDatas.FindFirst(
      [&](const UnitSkinPrototype& unit) { return std::ranges::count(unit.SkinIdList, skinId) > 0; });
}

std::string GetUnitSkin(const std::string& skinProtoId, int skinIndex) {
  const UnitSkinPrototype* row = UnitSkinDatas.Find(skinProtoId);
  if (!row || row->SkinResNameList.empty()) return "";
  int count = static_cast<int>(row->SkinResNameList.size());
  // Only a number that is too high is logged. With three templates, 5 gives the last one, while 0
  // or less gives the first.
  if (skinIndex > count)
    LoggerHelper::Error("皮肤ID error || skinIndex== " + skinProtoId +
                        "|| skinIndex = " + std::to_string(skinIndex) + ": no such skin");
  return row->SkinResNameList[static_cast<size_t>(std::clamp(skinIndex, 1, count) - 1)];
}

std::vector<int> GetSkinIDList(int star) {
  if (star <= 3) return {1};
  if (star <= 6) return {1, 2};
  return {1, 2, 3};
}

}  // namespace game
