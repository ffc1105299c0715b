/*
 * Fills a scrolling list with one row for each chapter, and each row with a progress bar and the
 * chapter's star boxes. SetData builds the list and moves to the current chapter; Refresh hands
 * the rows in again and asks for no move. FillItem then sets up a row, and each box in it keeps
 * the StarBox it was given, to draw from and to open on a click.
 */
#include "features/campaign/StarRewardNewDialog.h"

#include "engine/core/Class.h"
#include "engine/core/Format.h"
#include "engine/text/Localizer.h"
#include "engine/ui/Label.h"
#include "engine/ui/Layout.h"
#include "engine/ui/ProgressBar.h"
#include "features/campaign/StarBox.h"
#include "model/ChapterData.h"
#include "model/MainStoryPrototype.h"
#include "model/PlayerData.h"
#include "model/RewardData.h"
#include "model/RewardManager.h"
#include "ui/BaseItemCell.h"
#include "ui/UILoopTitleGrid.h"

namespace game {

namespace {

// A box, with the best of what is in it.
class StarRewardNewItem final : public engine::Component {
 public:
  engine::Ref<BaseItemCell> Reward;
  engine::Ref<engine::ui::Label> Needed;
  engine::Ref<engine::SceneObject> Claim;
  FIELDS(Component, Reward, Needed, Claim)

  void OnClick() { m_Box.Open(); }
  METHODS(Component, OnClick)

  void InitData(const StarBox& box) {
    m_Box = box;
    auto rewards = RewardManager::GetRewardDatas({box.RewardId()});
    Reward->Host()->SetActive(!rewards.empty());
    // The last reward of the box stands for all of it. Without rewards the cell is hidden, and
    // back() must not be called.
    if (!rewards.empty()) Reward->SetData(rewards.back());
    Reward->SetReceived(box.State() == StarBoxState::Received);
    Reward->SetClickCB({this, [this](BaseItemCell*) { OnClick(); }});
    Needed->SetText(engine::ToText(box.NeededStars()));
    Claim->SetActive(box.State() == StarBoxState::UnLock);
  }

 private:
  StarBox m_Box;
};

class StarRewardChapterItem final : public LoopGridBaseItem<const MainStoryPrototype*> {
 public:
  engine::Ref<engine::Localizer> ChapterName;
  engine::Ref<engine::ui::Label> StarCount;
  engine::Ref<engine::ui::ProgressBar> Bar;  // it reaches each box with its stars
  engine::Ref<engine::ui::Grid> Boxes;
  engine::Ref<engine::SceneObject> BoxTemplate;
  FIELDS(Component, ChapterName, StarCount, Bar, Boxes, BoxTemplate)

  void FillItem(const std::vector<const MainStoryPrototype*>& datas, int index) override {
    const MainStoryPrototype& chapter = *datas[index];
    constexpr int starsOfStage = 3;
    ChapterName->SetTerm(chapter.ChapterName);
    const int stars = PlayerData::Get().GetTarChapterStar(chapter.Id);
    StarCount->SetText(engine::Format("{0} / {1}", stars, starsOfStage * chapter.StageNum));
    // Reached counts in boxes, not in stars: with three boxes, 1.5 fills half of the bar.
    Bar->SetValue(StarBox::Reached(chapter.Id, stars) / static_cast<float>(chapter.StarsNum.size()));
    Boxes->Show(StarBox::Of(chapter.Id), BoxTemplate,
                [](StarRewardNewItem& item, const StarBox& box) { item.InitData(box); });
  }
};

REGISTER(StarRewardNewItem)
REGISTER(StarRewardChapterItem)

}  // namespace

// The list points into StoryDatas, so its entries last only as long as the rows of the table stay
// where they are.
static std::vector<const MainStoryPrototype*> AllChapters() {
  std::vector<const MainStoryPrototype*> chapters;
  for (const MainStoryPrototype& row : StoryDatas) chapters.push_back(&row);
  return chapters;
}

void StarRewardNewDialog::Refresh() {
  Chapters->RefreshData<StarRewardChapterItem>(AllChapters());
}

void StarRewardNewDialog::SetData() {
  Chapters->CreateScrollView<StarRewardChapterItem>(AllChapters());
  // Chapter ids count from 1 and places in the list from 0, so chapter 2 is at index 1. This needs
  // the rows of StoryDatas to be in the order of their ids.
  Chapters->MoveToIndex(PlayerData::Get().CurChapterID - 1);
}

REGISTER(StarRewardNewDialog)

}  // namespace game
