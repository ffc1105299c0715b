#pragma once

#include "engine/core/EnumTable.h"
#include "engine/ui/Widgets.h"
#include "features/guild/GuildWindow.h"

namespace game {

ENUM(GuildBattleFormationType, None, ChangeFormation, DefFormation, Battle);

// The player's squads in the war: to put them together, or to send one of them to a place in a city.
class GuildBattleSeleteFormationDialog final : public GuildWindow {
 public:
  void ShowForChange() { Show(GuildBattleFormationType::ChangeFormation, 0, 0); }
  void ShowForDefence(int cityId, int placeId) {
    Show(GuildBattleFormationType::DefFormation, cityId, placeId);
  }
  void ShowForBattle(int cityId, int placeId) { Show(GuildBattleFormationType::Battle, cityId, placeId); }

  engine::Ref<engine::ui::Grid> Squads;
  engine::Ref<engine::SceneObject> SquadTemplate;
  FIELDS(GuildWindow, Squads, SquadTemplate)

  GuildBattleFormationType Type() const { return m_Type; }
  void OnSquad(int teamId);

  void ShowGuild(const ::GuildHallInfo&) override;

 private:
  void Show(GuildBattleFormationType type, int cityId, int placeId);
  void Defend(int teamId);

  GuildBattleFormationType m_Type{};
  int m_City = 0, m_Place = 0;
};

}  // namespace game
