#pragma once

#include "battle/sim/BattleId.h"
#include "engine/ui/Widgets.h"
#include "ui/Refreshed.h"

namespace game {

struct MapSave;

// A battle on an old map: locked, to be won, or won with its stars.
class MapBattleButton final : public Refreshed {
 public:
  engine::Ref<engine::SceneObject> Locked, Now, Done;
  engine::Ref<engine::ui::Label> NowNumber, DoneNumber;
  engine::Ref<engine::SceneObject> Stars;
  FIELDS(Refreshed, Locked, Now, Done, NowNumber, DoneNumber, Stars)

  void OnBattleButton();
  METHODS(Refreshed, OnBattleButton)

  void Refresh() override;

 private:
  friend class MapEntryTemplate;
  engine::Routine Unlock();

  BattleId m_Battle;
  bool m_IsUnlocking = false;
};

// An old map on its line, with a button for each battle.
class MapEntryTemplate final : public engine::Component {
 public:
  void Init(MapSave& map);
};

}  // namespace game
