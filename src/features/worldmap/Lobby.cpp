#include "features/worldmap/Lobby.h"

#include "battle/modes/BattleMode.h"
#include "features/mainscreen/MainScreenView.h"
#include "features/worldmap/BigMapView.h"
#include "model/PlayerData.h"
#include "ui/TransitionEffectManager.h"

namespace game {

namespace {

struct LastLobby {
  bool IsMap = false;
};

}  // namespace

void Lobby::Arrive(bool isMap) {
  PlayerData& player = PlayerData::Get();
  player.Record<LastLobby>().IsMap = isMap;
  const BattleId last = std::exchange(player.CurBattleId, {});
  if (auto way = BattleMode::Of(last.Type).Return) way(last);
}

void Lobby::Return(engine::Callback<> then) {
  if (IsMap())
    TransitionEffectManager::DrainExtraDialogsAndTransition<BigMapState>(nullptr, std::move(then));
  else
    TransitionEffectManager::DrainExtraDialogsAndTransition<MainScreenState>(nullptr, std::move(then));
}

bool Lobby::IsMap() {
  return PlayerData::Get().Record<LastLobby>().IsMap;
}

}  // namespace game
