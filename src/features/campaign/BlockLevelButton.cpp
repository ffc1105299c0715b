#include "features/campaign/BlockLevelButton.h"

#include "engine/core/Class.h"
#include "engine/core/Format.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"
#include "features/campaign/MainStageManager.h"
#include "foundation/LoggerHelper.h"
#include "model/ChapterData.h"
#include "model/PlayerData.h"

namespace game {

void BlockLevelButton::OnEnable() {
  auto level = PlayerData::Get().GetLevelById(Chapter, Area, Stage);
  Locked->SetActive(!level);
  Now->SetActive(level && !level->IsWin);
  Done->SetActive(level && level->IsWin);
  if (!level) return;
  for (const auto& label : {NowNumber, DoneNumber})
    label->SetText(engine::ToText(MainStageManager::StageNumber(Battle())));
  ShowStars(*Stars, level.get());
}

void BlockLevelButton::ShowStars(const engine::SceneObject& row, const LevelData* stage) {
  for (int i = 0; i < row.ChildCount(); ++i) {
    bool isLit = stage && i < std::ssize(stage->Star) && stage->Star[i] == 1;
    row.Child(i)->Get<engine::ui::Sprite>()->SetSpriteName(isLit ? "star-lit" : "star-unlit");
  }
}

void BlockLevelButton::OnClick() {
  if (Battle().Number() > PlayerData::Get().PlayerFarestBattleID().Number())
    return LoggerHelper::Info("请先通关前置关卡");
  MainStageManager::OpenBattle(Battle());
}

REGISTER(BlockLevelButton)

}  // namespace game
