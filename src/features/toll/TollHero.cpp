/*
 * Shows a hero in the general item cell by dressing him as a reward of the hero type that carries
 * his uuid. His level is written beside it, and clicks reach the caller's callback if there is
 * one.
 */
#include "features/toll/TollHero.h"

#include "engine/core/Class.h"
#include "engine/core/Format.h"
#include "engine/ui/Label.h"
#include "model/HeroData.h"
#include "model/RewardData.h"
#include "ui/BaseItemCell.h"

namespace game {

void TollHero::SetData(const HeroData& hero, const engine::Callback<>& onClick) {
  RewardData look(ERewardType::HeroType, 0, 1);
  look.HeroUUID = hero.Uuid;
  Cell->SetData(look);
  Cell->SetClickCB({this, [onClick](BaseItemCell*) {
                      if (onClick) onClick();
                    }});
  Level->SetText(engine::ToText(hero.Level));
}

REGISTER(TollHero)

}  // namespace game
