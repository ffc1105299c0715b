#pragma once

#include "engine/text/Localizer.h"
#include "features/guild/GuildWindow.h"

namespace game {

class CountPicker;

// More points for a squad that is out of breath.
class GuildBattleBuyFormationPointDialog final : public GuildWindow {
 public:
  // Up to so many packs; each costs more than the last.
  void OnInit(int teamId, int packsBought, int mostPacks);

  engine::Ref<engine::Localizer> Question;
  engine::Ref<CountPicker> Count;
  FIELDS(GuildWindow, Question, Count)

  void OnCount(int points);
  void OnSure();
  METHODS(GuildWindow, OnCount, OnSure)

 private:
  int Packs() const;

  int m_Team = 0, m_PacksBought = 0;
};

}  // namespace game
