#pragma once

#include "model/BaseData.h"

class ChooseBox;

namespace game {

struct UnitCardPrototype;

// A stack of boxes that hold a hero card each. The player has one stack of each kind.
struct ChooseBoxData : UniqueData {
  // None, with an error in the log, when the message holds no box.
  static std::shared_ptr<ChooseBoxData> BuildAChooseBoxData(const ::ChooseBox& box);
  explicit ChooseBoxData(const ::ChooseBox& box);

  void UpdateData(const ::ChooseBox& box);

  int64_t Count = 0;
  const UnitCardPrototype* const Proto;  // never none
};

}  // namespace game
