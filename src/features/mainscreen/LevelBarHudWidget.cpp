/*
 * Copies the player's name, portrait, frame, level and experience from PlayerData into the widgets
 * on each Refresh. A tap enters the door "PlayerInfo".
 */
#include "features/mainscreen/LevelBarHudWidget.h"

#include "data/GameConfig.h"
#include "engine/core/Class.h"
#include "engine/core/Format.h"
#include "engine/core/Text.h"
#include "engine/ui/Label.h"
#include "engine/ui/ProgressBar.h"
#include "engine/ui/Sprite.h"
#include "features/profile/PlayerAvatarFrames.h"
#include "features/profile/PlayerIconPrototype.h"
#include "model/PlayerData.h"
#include "ui/FeatureDoor.h"

namespace game {

void LevelBarHudWidget::OnClick() {
  FeatureDoor::Enter("PlayerInfo");
}

void LevelBarHudWidget::Refresh() {
  PlayerData& player = PlayerData::Get();
  PlayerName->SetText(
      engine::CutCodePoints(player.Nickname(), GameConfig::Get().PlayerNameLevelBarDisplayLength));
  PlayerIconSprite->SetSpriteName(PlayerIconDatas[player.PlayerIcon].Icon);
  const int frameId = player.Record<PlayerAvatarFrames>().AvatarFrameId;
  // One name fills AvatarBgIcon alone. AvatarFgIcon is then given an empty name, so that the front
  // of an earlier frame doesn't stay. Without a name, both keep what they had.
  if (auto frame = PlayerAvatarFrames::GetAvaterFrameIconName(frameId); !frame.empty()) {
    AvatarBgIcon->SetSpriteName(frame.front());
    AvatarFgIcon->SetSpriteName(frame.size() > 1 ? frame[1] : "");
  }
  // Where no XP is needed, at 0 or less, the text stays empty instead of showing a goal of 0.
  const int needed = PlayerData::GetXPToLevelAt(player.PlayerLevel());
  PlayerLevelLabel->SetText(engine::ToText(player.PlayerLevel()));
  PlayerLevelProgress->SetValue(player.PlayerLevelProgress());
  PlayerExp->SetText(needed > 0 ? engine::Format("{0:n0} / {1:n0}", player.PlayerExp(), needed) : "");
}

REGISTER(LevelBarHudWidget)

}  // namespace game
