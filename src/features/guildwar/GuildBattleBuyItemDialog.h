/*
 * Declares the dialog in which a number of one war item is picked, priced and bought.
 */
#pragma once

#include "engine/ui/Widgets.h"
#include "features/guild/GuildWindow.h"

namespace game {

class CountPicker;
struct GuildBattlePvPItemPrototype;

// How many of a thing the guild takes.
class GuildBattleBuyItemDialog final : public GuildWindow {
 public:
  void OnInit(const GuildBattlePvPItemPrototype& item);

  engine::Ref<engine::ui::Sprite> Icon;
  engine::Ref<engine::ui::Label> Price;
  engine::Ref<CountPicker> Count;
  int MaxCount = 10;
  FIELDS(GuildWindow, Icon, Price, Count, MaxCount)

  void OnCount(int count);
  void OnSure();
  METHODS(GuildWindow, OnCount, OnSure)

 private:
  // Not owned: the row must outlive the dialog. It is null until OnInit.
  const GuildBattlePvPItemPrototype* m_Item = nullptr;
};

}  // namespace game
