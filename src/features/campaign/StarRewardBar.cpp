/*
 * Shows the stars of the chapter on show with its boxes, the next box to get and a progress bar,
 * and lets newly won stars fly to the counter. OnEnable puts their number into m_InFlight, and
 * Refresh holds them back from the count until FlyNewStars has brought them in and refreshes
 * again. ShowStars only sets the target m_Value; OnUpdate moves the bar there step by step. Taps
 * on a box end in OpenOrLook.
 */
#include "features/campaign/StarRewardBar.h"

#include "engine/audio/PlaySound.h"
#include "engine/core/Class.h"
#include "engine/core/Format.h"
#include "engine/scene/World.h"
#include "engine/tween/TweenPlacement.h"
#include "engine/ui/Afterimage.h"
#include "engine/ui/Label.h"
#include "engine/ui/Layout.h"
#include "engine/ui/ProgressBar.h"
#include "engine/ui/Sprite.h"
#include "features/campaign/BlockLevelButton.h"
#include "features/campaign/StarRewardNewDialog.h"
#include "model/ChapterData.h"
#include "model/PlayerData.h"
#include "model/RewardData.h"
#include "model/RewardManager.h"
#include "story.pb.h"
#include "ui/BaseItemCell.h"
#include "ui/DialogManager.h"

namespace game {

namespace {

// In the first two chapters a tap opens the box; later it opens the window with all boxes.
void OpenOrLook(const StarBox& box) {
  constexpr int lastOfTheFirst = 2;
  if (box.State() == StarBoxState::UnLock && box.Chapter <= lastOfTheFirst)
    box.Open();
  else
    DialogManager::PopDialog<StarRewardNewDialog>()->SetData();
}

class StarRewardItem final : public engine::Component {
 public:
  engine::Ref<engine::ui::Label> Needed;
  engine::Ref<engine::SceneObject> CanReceiveEffect;
  FIELDS(Component, Needed, CanReceiveEffect)

  void OnClick() { OpenOrLook(m_Box); }
  METHODS(Component, OnClick)

  void InitData(const StarBox& box);

