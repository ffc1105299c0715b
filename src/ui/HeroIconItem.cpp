#include "ui/HeroIconItem.h"

#include "battle/sim/UnitPrototype.h"
#include "engine/core/Class.h"
#include "engine/text/Localizer.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"
#include "model/HeroData.h"
#include "ui/BaseItemCell.h"
#include "ui/StarComponent.h"
#include "ui/UIUtils.h"

namespace game {

void HeroIconItem::SetData(const HeroData& hero) {
  m_Uuid = hero.Uuid;
  const UnitPrototype& unit = *hero.UnitProto;
  m_Kind = unit.IntBaseUnitId;
  Frame->SetSpriteName(BaseItemCell::FrameOf(unit.Quality));
  Portrait->SetSpriteName(hero.HeroIcon());
  Race->SetSpriteName(unit.RaceIcon());
  Class->SetSpriteName(unit.ClassIcon());
  Shine->SetActive(unit.QualityLook().IsShowSkeleton);
  HeroName->SetTerm(unit.LocKey);
  Level->SetText(std::to_string(hero.Level));
  Level->SetOutline(UIUtils::GetOutLineColorByRarity(unit.Quality), 2.5f);
  Stars->SetData(hero.Star);
  Cost->SetActive(!hero.IsTower());
  CostText->SetText(std::to_string(hero.SpawnCost()));
}

void HeroIconItem::SetGrey(bool isGrey) {
  m_IsGrey = isGrey;
  engine::Color color = isGrey ? engine::Color(0.5f, 0.5f, 0.5f) : engine::Color();
  for (const auto& part : {Frame, Portrait, Race, Class}) part->SetColor(color);
}

std::string HeroIconItem::LargePortraitOf(const HeroData& hero) {
  std::string icon = hero.HeroIcon(), large = icon + "-large";
  return engine::Atlas::WithDrawing(large) ? large : icon;
}

REGISTER(HeroIconItem)

}  // namespace game
