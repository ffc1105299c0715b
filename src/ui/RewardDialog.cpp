/*
 * Shows rewards in one of two ways: on a board that the player closes, or in passing, as a few
 * small cells that go by themselves. SetData and ShowInPassing first finish what was shown before,
 * then fill a shelf and set m_Seconds to 0. From there OnUpdate derives sizes, counts and sounds
 * from m_Seconds alone. On closing, the rewards fly to their counters unless it was a preview.
 * m_IsInPassing selects the shelf that Cells reads, so it has to be set before the cells are used.
 */
#include "ui/RewardDialog.h"

#include "battle/modes/AcceptRewardCommand.h"
#include "engine/audio/PlaySound.h"
#include "engine/core/Class.h"
#include "engine/core/Clock.h"
#include "engine/draw/Input.h"
#include "engine/scene/BoxCollider.h"
#include "engine/text/Localizer.h"
#include "engine/tween/Tween.h"
#include "engine/ui/Panel.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Sprite.h"
#include "engine/ui/TouchRouter.h"
#include "features/mainscreen/MainScreenView.h"
#include "model/RewardData.h"
#include "platform/ADBtnItem.h"
#include "platform/AdvertRewards.h"
#include "platform/ThreeTimes.h"
#include "ui/BaseItemCell.h"
#include "ui/DialogManager.h"
#include "ui/InTurn.h"
#include "ui/ResTopItem.h"
#include "ui/RewardShelf.h"
#include "ui/ToolTipHandler.h"
#include "ui/TransitionEffectManager.h"

