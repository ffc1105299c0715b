#pragma once

namespace game {

class ADBtnItem;

// The advert that brings three times the gold of a battle.
constexpr int ThreeTimesAd = 10;

// Offers it on a button from the template "UI/ThreeTimes", which tells how often it was watched today. False
// when there is no such offer; then the button hides.
bool OfferThreeTimes(ADBtnItem& button, bool isWanted = true);

}  // namespace game
