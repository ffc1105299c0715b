/*
 * Lists the star boxes of the player's current chapter, one cell for each, and sets the bar to the
 * way covered between the first box and the last. Refresh hands the boxes to StarRewardDetailItem,
 * which fills its cell and opens its box on a click.
 */
#include "features/older/starboxes/RewardPreviewDialog.h"

#include "engine/core/Class.h"
#include "engine/core/Format.h"
#include "engine/ui/Label.h"
#include "engine/ui/Layout.h"
#include "engine/ui/ProgressBar.h"
#include "engine/ui/Sprite.h"
#include "features/campaign/StarBox.h"
#include "model/PlayerData.h"
#include "model/RewardData.h"
#include "model/RewardManager.h"
#include "ui/BaseItemCell.h"

namespace game {

namespace {

class StarRewardDetailItem final : public engine::Component {
 public:
  engine::Ref<engine::ui::Sprite> Star;
  engine::Ref<engine::ui::Label> Needed;
  engine::Ref<engine::ui::Grid> Rewards;
  engine::Ref<engine::SceneObject> RewardTemplate, Claim;
  FIELDS(Component, Star, Needed, Rewards, RewardTemplate, Claim)

  void InitData(const StarBox& box) {
    // Kept by value, because the list in Refresh is gone by the time of a click.
    m_Box = box;
    Star->SetSpriteName(box.State() == StarBoxState::Lock ? "star-unlit" : "star-lit");
    Needed->SetText(engine::ToText(box.NeededStars()));
    Rewards->Show(RewardManager::GetRewardDatas({box.RewardId()}), RewardTemplate,
                  [&](BaseItemCell& cell, const RewardData& reward) {
                    cell.SetData(reward);
                    cell.SetReceived(box.State() == StarBoxState::Received);
                  });
    Claim->SetActive(box.State() == StarBoxState::UnLock);
  }

  void OnClick() { m_Box.Open(); }
  METHODS(Component, OnClick)

 private:
  StarBox m_Box;
};

REGISTER(StarRewardDetailItem)

}  // namespace

void RewardPreviewDialog::Refresh() {
  const PlayerData& player = PlayerData::Get();
  const std::vector<StarBox> boxes = StarBox::Of(player.CurChapterID);
  Boxes->Show(boxes, BoxTemplate, [](StarRewardDetailItem& item, const StarBox& box) { item.InitData(box); });
  // Without a box there is no front or back to measure from, and the bar stays as it was.
  if (boxes.empty()) return;
  const auto first = static_cast<float>(boxes.front().NeededStars());
  const auto last = static_cast<float>(boxes.back().NeededStars());
  const auto stars = static_cast<float>(player.GetTarChapterStar(player.CurChapterID));
  // With boxes at 10 and 30 stars, 15 stars give (15 - 10) / 20 = 0.25, and fewer than 10 give 0.
  // If both need the same number, the bar is either empty or full.
  Bar->SetValue(last > first ? std::clamp((stars - first) / (last - first), 0.f, 1.f) : stars >= last);
}

REGISTER(RewardPreviewDialog)

}  // namespace game