namespace game {

namespace {

// They come in a window of their own. After a battle the player then goes home.
const AdvertFollowUp threeTimes({ThreeTimesAd}, [](const AdvertReward& reward) {
  if (auto* offer = DialogManager::FindDialog<RewardDialog>()) offer->OnThreeTimesGiven();
  reward.Window.OpenObtainHeroWnd = true;
  if (!dynamic_cast<MainScreenView*>(GameStateManager::GetCurrentView()))
    reward.Window.OnFinish = [] {
      TransitionEffectManager::DrainExtraDialogsAndTransition<MainScreenState>();
    };
});

// The board falls first; then the cells pop up, one after another, and their amounts are counted.
constexpr float FallSeconds = 0.3f, BetweenCells = 0.09f, PopSeconds = 0.2f, CountSeconds = 0.5f;

// Below 0 it gives 0, so something whose turn hasn't come yet simply stays at its start.
float Passed(float seconds, float duration) {
  return std::clamp(seconds / duration, 0.f, 1.f);
}

}  // namespace

void RewardDialog::SetData(std::vector<RewardData> rewards, RewardDisplay display) {
  while (m_IsThree || m_OnFinish) Finish();  // what it showed before
  SetInPassing(false);
  SetPreview(false);
  m_OnFinish = std::move(display.OnFinish);
  m_MayCloseAt = engine::Clock::RealTime() + display.ForceShowTime;
  m_IsThree = display.IsThree;
  Title->SetTerm(display.TitleTips.empty() ? "UI/Common/Congratulations" : display.TitleTips);
  // A single reward tells its amount, several tell how many they are: one of 500 gives 500, three
  // of 500 give 3.
  const int64_t counted = rewards.size() == 1 ? rewards[0].Count : static_cast<int64_t>(rewards.size());
  SpeechText->SetTerm(
      InTurn({"Rewards/Counted", "Rewards/Counted2", "Rewards/Counted3", "Rewards/Counted4"}));
  SpeechText->SetParameter("Value", std::to_string(counted));
  constexpr float between = 226;  // from the middle to each of two buttons
  TakeIt->SetLocalPosition({OfferThreeTimes(*ThreeTimes, m_IsThree) ? between : 0, 0, 0});

  m_Rewards = std::move(rewards);
  BaseItemCell::ShowAll(*Rewards, m_Rewards, "UI/NamedItemCell");
  for (BaseItemCell* cell : Cells()) {
    cell->Glow->SetActive(cell->IsPrecious() && !Rewards->IsOverfull());
    cell->Host()->Find("Name")->Get<engine::Localizer>()->SetTerm(cell->Tip->ToolTipKeyTitle);
  }
  Confetti->SetActive(m_Rewards.size() > 1 || std::ranges::any_of(Cells(), &BaseItemCell::IsPrecious));
  constexpr engine::Vector2 smallest{930, 244}, toSlate{46, 46}, toBoard{166, 226}, names{0, 46};
  // Rewards of 500 by 200 are widened to 930 by 244, and the names make that 930 by 290. The board
  // then becomes 1096 by 516 and the clip region 976 by 336.
  engine::Vector2 size = max(Rewards->Size(), smallest) + names;
  Board->SetSize(size.x + toBoard.x, size.y + toBoard.y);
  View->Panel()->SetClipRegion({0, 0}, size + toSlate);
  // The window may have been scrolled when it was last filled, so offset and position go back to 0
  // even if there is nothing to scroll now.
  View->Panel()->SetClipOffset({0, 0});
  View->Host()->SetLocalPosition({0, 0, 0});
  View->SetEnabled(Rewards->IsOverfull());
  if (Rewards->IsOverfull()) View->ReturnToStart();
  m_Seconds = 0;
  // Brings the cells to size 0 at once. Otherwise they would stand there in full until the first
  // OnUpdate.
  ShowReveal(0);
}

void RewardDialog::Preview(std::vector<RewardData> rewards, const std::string& title) {
  SetData(std::move(rewards), {.TitleTips = title});
  // Has to follow SetData, which switches the preview off and decides on the confetti itself.
  SetPreview(true);
  Confetti->SetActive(false);
}

void RewardDialog::SetPreview(bool isPreview) {
  m_IsPreview = isPreview;
  TakeIt->Find("Text")->Get<engine::Localizer>()->SetTerm(isPreview ? "Sure" : "Rewards/TakeIt");
}

// --- In passing ---

void RewardDialog::ShowInPassing(std::vector<RewardData> rewards, engine::Callback<> onFinish) {
  auto window = DialogManager::GetOrCreateDialog<RewardDialog>();
  // A board that is already open isn't replaced by the small cells; the new rewards take it over,
  // after SetData has finished the old ones.
  if (window->IsShowing() && !window->m_IsInPassing)
    return window->SetData(std::move(rewards), {.OnFinish = std::move(onFinish)});
  // The earlier rewards set off now, while m_Rewards and the cells still belong to them.
  if (window->IsShowing()) window->FlyToCounters();
  while (window->m_OnFinish) window->Finish();
  window->SetInPassing(true);
  window->SetPreview(false);
  window->m_OnFinish = std::move(onFinish);
  window->m_Rewards = std::move(rewards);
  BaseItemCell::ShowAll(*window->Few, window->m_Rewards, "UI/SmallItemCell");
  for (BaseItemCell* cell : window->Cells()) cell->Get<engine::BoxCollider>()->SetEnabled(false);
  window->m_Seconds = 0;
  // Sets the first step, with cells at size 0, before the window is brought up.
  window->Pass();
  DialogManager::PopDialog<RewardDialog>();
  engine::PlaySound("reward.lands");
}

void RewardDialog::SetInPassing(bool isInPassing) {
  const bool wasInPassing = std::exchange(m_IsInPassing, isInPassing);
  Few->Host()->SetActive(isInPassing);
  Board->Host()->SetActive(!isInPassing);
  Curtain->SetActive(!isInPassing);
  if (wasInPassing && !isInPassing) DialogManager::CheckTopHuds();
}

// Unlike on the board, the cells pop up and count together, and after 0.9 seconds the window
// closes itself. If OnCloseDialog refuses because m_MayCloseAt isn't reached, it is asked again in
// the next frame.
void RewardDialog::Pass() {
  constexpr float seconds = 0.9f;
  for (BaseItemCell* cell : Cells()) {
    const float size = Ease(engine::Easing::BackOut, Passed(m_Seconds, PopSeconds));
    cell->Host()->SetLocalScale({size, size, 1});
    cell->ShowPartOfCount(Passed(m_Seconds, CountSeconds));
  }
  if (m_Seconds >= seconds) OnCloseDialog();
  m_Seconds += engine::Clock::RealFrameTime();
}

// --- One after another ---

std::vector<BaseItemCell*> RewardDialog::Cells() const {
  const engine::SceneObject* shelf = m_IsInPassing ? Few->Host() : Rewards->Host();
  std::vector<BaseItemCell*> cells;
  // Inactive children are left out. The order of the others has to match m_Rewards, because
  // FlyToCounters pairs them by index.
  for (engine::SceneObject* child : shelf->Children())
    if (child->IsActiveSelf()) cells.push_back(child->Get<BaseItemCell>());
  return cells;
}

float RewardDialog::AllLandedSeconds() const {
  // With three cells this is 0.3 + 3 * 0.09 = 0.57 seconds, and RevealSeconds is 1.07.
  return FallSeconds + static_cast<float>(Cells().size()) * BetweenCells;
}

float RewardDialog::RevealSeconds() const {
  return AllLandedSeconds() + CountSeconds;
}

void RewardDialog::OnUpdate() {
  if (m_IsInPassing) return Pass();
  if (m_Seconds >= RevealSeconds()) return;
  // Taken before the time moves on and compared afterwards, so several cells that land in one
  // frame, as after a tap, make one sound. isCounting works the same way for the sound of the
  // numbers.
  int landed = CountLanded(m_Seconds);
  const bool isCounting = m_Seconds >= AllLandedSeconds();
  m_Seconds += engine::Clock::RealFrameTime();
  // A tap shows everything at once. While something is still to land, it does nothing else.
  bool isTapped =
      std::ranges::count(engine::Input::Touches(), engine::TouchPhase::Began, &engine::Touch::Phase);
  if (isTapped) {
    m_Seconds = RevealSeconds();
    // Takes the click away from this touch, so that hurrying the cells doesn't also press a
    // button. Once the numbers are counting, the tap goes through.
    if (!isCounting) engine::ui::TouchRouter::Get().Current()->CanClick = false;
  }
  if (CountLanded(m_Seconds) > landed) engine::PlaySound("reward.lands");
  const bool hasNumbers = std::ranges::any_of(m_Rewards, [](const RewardData& r) { return r.Count > 1; });
  if (hasNumbers && !isCounting && m_Seconds >= AllLandedSeconds()) engine::PlaySound("number.counts");
  ShowReveal(m_Seconds);
}

int RewardDialog::CountLanded(float seconds) const {
  // The first cell counts from 0.3 seconds on. At 0.4 it is 1.11 + 1, cut to 2; at 0 it is -2,
  // which the clamp turns into 0.
  int begun = static_cast<int>((seconds - FallSeconds) / BetweenCells + 1);
  return std::clamp(begun, 0, static_cast<int>(Cells().size()));
}

void RewardDialog::ShowReveal(float seconds) {
  float since = seconds - FallSeconds;
  for (BaseItemCell* cell : Cells()) {
    float size = Rewards->CellScale() * Ease(engine::Easing::BackOut, Passed(since, PopSeconds));
    cell->Host()->SetLocalScale({size, size, 1});
    cell->ShowPartOfCount(Passed(since, CountSeconds));
    // Each cell runs one beat behind the one before. After the loop the time is a further beat
    // behind, so the speech pops up once the last cell has had its turn.
    since -= BetweenCells;
  }
  float size = Ease(engine::Easing::BackOut, Passed(since, PopSeconds));
  Speech->SetLocalScale({size, size, 1});
}

void RewardDialog::OnThreeTimesGiven() {
  // Cleared before closing, so that a later Finish doesn't send AcceptRewardCommand for the plain
  // reward as well.
  m_IsThree = false;
  DestroyDialog();
}

// --- Closing ---

void RewardDialog::OnCloseDialog() {
  // A call that comes too early is dropped, not remembered.
  if (engine::Clock::RealTime() < m_MayCloseAt) return;
  // Before DestroyDialog, because the pictures are made from the icons of the cells.
  if (!m_IsPreview) FlyToCounters();
  DestroyDialog();
}

void RewardDialog::FlyToCounters() const {
  const std::vector<BaseItemCell*> cells = Cells();
  for (size_t i = 0; i < m_Rewards.size(); ++i)
    ResTopItem::FlyToCounters(m_Rewards[i], cells[i]->Icon->Host());
}

void RewardDialog::Finish() {
  if (std::exchange(m_IsThree, false)) AcceptRewardCommand.Send();
  // Taken out before it is called, so it runs once, and a callback that fills this window again
  // can leave a new one behind. That is why the callers repeat Finish in a loop.
  if (auto finished = std::exchange(m_OnFinish, nullptr)) finished();
}

REGISTER(RewardDialog)

}  // namespace game
