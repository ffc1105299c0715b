#include "ui/PlayerIconCell.h"

#include "engine/core/Class.h"
#include "engine/scene/Style.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"
#include "features/profile/OtherPlayerInfoDialog.h"
#include "features/profile/PlayerAvatarFrames.h"
#include "features/profile/PlayerIconPrototype.h"
#include "model/FormationData.h"

namespace game {

PlayerIconCell::PlayerIconCell() : Squad(FormationType::ArenaFormation) {}

void PlayerIconCell::SetData(int iconId, int frameId, int64_t uuid) {
  m_PlayerUuid = uuid;
  bool isGameMaster = iconId == -1;
  Icon->SetSpriteName(isGameMaster ? "unit-crier" : PlayerIconDatas[iconId].Icon);
  if (!m_NameColor) m_NameColor = NameLabel->Color();
  NameLabel->SetColor(isGameMaster ? *engine::Style::FindColor("Gold") : *m_NameColor);

  std::vector<std::string> frame = PlayerAvatarFrames::GetAvaterFrameIconName(frameId);
  frame.resize(2);
  AvatarBgIcon->SetSpriteName(frame[0]);
  AvatarFgIcon->SetSpriteName(frame[1]);
}

void PlayerIconCell::SetNameAndLevel(const std::string& playerName, int playerLevel) {
  constexpr int noLevel = 999;
  NameLabel->SetText(playerName);
  PlayerLevel->SetText(std::to_string(playerLevel));
  Shield->SetActive(playerLevel != noLevel);
}

void PlayerIconCell::SetName(const std::string& playerName) {
  NameLabel->SetText(playerName);
  Shield->SetActive(false);
}

void PlayerIconCell::OnClick() {
  constexpr int64_t firstPlayer = 10'000'000'000'000;  // whoever has a smaller number is made of straw
  if (m_PlayerUuid >= firstPlayer) OtherPlayerInfoDialog::Open(m_PlayerUuid, Squad);
}

REGISTER(PlayerIconCell)

}  // namespace game
