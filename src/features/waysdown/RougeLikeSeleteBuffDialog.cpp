/*
 * Deals out the offered blessings as cards, lets the player change his mind among them and passes
 * on his choice. OnInit shows a card for each id as far as there are children in Cards, Choose
 * marks one and brings up the Take button, and OnTake hands GoOn over as the step that follows the
 * selection.
 */
#include "features/waysdown/RougeLikeSeleteBuffDialog.h"

#include "engine/core/Class.h"
#include "engine/tween/TweenPlacement.h"
#include "engine/ui/Button.h"
#include "engine/ui/Listener.h"
#include "features/waysdown/RougeLikeBuffCell.h"
#include "features/waysdown/RougeLikeDataManager.h"
#include "features/waysdown/RougeLikeEvents.h"
#include "settings/SettingUtil.h"

namespace game {

static constexpr float Turning = 0.3f, InTurn = 0.12f;

void RougeLikeSeleteBuffDialog::OnInit(int id, std::vector<int> buffIds, int npcId) {
  m_Id = id;
  m_NpcId = npcId;
  m_BuffIds = std::move(buffIds);
  m_Chosen = -1;
  Take->Host()->SetActive(false);
  for (int i = 0; i < Cards->ChildCount(); ++i) {
    engine::SceneObject* card = Cards->Child(i);
    const bool isOffered = i < std::ssize(m_BuffIds);
    card->SetActive(isOffered);
    if (!isOffered) continue;
    card->Get<RougeLikeBuffCell>()->OnInit(m_BuffIds[i]);
    engine::ui::Listener::Of(card)->OnClick.Set({this, [this, i](auto*) { Choose(i); }});
    // They turn over, one after the other.
    auto* turn = engine::TweenScale::Begin(card, Turning, engine::Vector3(1));
    turn->From = {0, 1, 1};
    // The third card starts after 2 * 0.12 = 0.24 seconds and is open at 0.54.
    turn->Delay = InTurn * static_cast<float>(i);
    turn->ResetToStart();
  }
}

void RougeLikeSeleteBuffDialog::Choose(int index) {
  if (index == m_Chosen) return;
  auto grow = [this](int card, float size) {
    // Before the first choice m_Chosen is -1, and there is no card to shrink.
    if (card >= 0) engine::TweenScale::Begin(Cards->Child(card), Turning, {size, size, 1})->Delay = 0;
  };
  constexpr float chosen = 1.1f;
  grow(m_Chosen, 1);
  grow(index, chosen);
  m_Chosen = index;
  Take->Host()->SetActive(true);
}

void RougeLikeSeleteBuffDialog::OnTake() {
  if (m_Chosen < 0) return;
  // The diary looks the blessing up by its id, while OnSelectBuff gets the index within the offer.
  if (m_NpcId != 0) SettingUtil::SetRougeLikeSetBuffIdByNpcId(m_NpcId, m_BuffIds[m_Chosen]);
  RougeLikeDataManager::Of(m_Id).OnSelectBuff(m_NpcId, m_Chosen,
                                              engine::Bind<&RougeLikeSeleteBuffDialog::GoOn>(this));
}

// There may be more, as each defeat has brought one.
void RougeLikeSeleteBuffDialog::GoOn() {
  CloseDialog();
  OfferPendingBuffs(m_Id);
}

REGISTER(RougeLikeSeleteBuffDialog)

}  // namespace game
