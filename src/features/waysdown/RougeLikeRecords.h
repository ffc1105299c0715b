#pragma once

#include <string>
#include <vector>

#include "protocol/MessageList.h"

class RewardList;

namespace google::protobuf {
template <class Element>
class RepeatedField;
}

namespace game {

struct RewardData;

// The player's notes about his ways over the rogue-like maps, kept on the device until there is a new map.
class RougeLikeRecords {
 public:
  // What was found, with an npc or in a battle.
  static void AddRewards(const ::RewardList& rewards, int npcId = 0);
  // These npcs are done with. Not all of them are worth a note.
  static void AddEvents(const google::protobuf::RepeatedField<int>& npcIds);
  static void Forget();

  // --- The newest first ---
  static std::vector<RewardData> Rewards();
  struct Event {
    std::string Time, Text;
  };
  static std::vector<Event> Events();
  static int EventCount();

  // What there is to tell of an npc, in the player's language; "" for nothing.
  static std::string TextOf(int npcId);
};

}  // namespace game
