#pragma once

#include "engine/text/Localizer.h"
#include "engine/ui/Widgets.h"
#include "features/guild/GuildWindow.h"

namespace game {

class Countdown;
struct GuildBattlePvPItemPrototype;
struct GuildCityData;

// The map of the war: who holds which city, and how long it goes on.
class GvGMainDialog final : public GuildWindow {
 public:
  // While the guild rests, the schedule comes in its place, and nothing is called.
  static void Enter(engine::Callback<> onMap = {});

  // For a thing that works in one city: the player taps it.
  void ChooseCityFor(const GuildBattlePvPItemPrototype& item);
  bool IsChoosing() const { return m_Item != nullptr; }
  bool CanUseIn(const GuildCityData& city) const;

  engine::Ref<engine::Localizer> Stage;
  engine::Ref<Countdown> TimeLeft, NextPoints;
  engine::Ref<engine::SceneObject> Points;   // until the cities pay again
  engine::Ref<engine::SceneObject> Buttons;  // away while he chooses a city
  engine::Ref<engine::SceneObject> Choosing;
  engine::Ref<engine::SceneObject> Alarm;  // smoke drifts over the map while somebody strikes back
  FIELDS(GuildWindow, Stage, TimeLeft, NextPoints, Points, Buttons, Choosing, Alarm)

  void OnCity(int cityId);
  void OnSquads();
  void OnCities();
  void OnStore();
  void OnRanks();
  void OnRules();
  void OnChat();
  void OnBackground();
  METHODS(GuildWindow, OnSquads, OnCities, OnStore, OnRanks, OnRules, OnChat, OnBackground)

  void ShowGuild(const ::GuildHallInfo&) override;
  void OnBackPressed() override;

 private:
  void ShowTime();
  void UseIn(int cityId);

  const GuildBattlePvPItemPrototype* m_Item = nullptr;
};

}  // namespace game
