#pragma once

#include <string>
#include <vector>

#include "engine/core/EnumTable.h"
#include "ui/Refreshed.h"

namespace game {

enum class RedPointFunctionBranch;

// Kinds of marks on the main screen. For each, the settings say whether there is one, and from which level of
// the player on.
ENUM(NotifType, Army, Recruit, Quests, Mailbox, Merchant, Friends, Gallery, Training, League, Treasure,
     DailyEvent);

// How the mark on a button of the main screen looks: a "!", or a quiet dot. Whether there is anything to mark
// is said by the RedPointNode beside it.
class NotifWidget final : public engine::Component {
 public:
  std::string Type;  // a NotifType; without one only the settings for all marks hold
  engine::Ref<engine::SceneObject> HardNotif, SoftNotif;
  FIELDS(Component, Type, HardNotif, SoftNotif)

  bool StandsFor(RedPointFunctionBranch news) const;
  // Of loud marks, or of quiet ones.
  bool IsTypeEnabled(bool isHard) const;
  void SetNotifsActive(bool isHard);
};

// Shows a "!" on one button at a time; the other marks stay dots.
class NotifVoices final : public Refreshed {
 public:
  std::vector<RedPointFunctionBranch> Loud;  // what deserves a "!", the most important first
  FIELDS(Refreshed, Loud)

  void Refresh() override;
  bool IsTimed() const override { return true; }

 private:
  NotifWidget* FindLoudest(const std::vector<NotifWidget*>& marks) const;
};

}  // namespace game
