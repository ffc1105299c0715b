#pragma once

#include <memory>
#include <vector>

namespace game {

struct BountyRequireParam;
struct BountyTaskPrototype;
struct HeroData;

// Who can go on a job.
class JobCrew {
 public:
  using Cards = std::vector<std::shared_ptr<HeroData>>;

  // How many of them are what the job asks for.
  static int Count(const Cards& crew, const BountyRequireParam& wanted);
  // The first thing that they lack; none when they can go.
  static const BountyRequireParam* FindMissing(const Cards& crew, const BountyTaskPrototype& job);
  // Fills all places of a job from these cards; empty when they can't do it.
  static Cards Choose(Cards cards, const BountyTaskPrototype& job);
};

}  // namespace game
