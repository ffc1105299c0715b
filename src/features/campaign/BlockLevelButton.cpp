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

bool BlockLevelButton::IsReached() const {
  return Battle().Number() <= PlayerData::Get().PlayerFarestBattleID().Number();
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
  // How many, as after the victory; the goals before a battle tell which.
  std::vector<int> stars = level->Star;
  std::ranges::sort(stars, std::greater());
  ShowStars(*Stars, stars);
}

void BlockLevelButton::UpdatePlayerFigurine() {
  PlayerData& player = PlayerData::Get();
  const bool isHere = Battle() == player.PlayerFarestBattleID();
  const auto others = player.Record<PlayerStoryMap>().GetOhterPlayerInfo(Chapter, Area, Stage);
  const bool isAnybody = isHere || !others.empty();
  if (m_Head) m_Head->SetActive(isAnybody);
  if (!isAnybody) return;
  if (!m_Head) m_Head = engine::Instantiate(HeadTemplate, Host());
  auto* icon = m_Head->GetInTree<MainStagePlayerIcon>(engine::Include::Inactive);
  constexpr float sizeOfOthers = 0.7f, heightWithoutStars = 104;
  const float size = isHere ? 1 : sizeOfOthers;
  m_Head->SetLocalScale({size, size, 1});
  const float height = HeadTemplate->LocalPosition().y;
  m_Head->SetLocalPosition({0, IsReached() ? height : std::min(height, heightWithoutStars), 0});
  isHere ? icon->ShowPlayer() : icon->ShowOthers(others);
}

void BlockLevelButton::ShowStars(const engine::SceneObject& row, const std::vector<int>& stars) {
  for (int i = 0; i < row.ChildCount(); ++i) {
    bool isLit = i < std::ssize(stars) && stars[i] == 1;
    row.Child(i)->Get<engine::ui::Sprite>()->SetSpriteName(isLit ? "star-lit" : "star-unlit");
  }
}

void BlockLevelButton::OnClick() {
  if (!IsReached()) return LoggerHelper::Info("请先通关前置关卡: the stage before it isn't won");
  MainStageManager::OpenBattle(Battle());
}

REGISTER(BlockLevelButton)

}  // namespace game
