#pragma once

#include "server/Player.h"

class GoodsInfo;

namespace server {

// A product for money among the goods of the shop, which may have only so many of it. None if it isn't there.
::GoodsInfo* FindOnShelf(Player& player, int product);

}  // namespace server
