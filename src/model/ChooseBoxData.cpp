/*
 * Turns the server's messages about hero boxes into records, and refuses those without a positive
 * row number.
 */
#include "model/ChooseBoxData.h"

#include "foundation/LoggerHelper.h"
#include "model.pb.h"
#include "model/UnitCardPrototype.h"

namespace game {

std::shared_ptr<ChooseBoxData> ChooseBoxData::BuildAChooseBoxData(const ::ChooseBox& box) {
  if (box.configid() > 0) return std::make_shared<ChooseBoxData>(box);
  LoggerHelper::Error("Try Build ChooseBoxData but Proto Data Invalid. configId <= 0");
  return nullptr;
}

ChooseBoxData::ChooseBoxData(const ::ChooseBox& box)
    : UniqueData(BaseType::ChooseBoxData, box.configid(), box.uuid()),
      Count(box.count()),
      Proto(&UnitCardDatas[box.configid()]) {}

// The row and Proto are const and stay as they were, so the message has to be about the same kind
// of box.
void ChooseBoxData::UpdateData(const ::ChooseBox& box) {
  Uuid = box.uuid();
  Count = box.count();
}

}  // namespace game
