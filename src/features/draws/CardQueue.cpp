/*
 * Brings several new cards through one dialog in turn. SetData hooks the queue into the dialog and
 * shows the first card; OnEntered counts it as in and sets when a soldier passes on; CallNext,
 * from the dialog or from OnUpdate, brings the next.
 */
#include "features/draws/CardQueue.h"

#include "battle/sim/UnitPrototype.h"
#include "engine/core/Class.h"
#include "engine/core/Clock.h"
#include "engine/ui/Layout.h"
#include "engine/ui/Sprite.h"
#include "features/draws/NewHeroGetDialog.h"
#include "model/HeroData.h"
#include "model/PlayerData.h"
#include "ui/BaseItemCell.h"

namespace game {

NewHeroGetDialog* CardQueue::Dialog() const {
  return Host()->FindInParents<NewHeroGetDialog>();
}

void CardQueue::SetData(const std::vector<int64_t>& heroUUIDs) {
  for (int64_t uuid : heroUUIDs) m_Cards.push_back(PlayerData::Get().GetPlayerHero(uuid));
  Host()->SetActive(m_Cards.size() > 1);
  Dialog()->CallNext = engine::Bind<&CardQueue::CallNext>(this);
  Dialog()->OnEntered += engine::Bind<&CardQueue::OnEntered>(this);
  // An empty list throws here.
  Dialog()->SetDataByUUID(heroUUIDs.at(0));
  Show();
}

bool CardQueue::CallNext() {
  // Cleared first, or OnUpdate would call again in each frame.
  m_PassesAt = Never;
  if (m_Next >= m_Cards.size()) return false;
  const HeroData& card = *m_Cards[m_Next];
  Dialog()->SetDataByUUID(card.Uuid);
  if (!card.IsHero()) Dialog()->OpenDoor();
  return true;
}

void CardQueue::OnEntered() {
  constexpr double staysFor = 1.1;
  // m_Next still means the card that just entered, so it is raised only afterwards. Of three
  // soldiers, the third stays, as 2 + 1 == 3.
  const bool isGreeted = m_Cards[m_Next]->IsHero() || m_Next + 1 == m_Cards.size();
  m_PassesAt = isGreeted ? Never : engine::Clock::RealTime() + staysFor;
  ++m_Next;
  Show();
}

void CardQueue::OnAllAtOnce() {
  Dialog()->DestroyDialog();
}

void CardQueue::OnUpdate() {
  if (engine::Clock::RealTime() >= m_PassesAt) CallNext();
}

void CardQueue::Show() {
  size_t place = 0;
  Cards->Show(m_Cards, CardTemplate, [&](engine::SceneObject& cell, const auto& card) {
    const bool isIn = place < m_Next;
    const UnitPrototype& unit = *card->UnitProto;
    cell.Get<engine::ui::Sprite>()->SetSpriteName(BaseItemCell::FrameOf(isIn ? unit.Quality : 1));
    cell.Find("Portrait")->Get<engine::ui::Sprite>()->SetSpriteName(isIn ? unit.HeadIcon : "hero-unknown");
    // With m_Next at 2, the first two cells are revealed and the second is marked.
    cell.Find("Chosen")->SetActive(++place == m_Next);
  });
}

REGISTER(CardQueue)

}  // namespace game
