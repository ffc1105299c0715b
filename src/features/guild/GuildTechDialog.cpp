/*
 * Draws a tree of guild techs as jars tied by ropes, and sends gifts for the selected one.
 * m_Selected steers it all: OnTab sets it to the first tech of a tree, a click on a jar to that
 * jar's id, and ShowGuild then draws totals, tree and details from GuildTechs. Give only sends the
 * upgrade command, whose own handler updates GuildTechs. The same jars also stand on GuildShelf,
 * outside the dialog, where a click goes through the FeatureDoor.
 */
#include "features/guild/GuildTechDialog.h"

#include "battle/sim/GuildTechLevelPrototype.h"
#include "engine/core/Class.h"
#include "engine/core/Format.h"
#include "engine/text/Language.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "engine/ui/Layout.h"
#include "engine/ui/ProgressBar.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Sprite.h"
#include "features/guild/GuildTechPrototype.h"
#include "features/guild/GuildTechs.h"
#include "guildTech.pb.h"
#include "model/Price.h"
#include "model/RewardData.h"
#include "model/RewardManager.h"
#include "ui/CostCell.h"
#include "ui/DialogManager.h"
#include "ui/FeatureDoor.h"
#include "ui/TabStrip.h"

namespace game {

namespace {

// The list of techs is requested first, and the dialog opens only when the reply has come.
const FeatureDoor recipes("GuildRecipes", [] {
  GuildTechInfoCommand.Send({engine::Nobody, [](const auto&) {
                               DialogManager::ForceDialog<GuildTechDialog>()->SetData(TechTree::Recipes);
                             }});
});

// The distances between neighbouring jars. TechRope shares ColumnWidth with ShowTree, so the ropes
// reach exactly from column to column.
constexpr float ColumnWidth = 228, ShelfHeight = 190;

// Leaves its children where the dialog puts them.
class PantryLayout final : public engine::ui::Layout {
  // ShowTree sets the positions of the jars itself, and arranging them here would undo that.
  void Place(const std::vector<engine::SceneObject*>&) override {}
};

// From a jar to one that it needs, above it.
class TechRope final : public engine::Component {
 public:
  engine::Ref<engine::ui::Sprite> Straight, Curve;  // the curve begins at the right
  FIELDS(Component, Straight, Curve)

  void SetData(int columnsToTheRight, bool isTied) {
    // Negative when the needed jar is on the left. From column 3 to column 1 the count is -2 and
    // the width -456: the curve becomes 456 wide, is centred at -228 and is mirrored.
    const float width = ColumnWidth * static_cast<float>(columnsToTheRight);
    for (engine::ui::Sprite* rope : {Straight.Get(), Curve.Get()})
      rope->SetColor(isTied ? engine::Color() : engine::Color(0.55f, 0.5f, 0.75f, 1));
    // Comparing a float with 0 is exact here, because the width is a whole number times
    // ColumnWidth and 0 columns give precisely 0.
    Straight->Host()->SetActive(width == 0);
    Curve->Host()->SetActive(width != 0);
    Curve->SetWidth(std::abs(width));
    // Half the signed width is the middle between the two columns. The height stays as the
    // template has it.
    Curve->Host()->SetLocalPosition({width / 2, Curve->Host()->LocalPosition().y, 0});
    // The drawing begins at the right, so a rope to the left is flipped by its scale; its width
    // itself has to stay positive.
    Curve->Host()->SetLocalScale({width < 0 ? -1.f : 1.f, 1, 1});
  }
};

class GuildTechItem final : public engine::Component {
 public:
  engine::Ref<engine::SceneObject> Glow, Lock, Shield, RopeTemplate;
  engine::Ref<engine::ui::Sprite> Jar, Icon;
  engine::Ref<engine::ui::Label> Level;
  engine::Ref<engine::ui::Layout> Ropes;
  FIELDS(Component, Glow, Lock, Shield, RopeTemplate, Jar, Icon, Level, Ropes)

