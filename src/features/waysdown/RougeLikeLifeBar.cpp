/*
 * Shows the lives of one map as lit and unlit candles, redrawn from RougeLikeDataManager at each
 * Refresh, and opens the dialog for buying more.
 */
#include "features/waysdown/RougeLikeLifeBar.h"

#include "engine/core/Class.h"
#include "engine/ui/Sprite.h"
#include "features/waysdown/RougeLikeBuyLifeDialog.h"
#include "features/waysdown/RougeLikeDataManager.h"
#include "rouge.pb.h"
#include "ui/DialogManager.h"

namespace game {

void RougeLikeLifeBar::OnInitLifeBar(int id) {
  m_Id = id;
  RefreshSoon();
}

void RougeLikeLifeBar::Refresh() {
  if (m_Id == 0) return;
  const ::RougeInfoResponse* ways = RougeLikeDataManager::Of(m_Id).Info();
  // The scene sets the number of candles: of five, hp 3 lights 0 to 2. Without Info all are out.
  for (int i = 0; i < Candles->ChildCount(); ++i)
    Candles->Child(i)->Get<engine::ui::Sprite>()->SetSpriteName(ways && i < ways->hp() ? "candle-lit"
                                                                                       : "candle-out");
}

void RougeLikeLifeBar::OnClick() {
  DialogManager::PopDialog<RougeLikeBuyLifeDialog>()->OnInit(m_Id);
}

REGISTER(RougeLikeLifeBar)

}  // namespace game
