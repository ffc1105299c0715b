/*
 * Shows the event's tree, the decorations that make it grow and the rewards for its levels. All of
 * it is read from the ChristmasTree message in the player's activities, and taps only send
 * commands; no method here changes that message. There are two kinds of reward: those in the list,
 * claimed in any order and noted in receiveid, and those taken one after the other, for which
 * levelreward is the last level taken. Refresh fills the panel, while OnUpdate alone changes the
 * picture of the tree.
 */
#include "activity_list.pb.h"
#include "data/ItemPrototype.h"
#include "engine/core/Class.h"
#include "engine/core/Clock.h"
#include "engine/core/Format.h"
#include "engine/text/Localizer.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "engine/ui/Layout.h"
#include "engine/ui/ProgressBar.h"
#include "engine/ui/Sprite.h"
#include "features/events/ActivityCommands.h"
#include "features/events/SevendayRewardMainDialog.h"
#include "features/events/TreePrototype.h"
#include "model/PlayerData.h"
#include "model/Price.h"
#include "model/RewardData.h"
#include "model/RewardManager.h"
#include "ui/BaseItemCell.h"
#include "ui/ToolTipHandler.h"
#include "ui/UILoopTitleGrid.h"

namespace game {

// The experience is the first parameter of the item's row, so {"50"} gives 50. It is 0 for items
// that aren't decorations, and for decorations without parameters.
int ExperienceOfDecoration(int item) {
  const bool isOne = std::ranges::count(TreeDecorations, item) > 0;
  const auto& parameters = ItemDatas[item].Param;
  return isOne && !parameters.empty() ? std::atoi(parameters.front().c_str()) : 0;
}

namespace {

const ::ChristmasTree& Tree() {
  return PlayerData::Get().Record<PlayerActivities>().Of(ActivityTag::ChristmasTreeActivity).christmastree();
}

// Covers the rewards of the list only. On a tree of level 5 with 1 and 2 in receiveid, level 2 is
// claimed, 3 is claimable and 6 is locked.
PrizeState StateOf(int level) {
  if (level > Tree().level()) return PrizeState::Locked;
  return std::ranges::count(Tree().receiveid(), level) > 0 ? PrizeState::Claimed : PrizeState::Claimable;
}

// Looks at both kinds. With levelreward 3 on a tree of level 5, those of levels 4 and 5 are still
// to be taken.
bool HasReward() {
  return Tree().levelreward() < Tree().level() || TreePrototypeDatas.FindFirst([](const TreePrototype& row) {
    return StateOf(row.Id) == PrizeState::Claimable;
  });
}

// The last level is the one with no row after it, so a gap in the ids of the table would end the
// growth early.
bool IsGrown() {
  return !TreePrototypeDatas.Contains(Tree().level() + 1);
}

// A grown tree takes nothing more, so decorations left over don't count.
bool HasSomethingToHang() {
  return !IsGrown() && std::ranges::any_of(TreeDecorations,
                                           [](int item) { return PlayerData::Get().GetItemCount(item) > 0; });
}

const EventPanel panel(ActivityTag::ChristmasTreeActivity,
                       {"Tree", "event-tree", [] { return HasReward() || HasSomethingToHang(); }});

// The reward of a level.
class ChristmasTreeInfoRewardCell final : public LoopGridBaseItem<const TreePrototype*> {
 public:
  engine::Ref<engine::ui::Label> Level;
  engine::Ref<BaseItemCell> Reward;
  FIELDS(Component, Level, Reward)

  void FillItem(const std::vector<const TreePrototype*>& rows, int index) override {
    // Kept for Claim, which runs on a later tap and needs to know the level this cell was filled
    // with.
    m_Level = rows[index]->Id;
    Level->SetText(engine::ToText(m_Level));
    ShowPrize(*Reward, rows[index]->RewardId, StateOf(m_Level));
    Reward->SetClickCB({this, [this](BaseItemCell*) { Claim(); }});
  }

 private:
  void Claim() const {
    // The state is worked out anew at the tap, so a level that is locked or already claimed sends
    // nothing.
    if (StateOf(m_Level) != PrizeState::Claimable) return;
    ChristmasTreeGetRewardRequest request;
    request.set_level(m_Level);
    ChristmasTreeGetRewardCommand.Send(request);
  }

  int m_Level = 0;
};

// Something that can be hung on the tree.
class ChristmasTreeDecoration final : public engine::Component {
 public:
  engine::Ref<engine::ui::Sprite> Icon;
  engine::Ref<engine::ui::Label> Count, Experience;
  FIELDS(Component, Icon, Count, Experience)

  void SetData(int item) {
    // Has to be set before WhyNotHang is asked below, as that prices m_Item.
    m_Item = item;
    const int64_t count = PlayerData::Get().GetItemCount(item);
    Icon->SetSpriteName(ItemDatas[item].Icon);
    Get<ToolTipHandler>()->ToolTipKeyText = ToolTipHandler::WhereItemIsFrom(item);
    Count->SetText(engine::Format("× {0:n0}", count));
    Experience->SetText(engine::Format("+{0}", ExperienceOfDecoration(item)));
    // The style only hints at the refusal. A tap still reaches OnUpChristmasTreeExp, which tells
    // the reason.
    ApplyStyle(*Host()->Get<engine::ui::Button>(), WhyNotHang() ? "button-not-yet" : "button-normal");
  }

