/*
 * Turns a player's battle statistics into lines for a profile page. FactsAboutBattles builds the
 * same list of Facts for oneself and for others, and FactLine puts one Fact on the screen. PartOf
 * and AverageCost work out further values for such lines.
 */
#include "features/profile/Facts.h"

#include "battle/sim/UnitPrototype.h"
#include "engine/core/Class.h"
#include "engine/core/Format.h"
#include "engine/text/Language.h"
#include "engine/text/Localizer.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"
#include "model/HeroData.h"
#include "player.pb.h"
#include "ui/Countdown.h"

namespace game {

namespace {

// A unit that the table doesn't know gets a fixed fallback term, so the line still has a name.
std::string NameOf(const std::string& unit) {
  const UnitPrototype* row = Units.Find(unit);
  return engine::Language::Text(row ? row->LocKey : "Unit/Name/human_sm_gouliang");
}

// A template, because the two answers are separate message types whose getters used here have the
// same names. The last two facts give no rank, so theirs stays 0 and FactLine hides the plate.
template <class Statistics>
std::vector<Fact> FactsOf(const Statistics& known) {
  const int64_t fastest = known.fastestbattletime();  // the first battles are not timed
  return {{"Profile/Wins", engine::ToText(known.wincount(), "n0"), "icon-battle", known.rankwin()},
          {"Profile/Fastest", fastest > 0 ? DurationText(fastest) : "–", "icon-time", known.ranktime()},
          {"Profile/Beaten", engine::ToText(known.killcount(), "n0"), "icon-endless", known.rankkill()},
          {"Profile/Lost", engine::ToText(known.deathcount(), "n0"), "icon-tower", known.rankdeath()},
          {"Profile/Best", NameOf(known.mvpheroid()), "star-lit"},
          {"Profile/BeatenMost", NameOf(known.killmostmonsterid()), "icon-heroes"}};
}

}  // namespace

std::vector<Fact> FactsAboutBattles(const ::MyInfoResponse& own) {
  return FactsOf(own);
}

std::vector<Fact> FactsAboutBattles(const ::PlayerInfoResponse& other) {
  return FactsOf(other);
}

std::string PartOf(int part, int all) {
  return engine::Format("{0} / {1}", part, all);
}

int AverageCost(const std::vector<std::shared_ptr<HeroData>>& squad) {
  int sum = 0, count = 0;
  for (const auto& card : squad)
    if (!card->IsTower()) {
      sum += card->SpawnCost();
      ++count;
    }
  // In whole numbers: costs of 3, 4 and 4 give 11 / 3 = 3. A squad with nothing but a tower gives
  // 0 instead of a division by zero.
  return count > 0 ? sum / count : 0;
}

void FactLine::SetData(const Fact& fact) {
  constexpr int lastShown = 9999;
  Caption->SetTerm(fact.Term);
  Value->SetText(fact.Value);
  RankPlate->SetActive(fact.Rank > 0);
  // Rank 9999 is shown as it is; 12000 is cut to 9999 and gets a plus.
  Rank->SetText(engine::ToText(std::min(fact.Rank, lastShown), "n0") + (fact.Rank > lastShown ? "+" : ""));
  if (Drawing) Drawing->SetSpriteName(fact.Icon);
}

REGISTER(FactLine)

}  // namespace game
