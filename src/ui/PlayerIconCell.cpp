#include "ui/PlayerIconCell.h"

#include "engine/core/Class.h"
#include "engine/scene/Style.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"
#include "features/profile/OtherPlayerInfoDialog.h"
#include "features/profile/PlayerAvatarFrames.h"
#include "features/profile/PlayerIconPrototype.h"
#include "model/FormationData.h"
#include "player.pb.h"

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

void PlayerIconCell::SetAccount(int64_t aid, int serverId) {
  m_Aid = aid;
  m_ServerId = serverId;
}

void PlayerIconCell::OnClick() {
  constexpr int64_t firstPlayer = 10'000'000'000'000;  // smaller numbers are scarecrows
  if (m_PlayerUuid < firstPlayer) return;
  ::PlayerInfoRequest request;
  request.set_uid(m_PlayerUuid);
  request.set_aid(m_Aid);
  request.set_sid(m_ServerId);
  request.set_formationtype(static_cast<::FormationType>(Squad));
  OtherPlayerInfoDialog::Open(request);
}

REGISTER(PlayerIconCell)

}  // namespace game
