#pragma once

#include "engine/text/Localizer.h"
#include "engine/ui/Widgets.h"
#include "features/guild/GuildWindow.h"

namespace game {

class Countdown;
class UILoopTitleGrid;

// A city of the war: what it brings, and who defends it. There the player's squads move in, or attack.
class GvGCityDialog final : public GuildWindow {
 public:
  void SetData(int cityId);
  // Of the list, in which it is in sight.
  void Choose(int cityId);
  int City() const { return m_City; }
  int ChosenPlace() const { return m_Place; }

  engine::Ref<UILoopTitleGrid> Cities, Squads;
  engine::Ref<engine::ui::Sprite> Picture, State;
  engine::Ref<engine::Localizer> Title, Reward, SquadsTitle;
  engine::Ref<engine::ui::Label> Rewards;  // with their drawings
  engine::Ref<Countdown> StateTime;
  engine::Ref<engine::ui::Grid> DefendersBuffs, AttackersBuffs;  // each beside whom it helps
  engine::Ref<engine::SceneObject> BuffTemplate, NoBuffs;
  engine::Ref<engine::ui::ProgressBar> Stationed, Fighting;
  engine::Ref<engine::ui::Label> StationedCount, FightingCount;
  engine::Ref<engine::SceneObject> OutOfReach;    // nobody knows who is there
  engine::Ref<engine::ui::Button> DefenceButton;  // what can be done with the chosen place
  FIELDS(GuildWindow, Cities, Squads, Picture, State, Title, Reward, SquadsTitle, Rewards, StateTime,
         DefendersBuffs, AttackersBuffs, BuffTemplate, NoBuffs, Stationed, Fighting, StationedCount,
         FightingCount, OutOfReach, DefenceButton)

  void OnPlace(int placeId);
  void OnDefenceButton();
  void OnItems();
  METHODS(GuildWindow, OnDefenceButton, OnItems)

  void ShowGuild(const ::GuildHallInfo&) override;
  bool IsTimed() const override { return true; }

 private:
  void Ask();
  void ShowCity();
  void ShowBuffs();
  void ShowSquads();
  void CallBack();

  int m_City = 0;
  int m_Place = 0;
  bool m_HasChosen = false;  // the player himself; until then he is offered a place
  bool m_IsToFind = false;   // in the list
  bool m_HasAsked = false;   // who defends it; only of cities in reach the server tells that
};

}  // namespace game
