#pragma once

namespace game {

// What a feature begins anew, or asks the server for again, when a new day begins there while the player is
// in the game. It stands in the .cpp file of that feature:
//   const DailyReset offers([] { GetAllShopInfoCommand.Fetch(); });
class DailyReset {
 public:
  enum When {
    AfterMidnight,  // by some seconds: the server's clock may be behind, and would tell of yesterday
    AtMidnight      // for what the game counts anew by itself
  };
  using Steps = void (*)();
  explicit DailyReset(Steps steps, When when = AfterMidnight);
  DailyReset(const DailyReset&) = delete;
};

}  // namespace game
