#include "features/jobs/JobCrew.h"

#include <bit>

#include "battle/sim/UnitPrototype.h"
#include "features/jobs/BountyTaskPrototype.h"
#include "model/HeroData.h"

namespace game {

namespace {

bool Meets(const HeroData& card, const BountyRequireParam& wanted) {
  switch (wanted.Type) {
    case BountyRequireParam::Star:
      return card.Star >= wanted.Param;
    case BountyRequireParam::People:
      return card.UnitProto->Race == static_cast<Race>(wanted.Param);
    case BountyRequireParam::Kind:
      return card.UnitProto->UnitType == wanted.UnitType();
    default:
      return false;
  }
}

// How well a card fits a crew: by how much of what is still missing it brings, and then by what of it, as the
// list begins with what is hardest.
std::pair<int, unsigned> UseOf(const HeroData& card, const JobCrew::Cards& crew,
                               const BountyTaskPrototype& job) {
  unsigned brought = 0;
  for (const BountyRequireParam& wanted : job.RequireList)
    brought = brought * 2 + (JobCrew::Count(crew, wanted) < wanted.Num && Meets(card, wanted));
  return {std::popcount(brought), brought};
}

}  // namespace

int JobCrew::Count(const Cards& crew, const BountyRequireParam& wanted) {
  return static_cast<int>(
      std::ranges::count_if(crew, [&](const auto& card) { return card && Meets(*card, wanted); }));
}

const BountyRequireParam* JobCrew::FindMissing(const Cards& crew, const BountyTaskPrototype& job) {
  for (const BountyRequireParam& wanted : job.RequireList)
    if (Count(crew, wanted) < wanted.Num) return &wanted;
  return nullptr;
}

JobCrew::Cards JobCrew::Choose(Cards cards, const BountyTaskPrototype& job) {
  // The first demand of a job holds for each of the crew.
  std::erase_if(cards, [&](const auto& card) {
    return !job.RequireList.empty() && !Meets(*card, job.RequireList.front());
  });
  if (std::ssize(cards) < job.UnitNum) return {};
  Cards crew;
  while (std::ssize(crew) < job.UnitNum) {
    auto best =
        std::ranges::max_element(cards, {}, [&](const auto& card) { return UseOf(*card, crew, job); });
    crew.push_back(*best);
    cards.erase(best);
  }
  return FindMissing(crew, job) ? Cards() : crew;
}

}  // namespace game
