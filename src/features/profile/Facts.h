#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/scene/Component.h"
#include "engine/ui/Widgets.h"

class MyInfoResponse;
class PlayerInfoResponse;

namespace game {

struct HeroData;

// Something that one may want to know of a player.
struct Fact {
  const char* Term;
  std::string Value;
  const char* Icon = "";  // where there is room for one
  int Rank = 0;           // among all players
};

// What he has done in his battles.
std::vector<Fact> FactsAboutBattles(const ::MyInfoResponse& own);
std::vector<Fact> FactsAboutBattles(const ::PlayerInfoResponse& other);

// How many of all there are: "7 / 10".
std::string PartOf(int part, int all);

// Of the mana for those of a squad whom one calls: all but the tower.
int AverageCost(const std::vector<std::shared_ptr<HeroData>>& squad);

class FactLine final : public engine::Component {
 public:
  engine::Ref<engine::Localizer> Caption;
  engine::Ref<engine::ui::Label> Value, Rank;
  engine::Ref<engine::SceneObject> RankPlate;
  engine::Ref<engine::ui::Sprite> Drawing;
  FIELDS(Component, Caption, Value, Rank, RankPlate, MAYBE(Drawing))

  void SetData(const Fact& fact);
};

}  // namespace game
