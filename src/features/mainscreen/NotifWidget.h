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

enum class NotifVoice { New, Gift, Loud };

// How the mark on a button of the main screen looks: a dot where there is something new to see, a parcel
// where something waits to be taken, or a "!". Whether there is anything to mark is said by the RedPointNode
// beside it.
class NotifWidget final : public engine::Component {
 public:
  std::string Type;  // a NotifType; without one only the settings for all marks hold
  engine::Ref<engine::SceneObject> HardNotif, GiftNotif, SoftNotif;
  FIELDS(Component, Type, HardNotif, GiftNotif, SoftNotif)

  bool StandsFor(RedPointFunctionBranch news) const;
  // Of marks for what can be taken or done, or of quiet ones.
  bool IsTypeEnabled(bool isHard) const;
  void SetNotifsActive(NotifVoice voice);
};

// One button speaks up at a time: with a "!", or when nothing deserves one, with the parcel of what waits to
// be taken. The other marks stay quiet, and have their turn when that is done.
class NotifVoices final : public Refreshed {
 public:
  // The most important first.
  std::vector<RedPointFunctionBranch> Loud;  // what deserves a "!"
  // What waits to be taken: the news, and the features that have their own.
  std::vector<RedPointFunctionBranch> Gifts;
  std::vector<std::string> FeaturesWithGifts;
  FIELDS(Refreshed, Loud, Gifts, FeaturesWithGifts)

  // The name of the button with the "!", or "".
  std::string LoudPlace() const;

  void Refresh() override;
  bool IsTimed() const override { return true; }

 private:
  const NotifWidget* FindGift(const std::vector<NotifWidget*>& marks) const;
};

}  // namespace game
