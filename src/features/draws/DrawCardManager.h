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

  static bool IsCardPoolUnlock(int poolId, bool isShowTips = false);
  // Of one card or of ten.
  static Price PriceOf(int poolId, int count);
  // If the bag has room for them, and the player can pay. Then he sees who comes.
  static void DrawCard(int poolId, int count);
};

}  // namespace game
