/*
 * Shows rewards as cards that pop up one after another and are taken by a click or by dragging
 * over them. SetRewards starts a routine that works in batches: it pops a batch, waits until the
 * cards are gone or may be collected, and goes on. m_Left holds the cards not yet taken, and
 * m_IsInAHurry cuts the waiting short; the routine reads both, and the input handlers change them
 * in between. After the last batch the dialog closes.
 */
#include "features/older/chests/RewardRevealDialog.h"

#include "data/GameConfig.h"
#include "engine/audio/PlaySound.h"
#include "engine/core/Class.h"
#include "engine/core/Clock.h"
#include "engine/scene/Template.h"
#include "engine/tween/TweenPlacement.h"
#include "engine/ui/Listener.h"
#include "engine/ui/Sprite.h"
#include "features/album/UnitCards.h"
#include "foundation/RandomUtil.h"
#include "ui/BaseItemCell.h"

namespace game {

void RewardRevealDialog::SetRewards(const std::vector<RewardUnitStackInfo>& cards,
                                    const std::vector<RewardData>& goods, const std::string& chest) {
  Chest->SetSpriteName(chest);
  // The old routine must end before its cards are destroyed, or it would go on working with them.
  StopAllRoutines();
  for (engine::SceneObject* card : RewardParent->Children()) Destroy(card);
  std::vector<Reward> rewards(cards.begin(), cards.end());
  for (const RewardData& reward : goods) rewards.emplace_back(reward);
  StartRoutine(Reveal(std::move(rewards)));
}

// As many at a time as there are places.
engine::Routine RewardRevealDialog::Reveal(std::vector<Reward> rewards) {
  // Takes the list by value, because the routine lives on after SetRewards has returned.
  const bool takesThemselves = GameConfig::Get().AutoCollectChestRewards;
  const auto most = static_cast<size_t>(PlacementsRoot->ChildCount());
  for (size_t shown = 0; shown < rewards.size();) {
    m_Left.clear();
    // Reset for each batch, so one tap hurries only the cards of its own batch.
    m_IsInAHurry = false;
    const size_t count = std::min(rewards.size() - shown, most);
    // Child n - 1 must hold exactly n places, since the loop below takes one reward for each
    // place. With five such children, 12 rewards come as 5, 5 and 2.
    std::vector<engine::SceneObject*> places = PlacementsRoot->Child(static_cast<int>(count) - 1)->Children();
    while (!places.empty()) {
      // The rewards keep their order; only the place is random.
      const auto place = places.begin() + RandomUtil::Next(static_cast<int>(places.size()));
      Pop(rewards[shown++], **place);
      places.erase(place);
      if (!m_IsInAHurry)
        co_await engine::RealSeconds(RandomUtil::Range(MinTimeBetweenPops, MaxTimeBetweenPops));
    }
    const double end = engine::Clock::GameTime() + WaitBeforeAutocollect;
    // Ends when all cards are taken, on a tap in a hurry, or, if the config collects by itself,
    // once the time is over. Without that setting it waits for the player.
    while (!m_Left.empty() && !m_IsInAHurry && !(takesThemselves && engine::Clock::GameTime() > end))
      co_await engine::NextFrame();
    // Goes through a copy, because Take erases from m_Left.
    for (const auto& card : std::vector(m_Left)) Take(card);
    constexpr float lastOneLeaves = 0.5f;
    // Longer than the 0.2 seconds in which a taken card shrinks, so the last one is gone before
    // the next batch or the closing.
    co_await engine::Seconds(lastOneLeaves);
  }
  CloseDialog();
}

void RewardRevealDialog::Pop(const Reward& reward, const engine::SceneObject& place) {
  engine::SceneObject* card = engine::Instantiate(CardTemplate, RewardParent);
  card->SetLocalPosition(place.LocalPosition());
  auto* cell = card->Get<BaseItemCell>();
  if (const auto* goods = std::get_if<RewardData>(&reward)) cell->SetData(*goods);
  if (const auto* cards = std::get_if<RewardUnitStackInfo>(&reward))
    ShowUnitCards(*cell, *cards->Unit, cards->Amount);
  cell->SetClickCB({this, [this](BaseItemCell* clicked) { Take(clicked->Host()); }});
  // A card can be dragged over and clicked as well; Take sorts out the second call.
  engine::ui::Listener::Of(card)->OnDragOver += engine::Bind<&RewardRevealDialog::Take>(this);
  m_Left.emplace_back(card);
  engine::PlaySound("reward.lands");
  auto* pop = engine::TweenScale::Begin(card, 0.3f, engine::Vector3(1.4f));
  pop->From = engine::Vector3(0.1f);
  pop->Easing = engine::Easing::BackOut;
}

void RewardRevealDialog::Take(engine::SceneObject* card) {
  // A card that is no longer in m_Left was taken already, so it neither sounds nor shrinks twice.
  // It is only shrunk to nothing here; the next SetRewards destroys it.
  if (std::erase(m_Left, card) == 0) return;
  engine::PlaySound("button.click");
  engine::TweenScale::Begin(card, 0.2f, engine::Vector3(0));
}

void RewardRevealDialog::DoSingleTapCollect() {
  // Only ever sets the flag, and only if the config allows it. During the popping, the rest of the
  // batch then comes without pauses and is collected at once.
  m_IsInAHurry |= GameConfig::Get().SingleTapRewardCollection;
}

REGISTER(RewardRevealDialog)

}  // namespace game
