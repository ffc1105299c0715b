#include "startup/GoodToKnowPage.h"

#include "battle/sim/UnitPrototype.h"
#include "engine/core/Class.h"
#include "engine/ui/Sprite.h"
#include "model/PlayerData.h"
#include "model/PlayerHistoryTracking.h"
#include "ui/BaseItemCell.h"
#include "ui/UIUtils.h"

namespace game {

void GoodToKnowPage::OnStart() {
  std::vector<const UnitPrototype*> heroes;
  for (const UnitPrototype& unit : Units)
    if (unit.UnitType == UnitType::Hero && unit.BaseUnitId() == unit.Id) heroes.push_back(&unit);
  if (heroes.empty()) return;
  int starts =
      PlayerData::Get().Record<PlayerHistoryTracking>().GetTrackedInfo(TrackedInfoKey::TotalBootupTime);
  const UnitPrototype& hero = *heroes[std::max(starts, 0) % heroes.size()];
  Frame->SetSpriteName(BaseItemCell::FrameOf(hero.Quality));
  Portrait->SetSpriteName(hero.HeadIcon);
  Race->SetSpriteName(hero.RaceIcon());
  Name->SetTerm(hero.LocKey);
  People->SetTerm(UIUtils::GetTermByRace(hero.Race));
  Story->SetTerm(hero.UnitDescription);
  Tip->SetTerm(hero.AttackDescription.empty() ? "" : hero.AttackDescription.back());
}

REGISTER(GoodToKnowPage)

}  // namespace game