 private:
  StarBox m_Box;
};

void StarRewardItem::InitData(const StarBox& box) {
  // The state is the index, so the order must match that of StarBoxState: Lock, UnLock, Received.
  constexpr const char* pictures[] = {"star-box-wait", "star-box-ready", "star-box-empty"};
  m_Box = box;
  Get<engine::ui::Sprite>()->SetSpriteName(pictures[static_cast<int>(box.State())]);
  Needed->SetText(engine::ToText(box.NeededStars()));
  CanReceiveEffect->SetActive(box.State() == StarBoxState::UnLock);
}

REGISTER(StarRewardItem)

}  // namespace

// The stage whose stars have yet to come here.
static std::shared_ptr<LevelData> StageJustWon() {
  const PlayerData& player = PlayerData::Get();
  auto won = player.WinStoryInfo;
  // Stars won in another chapter must not fly to the counter of this one.
  if (!won || won->chapterid() != player.CurChapterID) return nullptr;
  return player.GetLevelById(won->chapterid(), won->areaindex(), won->stageindex());
}

// A window over the main screen may have come in between.
void StarRewardBar::OnEnable() {
  auto stage = StageJustWon();
  // Set before Refresh, which subtracts it: with 12 stars, 2 of them new, the counter begins at
  // 10.
  m_InFlight = stage ? static_cast<int>(stage->NewStars.size()) : 0;
  Refresh();
  // On opening, the bar stands at its value at once; only later changes are animated.
  Bar->SetValue(m_Value);
  if (m_InFlight > 0) StartRoutine(FlyNewStars());
}

void StarRewardBar::Refresh() {
  const PlayerData& player = PlayerData::Get();
  Boxes->Show(StarBox::Of(player.CurChapterID), BoxTemplate,
              [](StarRewardItem& item, const StarBox& box) { item.InitData(box); });
  ShowStars(player.GetTarChapterStar(player.CurChapterID) - m_InFlight);
  ShowNext();
}

void StarRewardBar::ShowNext() {
  const PlayerData& player = PlayerData::Get();
  const std::vector<StarBox> boxes = StarBox::Of(player.CurChapterID);
  // The first box not yet received, whether it is ready or still locked. When all are received,
  // the whole display is hidden.
  auto next =
      std::ranges::find_if(boxes, [](const StarBox& b) { return b.State() != StarBoxState::Received; });
  Next->SetActive(next != boxes.end());
  if (next == boxes.end()) return;
  m_Next = *next;
  const auto rewards = RewardManager::GetRewardDatas({m_Next.RewardId()});
  // The last reward stands for the whole box. Without rewards, the cell keeps what it showed
  // before.
  if (!rewards.empty()) NextReward->SetData(rewards.back());
  NextReward->SetClickCB({this, [this](BaseItemCell*) { OnNext(); }});
  const bool isReady = m_Next.State() == StarBoxState::UnLock;
  NextClaim->SetActive(isReady);
  NextNeeded->Host()->SetActive(!isReady);
  // Counts the stars in flight too, as State does, so it may be ahead of the counter for a moment.
  NextNeeded->SetText(
      engine::Format("{0} / {1}", player.GetTarChapterStar(player.CurChapterID), m_Next.NeededStars()));
}

void StarRewardBar::OnNext() {
  OpenOrLook(m_Next);
}

void StarRewardBar::ShowStars(int stars) {
  Count->SetText(engine::ToText(stars));
  const int chapter = PlayerData::Get().CurChapterID;
  const auto boxes = static_cast<float>(StarBox::Of(chapter).size());
  // With three boxes, 1.5 of them reached fill half the bar. The upper limit matters when StarsNum
  // is longer than the list of boxes; without boxes, the bar stays empty and nothing is divided by
  // zero.
  m_Value = boxes > 0 ? std::min(StarBox::Reached(chapter, stars) / boxes, 1.f) : 0;
}

void StarRewardBar::OnUpdate() {
  constexpr float step = 0.002f;
  // A full bar takes 500 updates of 0.002, while a lower target is taken at once. std::min makes
  // the bar end exactly on the target, so that the comparison above comes to rest.
  if (Bar->Value() != m_Value)
    Bar->SetValue(Bar->Value() < m_Value ? std::min(Bar->Value() + step, m_Value) : m_Value);
}

engine::Routine StarRewardBar::FlyNewStars() {
  constexpr float flight = 1.5f, between = 0.3f;
  co_await engine::Seconds(1);
  // Asked again after the pause, since the chapter on show may have changed. In that case NewStars
  // is left untouched, and the flight can start at a later OnEnable.
  const auto stage = StageJustWon();
  if (!stage) {  // the player looks at another chapter by now
    m_InFlight = 0;
    Refresh();
    co_return;
  }
  const auto won = PlayerData::Get().WinStoryInfo;
  const BattleId id{BattleType::Story, won->chapterid(), won->areaindex(), won->stageindex()};
  // Takes the stars out of the stage, so that they fly only once.
  const std::vector<int> stars = std::exchange(stage->NewStars, {});
  for (BlockLevelButton* button : engine::World::FindAll<BlockLevelButton>()) {
    if (button->Battle() != id) continue;
    for (int star : stars) {
      // Each entry is the position of a star in the button's row. One beyond the row has no
      // picture to send, but its pause is kept.
      if (star < button->Stars->ChildCount()) Fly(button->Stars->Child(star), flight);
      co_await engine::Seconds(between);
    }
  }
  // The last star has been on its way for 0.3 seconds already, so 1.5 - 0.3 = 1.2 seconds remain
  // until it lands.
  co_await engine::Seconds(flight - between);
  engine::PlaySound("star1.lands");
  m_InFlight = 0;
  Refresh();
}

void StarRewardBar::Fly(engine::SceneObject* star, float seconds) {
  // An afterimage makes the flight, and the star on the button stays where it is.
  auto* picture = engine::ui::Afterimage::Of(star);
  if (!picture) return;
  auto* tween = picture->Host()->Add<engine::TweenPosition>();
  tween->IsWorldSpace = true;
  tween->Duration = seconds;
  tween->From = picture->Host()->Position();
  // Adds the way from the button's star to the counter's Star, so an offset between the picture
  // and its star is kept.
  tween->To = tween->From + Star->Position() - star->Position();
  tween->Easing = engine::Easing::EaseInOut;
  // Nothing else here keeps hold of the picture, so it is destroyed on arrival.
  tween->OnFinished += {picture, [picture] { Destroy(picture->Host()); }};
}

REGISTER(StarRewardBar)

}  // namespace game
