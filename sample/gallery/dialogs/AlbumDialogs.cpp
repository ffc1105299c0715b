#include "battle/sim/UnitPrototype.h"
#include "features/album/UnitDetailsDialog.h"
#include "gallery/DialogSample.h"
#include "model/PlayerData.h"
#include "model/UnitInventory.h"

namespace gallery {

const DialogSample<game::UnitDetailsDialog> details([](game::UnitDetailsDialog& dialog) {
  auto& cards = game::PlayerData::Get().Record<game::UnitInventory>();
  const auto oda = cards.AddCards(&game::Units["oda_01"], 44);
  cards.Raise(oda);
  dialog.Init(oda, {oda, cards.AddCards(&game::Units["slinger_01"], 7)});
});

}  // namespace gallery
