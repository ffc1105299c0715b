/*
 * Shows one chapter's film as a tile, locked or open; SetData decides which, and OnClick relies on
 * what it stored.
 */
#include "features/profile/ChapterVideoItem.h"

#include "engine/core/Class.h"
#include "engine/core/Format.h"
#include "engine/text/Localizer.h"
#include "engine/ui/Sprite.h"
#include "features/campaign/ChapterVideoPrototype.h"
#include "foundation/VideoManager.h"
#include "model/PlayerData.h"
#include "ui/TipDialog.h"

namespace game {

void ChapterVideoItem::SetData(const ChapterVideoPrototype& row) {
  m_Chapter = row.Chapter;
  // Reaching a chapter is enough, it needn't be finished: with the farthest battle in chapter 3,
  // films 1 to 3 are open.
  m_IsUnlocked = PlayerData::Get().PlayerFarestBattleID().ChapterId >= row.Chapter;
  ChapterName->SetParameter("Value", engine::ToText(row.Chapter));
  ChapterName->SetTerm(row.ChapterName);
  ChapterCover->SetSpriteName(row.CoverSprite);
  PlayIcon->SetActive(m_IsUnlocked);
  GreyMask->SetActive(!m_IsUnlocked);
}

void ChapterVideoItem::OnClick() {
  // The tip names the chapter that he has yet to reach.
  if (!m_IsUnlocked)
    return TipDialog::Show("UI/PlayerInfo/UnLockVideoAtChapterX", {{"A1", engine::ToText(m_Chapter)}});
  VideoManager::Instance()->PlayMainStoryMovie(m_Chapter, nullptr);
}

REGISTER(ChapterVideoItem)

}  // namespace game
