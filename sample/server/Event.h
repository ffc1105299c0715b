#pragma once

#include <vector>

#include "activity_list.pb.h"
#include "battle.pb.h"
#include "server/Player.h"

namespace server {

// An event of the calendar, in the .cpp file that answers its commands. It lasts a week, and comes again
// every four:
//   const Event tree(2, {.FirstDay = 22, .Begin = &Plant, .Finds = {{.Item = Boat, .Battles = 1}}});
class Event {
 public:
  // The letter (a row of td_mail_data) that brings what was earned and not taken.
  static constexpr int LeftLying = 13;

  // A thing that battles drop during the event: one after each so many victories.
  struct Find {
    int Item;
    int Battles;
    int Offset = 0;  // so many battles later
  };
  struct Plan {
    int FirstDay;  // the day of the player's life on which it first begins, from 1
    // Enters the player's state into the event, which has nothing but its times.
    void (*Begin)(Player& player, Activity& event);
    // Sees to it that nothing is lost that the player has earned and not taken.
    void (*End)(Player& player, const Activity& event);
    std::vector<Find> Finds;
  };
  Event(int id, Plan plan);
  Event(const Event&) = delete;

  // With what the player has done in it. While it is not on, this answers none.
  static Activity* FindNow(Player& player, int id);
  // While it is not on, this refuses.
  static Activity& Now(Player& player, int id);

  // After a victory, which was counted before.
  static void GiveFinds(Player& player, BattleEndResponse& reply);
};

}  // namespace server
