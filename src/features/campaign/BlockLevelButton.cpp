#include "features/campaign/BlockLevelButton.h"

#include "engine/core/Class.h"
#include "engine/core/Format.h"
#include "engine/scene/Template.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"
#include "features/campaign/MainStageManager.h"
#include "features/campaign/MainStagePlayerIcon.h"
#include "features/campaign/PlayerStoryMap.h"
#include "foundation/LoggerHelper.h"
#include "model/ChapterData.h"
#include "model/PlayerData.h"

namespace game {

void BlockLevelButton::OnStart() {
  PlayerData::Get().OnPlayerDataChanged(PlayerDataKey::AvatarIcon) +=
      {this, [this](PlayerDataKey) { UpdatePlayerFigurine(); }};
  // A victory may be answered after the player has come back, and while he looks at another chapter.
  PlayerData::Get().OnPlayerDataChanged(PlayerDataKey::Level) += {this, [this](PlayerDataKey) { Refresh(); }};
}

bool BlockLevelButton::IsReached() const {
  return Battle().Number() <= PlayerData::Get().PlayerFarestBattleID().Number();
}

void BlockLevelButton::OnEnable() {
  Refresh();
}

void BlockLevelButton::Refresh() {
  UpdatePlayerFigurine();
  auto level = PlayerData::Get().GetLevelById(Chapter, Area, Stage);
  Locked->SetActive(!level);
  Now->SetActive(level && !level->IsWin);
  Done->SetActive(level && level->IsWin);
  if (!level) return;
  for (const auto& label : {NowNumber, DoneNumber})
    label->SetText(engine::ToText(MainStageManager::StageNumber(Battle())));
  ShowStars(*Stars, level.get());
}

void BlockLevelButton::UpdatePlayerFigurine() {
  PlayerData& player = PlayerData::Get();
  if (m_Head) Destroy(m_Head);
  const bool isHere = Battle() == player.PlayerFarestBattleID();
  const auto others = player.Record<PlayerStoryMap>().GetOhterPlayerInfo(Chapter, Area, Stage);
  if (!isHere && others.empty()) return;
  m_Head = engine::Instantiate(HeadTemplate, Host());
  auto* icon = m_Head->GetInTree<MainStagePlayerIcon>(engine::Include::Inactive);
  if (isHere) return icon->ShowPlayer();
  constexpr float sizeOfOthers = 0.7f, heightWithoutStars = 104;
  m_Head->SetLocalScale({sizeOfOthers, sizeOfOthers, 1});
  if (!IsReached()) m_Head->SetLocalPosition({0, heightWithoutStars, 0});
  icon->ShowOthers(others);
}

void BlockLevelButton::ShowStars(const engine::SceneObject& row, const LevelData* stage) {
  for (int i = 0; i < row.ChildCount(); ++i) {
    bool isLit = stage && i < std::ssize(stage->Star) && stage->Star[i] == 1;
    row.Child(i)->Get<engine::ui::Sprite>()->SetSpriteName(isLit ? "star-lit" : "star-unlit");
  }
}

void BlockLevelButton::OnClick() {
  if (!IsReached()) return LoggerHelper::Info("请先通关前置关卡");
  MainStageManager::OpenBattle(Battle());
}

REGISTER(BlockLevelButton)

}  // namespace game
