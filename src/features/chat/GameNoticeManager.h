#pragma once

#include <deque>
#include <string>
#include <vector>

class GameNoticePush;
class Hero;

namespace game {

// What the town crier has to call out across the main screen, one after the other:
// PlayerData::Get().Record<GameNoticeManager>(). All of it can be read in the chat, too.
class GameNoticeManager {
 public:
  struct Notice {
    int Id;
    std::vector<std::string> Param;
  };

  // While many wait already, or the player can't know what it tells of, it is lost.
  void AddOneNotice(const ::GameNoticePush& notice);
  // None when he has nothing to say.
  const Notice* Newest() const { return m_Data.empty() ? nullptr : &m_Data.front(); }
  void OnPlayNoticeOver() { m_Data.pop_front(); }

  // The player's own milestones are told in the chat only, not on the main screen.
  static void OnPlayerLevelUp(int newLevel);
  static void OnPlayerGotoNewChapter();
  static void OnPlayerUpStar(const ::Hero& hero);

 private:
  std::deque<Notice> m_Data;
};

}  // namespace game
