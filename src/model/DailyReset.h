#pragma once

namespace game {

// What a feature asks the server for again when a new day begins there while the player is in the game. It
// stands in the .cpp file of that feature:
//   const DailyReset offers([] { GetAllShopInfoCommand.Fetch(); });
class DailyReset {
 public:
  using Steps = void (*)();
  explicit DailyReset(Steps steps);
  DailyReset(const DailyReset&) = delete;
};

}  // namespace game
