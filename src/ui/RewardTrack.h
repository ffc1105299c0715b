#pragma once

#include <string>
#include <vector>

#include "engine/core/Callback.h"
#include "engine/scene/Component.h"
#include "engine/ui/Widgets.h"

namespace game {

class UILoopTitleGrid;

// What a player may do with a prize: buy the pass that it belongs to, get further, take it, or remember it.
enum class PrizeState { NotBought, Locked, Claimable, Claimed };

struct TrackPrize {
  std::vector<int> Rewards;  // rows of the reward table
  PrizeState State = PrizeState::Locked;
};

// Of a step, as seen by the player.
enum class TrackPlace { Ahead, Here, Behind };

struct TrackStep {
  std::string Mark;       // "12" or "1-8"
  std::string Condition;  // "Win 2-1", in the player's language
  TrackPlace Place = TrackPlace::Ahead;
  std::vector<TrackPrize> Prizes;  // one, or a second one for who has bought the pass
};

// A way with prizes at its steps. The template "UI/RewardTrack" has two at each, "UI/RewardTrackSingle" one.
//   Track->Show(steps, {this, [this] { ClaimAll(); }});
class RewardTrack final : public engine::Component {
 public:
  // Begins at the last step where something can be taken, or else where the player stands. Whoever taps a
  // prize that can be taken, takes all of them.
  void Show(std::vector<TrackStep> steps, engine::Callback<> onClaim);
  // Stays where the player has scrolled to.
  void Refresh(std::vector<TrackStep> steps);

  engine::Ref<UILoopTitleGrid> Grid;
  FIELDS(Component, Grid)

  void Claim() { m_OnClaim(); }

 private:
  engine::Callback<> m_OnClaim;
};

}  // namespace game