  void SetData(const GuildTechPrototype& row, bool isSelected) {
    const GuildTechs& techs = GuildTechs::Get();
    const bool isUnlocked = techs.IsTechUnlock(row.Id);
    const int level = techs.GetTechLvByID(row.Id);
    m_Id = row.Id;
    Glow->SetActive(isSelected);
    Lock->SetActive(!isUnlocked);
    Shield->SetActive(isUnlocked);
    // Being locked outweighs being selected; a selected locked jar is told apart by its glow.
    Jar->SetSpriteName(!isUnlocked ? "jar-locked" : isSelected ? "jar-now" : "jar-done");
    // Faded only if the tech is unlocked, still at level 0 and not selected.
    Jar->SetAlpha(level > 0 || isSelected || !isUnlocked ? 1 : 0.62f);
    Icon->SetSpriteName(row.Icon);
    Icon->SetAlpha(isUnlocked ? 1 : 0.5f);
    Level->SetText(engine::ToText(level));
    // One rope for each tech that is needed directly.
    Ropes->Show(row.NeedLast, RopeTemplate, [&](TechRope& rope, const LevelParam& needed) {
      const GuildTechPrototype* other = GuildTechPrototypeDatas.Find(needed.Id);
      // The needed tech's column minus this one's, so a positive number leads to the right. If the
      // needed tech has no row, the rope is straight. All ropes of a jar take their colour from
      // its own unlocking: one unmet need leaves them all untied.
      rope.SetData(other ? other->Column() - row.Column() : 0, isUnlocked);
    });
  }

  void OnClick() {
    auto* pantry = Host()->FindInParents<GuildTechDialog>();
    // A jar on GuildShelf has no dialog above it, so there the click opens the recipes instead of
    // selecting.
    pantry ? pantry->SetCurSelectTech(m_Id) : FeatureDoor::Enter("GuildRecipes");
  }
  METHODS(Component, OnClick)

 private:
  int m_Id = 0;
};

class TechPreconditionItem final : public engine::Component {
 public:
  engine::Ref<engine::Localizer> Condition;
  engine::Ref<engine::SceneObject> Met;
  engine::Ref<engine::ui::Label> Progress;
  FIELDS(Component, Condition, Met, Progress)

  void SetData(const LevelParam& needed) {
    const int level = GuildTechs::Get().GetTechLvByID(needed.Id);
    Condition->SetParameter("A1", engine::Language::Text(GuildTechPrototypeDatas[needed.Id].NameKey));
    Condition->SetParameter("A2", engine::ToText(needed.Level));
    // Either the mark or the progress is shown: at level 3 of 5 the text reads 3/5, and from level
    // 5 on the mark replaces it.
    Met->SetActive(level >= needed.Level);
    Progress->Host()->SetActive(level < needed.Level);
    Progress->SetText(engine::Format("{0}/{1}", level, needed.Level));
  }
};

// In the hall: what the guild cooks best.
class GuildShelf final : public Refreshed {
 public:
  engine::Ref<engine::ui::Layout> Jars;
  engine::Ref<engine::SceneObject> JarTemplate;
  FIELDS(Refreshed, Jars, JarTemplate)

