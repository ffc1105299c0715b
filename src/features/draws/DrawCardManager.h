#pragma once

#include "drawcard.names.h"
#include "model/Price.h"
#include "net/Command.h"

namespace game {

extern const Command<DrawCardRequest, DrawCardResponse> DrawCardCommand;
extern const Command<SetDrawCardTargetHeroIdRequest, SetDrawCardTargetHeroIdResponse>
    SetDrawCardTargetCommand;
// The reward of a milestone, by its place in the row.
extern const Command<ReceiveDrawCardRequest, ReceiveDrawCardResponse> ReceiveDrawCardCommand;

// The doors at which the player knocks: for each key a card comes out.
class DrawCardManager {
 public:
  // By the rows of the table. Only the first has milestones; the second opens for a hero that he has chosen.
  static constexpr int NormalPool = 1, WishPool = 2;

  static Refusal WhyNotOpen(int poolId);
  // Of one card or of ten.
  static Price PriceOf(int poolId, int count);
  static Refusal WhyNotDraw(int poolId, int count);
  // The player sees who comes, or is told why nobody does.
  static void DrawCard(int poolId, int count);
};

}  // namespace game