  void OnUpChristmasTreeExp() {
    if (WhyNotHang().Tell()) return;
    ChristmasTreeAddExpRequest request;
    request.set_itemid(m_Item);
    ChristmasTreeAddExpCommand.Send(request);
  }
  METHODS(Component, OnUpChristmasTreeExp)

 private:
  // Growth is checked first, so on a grown tree that is the reason given even if the item is
  // lacking too. The price is one piece, as each tap hangs one.
  Refusal WhyNotHang() const {
    if (IsGrown()) return "Events/Tree/Grown";
    return Price(ERewardType::ItemType, m_Item, 1).WhyNotPay();
  }

  int m_Item = 0;
};

// It grows with what players hang there.
class ChristmasTreeInfo final : public Refreshed {
 public:
  engine::Ref<engine::ui::Label> Level, Exp;
  engine::Ref<engine::ui::ProgressBar> Bar;
  engine::Ref<engine::ui::Sprite> Look;
  engine::Ref<UILoopTitleGrid> Rewards;
  engine::Ref<engine::ui::Grid> Decorations;
  engine::Ref<engine::SceneObject> DecorationTemplate;
  // The rewards that come one after the other.
  engine::Ref<engine::SceneObject> Next;
  engine::Ref<engine::Localizer> NextLevel;
  engine::Ref<BaseItemCell> NextReward;
  engine::Ref<engine::ui::Button> TakeIt;
  FIELDS(Refreshed, Level, Exp, Bar, Look, Rewards, Decorations, DecorationTemplate, Next, NextLevel,
         NextReward, TakeIt)

  void OnRewardBgBtnClick() { ChristmasTreeGetLevelRewardCommand.Send(); }
  METHODS(Refreshed, OnRewardBgBtnClick)

  void OnEnable() override {
    // Each time the panel opens, the tree grows again from its first picture and the list scrolls
    // again to the present level.
    m_Stage = 0;
    m_HasScrolled = false;
    RefreshSoon();
  }

  void Refresh() override {
    // What the next level takes. A grown tree has no next row and uses its own instead. At least
    // 1, because the bar divides by it.
    const int needed = std::max(TreePrototypeDatas[Tree().level() + (IsGrown() ? 0 : 1)].ExpNum, 1);
    Level->SetText(engine::ToText(Tree().level()));
    Exp->SetText(engine::Format("{0:n0} / {1:n0}", Tree().exp(), needed));
    Bar->SetValue(IsGrown() ? 1 : static_cast<float>(Tree().exp()) / static_cast<float>(needed));
    std::vector<const TreePrototype*> rows;
    // Putting each row in front turns the order round, so the highest level is on top if the table
    // runs upwards.
    for (const TreePrototype& row : TreePrototypeDatas) rows.insert(rows.begin(), &row);
    Rewards->RefreshData<ChristmasTreeInfoRewardCell>(rows);
    constexpr int rowsAhead = 3;
    // Only the first refresh after opening scrolls; later ones leave the list where the player has
    // moved it. With 30 levels and a tree of level 10, the index is 30 - 10 - 3 = 17, which is
    // level 13, so three levels yet to come stand above the present one.
    if (!std::exchange(m_HasScrolled, true))
      Rewards->MoveToIndex(std::max(TreePrototypeDatas.Size() - Tree().level() - rowsAhead, 0));
    Decorations->Show(TreeDecorations, DecorationTemplate,
                      [](ChristmasTreeDecoration& cell, int item) { cell.SetData(item); });
    ShowNext();
  }

  // Through all its stages to its own.
  void OnUpdate() override {
    constexpr float secondsForAStage = 0.1f;
    // There are pictures for 1 to 10: a tree of level 0 looks like 1, and one of level 25 like 10.
    const int last = std::clamp(Tree().level(), 1, 10);
    m_Seconds += engine::Clock::FrameTime();
    // Once the last stage is reached the time still adds up, so when the tree gains a level the
    // next picture comes without a wait.
    if (m_Stage == last || m_Seconds < secondsForAStage) return;
    m_Seconds = 0;
    m_Stage = std::min(m_Stage + 1, last);
    Look->SetSpriteName(engine::Format("tree-{0}", m_Stage));
  }

 private:
  void ShowNext() {
    // The level after the last one taken. Next is hidden if there is no such row or if its reward
    // is empty.
    const TreePrototype* row = TreePrototypeDatas.Find(Tree().levelreward() + 1);
    const auto rewards = row ? RewardManager::GetRewardDatas(row->LevelRewardId) : std::vector<RewardData>();
    Next->SetActive(!rewards.empty());
    if (rewards.empty()) return;
    NextLevel->SetParameter("Value", engine::ToText(row->Id));
    NextReward->SetData(rewards.front());
    // The reward is shown before it is reached, but can be taken only from its level on: with
    // levelreward 3, level 4 is shown, and the button waits for a tree of level 4.
    TakeIt->SetEnabled(row->Id <= Tree().level());
  }

  bool m_HasScrolled = false;  // to the present level
  int m_Stage = 0;             // as it looks
  float m_Seconds = 0;
};

REGISTER(ChristmasTreeInfoRewardCell)
REGISTER(ChristmasTreeDecoration)
REGISTER(ChristmasTreeInfo)

}  // namespace

}  // namespace game