  void Refresh() override {
    constexpr size_t places = 6;
    const GuildTechs& techs = GuildTechs::Get();
    auto rows = GuildTechs::OfTree(TechTree::Recipes);
    // Sorts downwards by the pair, so unlocking counts before the level: an unlocked tech at level
    // 0 stands before a locked one at level 3. Being stable, the sort keeps the table's order
    // among equals.
    std::ranges::stable_sort(rows, std::greater(), [&techs](const GuildTechPrototype* row) {
      return std::pair(techs.IsTechUnlock(row->Id), techs.GetTechLvByID(row->Id));
    });
    // The minimum matters: resizing a shorter list to six would append null pointers, which the
    // function below dereferences.
    rows.resize(std::min(rows.size(), places));
    Jars->Show(rows, JarTemplate, [](GuildTechItem& jar, const GuildTechPrototype* row) {
      jar.SetData(*row, false);
      // The jars stand here in order of rank, not in their columns, so the ropes would lead
      // nowhere.
      jar.Ropes->Host()->SetActive(false);
    });
  }
};

REGISTER(PantryLayout)
REGISTER(GuildShelf)
REGISTER(TechRope)
REGISTER(GuildTechItem)
REGISTER(TechPreconditionItem)

TechTree TreeOf(const GuildTechPrototype& row) {
  return static_cast<TechTree>(row.TimeType);
}

}  // namespace

void GuildTechDialog::SetData(TechTree tree) {
  Tabs->Choose(static_cast<int>(tree));
  // Called directly, so the selection follows the tab without waiting for the strip to report the
  // choice.
  OnTab(static_cast<int>(tree));
}

void GuildTechDialog::OnTab(int tree) {
  const auto rows = GuildTechs::OfTree(static_cast<TechTree>(tree));
  SetCurSelectTech(rows.empty() ? 0 : rows.front()->Id);
  // Makes the next ShowTree scroll back to the start. Selecting another jar in the same tree does
  // not set this, so the view stays where the player left it.
  m_IsNewTree = true;
}

void GuildTechDialog::SetCurSelectTech(int id) {
  m_Selected = id;
  RefreshSoon();
}

void GuildTechDialog::ShowGuild(const ::GuildHallInfo&) {
  const GuildTechs& techs = GuildTechs::Get();
  Total->SetParameter("A1", engine::ToText(techs.GetTechTotalLevel()));
  Upkeep->SetParameter("A1", engine::ToText(techs.GetTechNeedGold(), "n0"));
  Cold->SetActive(!techs.IsFireBurning());
  ShowTree();
  ShowSelected();
}

void GuildTechDialog::ShowTree() {
  // The tree follows from the selected tech, not from the tab, so the jars and the details below
  // belong together.
  const auto rows = GuildTechs::OfTree(TreeOf(GuildTechPrototypeDatas[m_Selected]));
  int columns = 1, shelves = 1;
  for (const GuildTechPrototype* row : rows) {
    shelves = std::max(shelves, row->Shelf());
    columns = std::max(columns, row->Column());
  }
  // Only the length of the vector counts: it yields one copy of the template per shelf, with
  // nothing to fill in.
  Shelves->Show(std::vector<int>(shelves), ShelfTemplate, [](engine::SceneObject&, int) {});
  // Centres the columns around 0. With 4 columns the middle is 2.5, so they stand at -342, -114,
  // 114 and 342.
  const float middle = static_cast<float>(columns + 1) / 2;
  Jars->Show(rows, JarTemplate, [&](GuildTechItem& jar, const GuildTechPrototype* row) {
    jar.SetData(*row, row->Id == m_Selected);
    // Shelf 1 is at height 0 and the others hang below it, shelf 3 at -380.
    jar.Host()->SetLocalPosition({(static_cast<float>(row->Column()) - middle) * ColumnWidth,
                                  static_cast<float>(1 - row->Shelf()) * ShelfHeight, 0});
  });
  // Reading the flag also clears it, so later redraws of the same tree leave the scroll position
  // alone.
  if (std::exchange(m_IsNewTree, false)) View->ReturnToStart();
}

void GuildTechDialog::ShowSelected() {
  const GuildTechs& techs = GuildTechs::Get();
  const GuildTechPrototype& row = GuildTechPrototypeDatas[m_Selected];
  Icon->SetSpriteName(row.Icon);
  Level->SetText(engine::ToText(techs.GetTechLvByID(row.Id)));
  TechName->SetTerm(row.NameKey);
  Description->SetTerm(row.DescKey);
  Description->SetParameter("Value", engine::ToText(techs.GetTechDesParam(row.Id), "0.###"));

  // Set anew each time, since ShowGifts replaces it only when there is a next level. Otherwise a
  // locked or finished tech would keep the text of the one shown before.
  Greeting->SetTerm("Guild/Tech/Greeting");
  const bool isUnlocked = techs.IsTechUnlock(row.Id);
  Unlocked->SetActive(isUnlocked);
  Locked->SetActive(!isUnlocked);
  // A locked tech shows its needs instead of its gifts, so prices and buttons are left unfilled.
  if (isUnlocked) return ShowGifts();
  Needs->Show(row.NeedLast, NeedTemplate,
              [](TechPreconditionItem& item, const LevelParam& needed) { item.SetData(needed); });
}

// What it takes to make it better, and what that brings.
void GuildTechDialog::ShowGifts() {
  const GuildTechs& techs = GuildTechs::Get();
  const GuildTechPrototype& row = GuildTechPrototypeDatas[m_Selected];
  // The row of the present level holds the cost of leaving it, so the level is not raised by one
  // here.
  const GuildTechLevelPrototype* levelRow = GetGuildTechLevelProto(row.Id, techs.GetTechLvByID(row.Id));
  const int needed = levelRow ? levelRow->Cost : 0;  // 0 at the highest level
  Gifts->SetActive(needed > 0);
  if (needed > 0) {
    Greeting->SetTerm("Guild/Tech/Next");
    // The 1 asks for the value one level up. With 20 and 25 tenths of a percent in the two rows,
    // the text gets 2 as Value and 2.5 as Next.
    Greeting->SetParameter("Next", engine::ToText(techs.GetTechDesParam(row.Id, 1), "0.###"));
    Greeting->SetParameter("Value", engine::ToText(techs.GetTechDesParam(row.Id), "0.###"));
    Greeting->SetParameter("Exp", engine::ToText(GuildTechs::ExperienceOfGift));
    const std::vector<RewardData> pay = RewardManager::GetRewardDatas(row.UpReward);
    // Only the first reward of a gift is named; a tech without one shows 0.
    Greeting->SetParameter("Beans", pay.empty() ? "0" : engine::ToText(pay.front().Count));
  }
  ShowProgress(techs.GetTechExpByID(row.Id), needed, *Bar, *Experience);
  // UpCost2 is the price in gold and UpCost the one in diamonds. WhyNotGive has to pair them the
  // same way.
  GoldPrice->SetData(row.UpCost2);
  DiamondPrice->SetData(row.UpCost);
  // The same question that Give asks, so the look of a button matches what its click will do.
  ApplyStyle(*Gold, techs.WhyNotGive(row, TechGift::Gold).ButtonStyle("button-main"));
  ApplyStyle(*Diamonds, techs.WhyNotGive(row, TechGift::Diamonds).ButtonStyle("button-normal"));
  auto showToday = [&](engine::Localizer& text, TechGift gift) {
    // Gifts are counted for each tree separately, while the daily limit depends on the kind of
    // gift alone.
    text.SetParameter("A1", engine::ToText(techs.GiftsToday(TreeOf(row), gift)));
    text.SetParameter("A2", engine::ToText(GuildTechs::GiftsADay(gift)));
  };
  showToday(*GoldToday, TechGift::Gold);
  showToday(*DiamondsToday, TechGift::Diamonds);
}

void GuildTechDialog::OnGiveGold() {
  Give(TechGift::Gold);
}

void GuildTechDialog::OnGiveDiamonds() {
  Give(TechGift::Diamonds);
}

void GuildTechDialog::Give(TechGift gift) {
  const GuildTechPrototype& row = GuildTechPrototypeDatas[m_Selected];
  // Tells the player the reason, if there is one, and sends nothing.
  if (GuildTechs::Get().WhyNotGive(row, gift).Tell()) return;
  GuildTechUpgradeRequest request;
  request.set_id(row.Id);
  // Each click is one gift. The handler of the command adds this same count to today's gifts.
  request.set_count(1);
  // Sent as the enum's number, 1 for diamonds and 2 for gold, which UpdateDonateCount turns back
  // into a TechGift.
  request.set_type(static_cast<int>(gift));
  // Nothing is booked in advance: levels and counts change only when the reply is handled.
  GuildTechUpgradeCommand.Send(request);
}

REGISTER(GuildTechDialog)

}  // namespace game
