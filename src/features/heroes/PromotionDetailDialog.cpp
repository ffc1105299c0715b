/*
 * Lets the player choose a main card and its helpers for one promotion, compares the unit before
 * and after, and sends the request. SetData stores the row and clears the choice; each choice then
 * leads back to ShowCards, which draws attributes, places, prices and the button anew. The stars
 * of the main card tie it together, as they decide who can help and what it costs. WhyNotPromote
 * is the one check behind both the look of the button and the click.
 */
#include "features/heroes/PromotionDetailDialog.h"

#include "battle/sim/UnitPrototype.h"
#include "engine/audio/PlaySound.h"
#include "engine/core/Class.h"
#include "engine/core/Format.h"
#include "engine/core/Numbers.h"
#include "engine/scene/Style.h"
#include "engine/text/Language.h"
#include "engine/text/Localizer.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "engine/ui/Layout.h"
#include "engine/ui/Sprite.h"
#include "features/heroes/AttributeLine.h"
#include "features/heroes/CardPlace.h"
#include "features/heroes/PromotePrototype.h"
#include "features/heroes/Promotion.h"
#include "features/heroes/PromotionSelectDialog.h"
#include "features/heroes/StarCommands.h"
#include "features/heroes/UnitSkillPrototype.h"
#include "features/tasks/PlayerTasks.h"
#include "features/tasks/TaskPrototype.h"
#include "hero.pb.h"
#include "model/HeroData.h"
#include "model/PlayerData.h"
#include "model/Price.h"
#include "ui/CostCell.h"
#include "ui/DialogManager.h"
#include "ui/HeroIconItem.h"
#include "ui/ResTopItem.h"
#include "ui/TipDialog.h"
#include "ui/UIUtils.h"

namespace game {

using Card = PromotionDetailDialog::Card;

namespace {

// What has to be done before, and how far it is.
class PromoteTaskItem final : public engine::Component {
 public:
  engine::Ref<engine::Localizer> Text;
  engine::Ref<engine::ui::Label> Progress;
  engine::Ref<engine::SceneObject> Done;
  FIELDS(Component, Text, Progress, Done)

  void SetData(int taskId) {
    const TaskPrototype& row = TaskDatas[taskId];
    int value = Promotion::ProgressOf(taskId);
    Text->SetTerm(row.TaskDesc);
    Progress->SetText(engine::Format("{0:n0} / {1:n0}", value, row.Progress));
    // The numbers give way to the mark once the goal is reached, so just one of the two is
    // visible.
    Progress->Host()->SetActive(value < row.Progress);
    Done->SetActive(value >= row.Progress);
  }
};

REGISTER(PromoteTaskItem)

// An attribute after the promotion. A gain above 0 is good, one below 0 is not.
struct Change {
  AttributeLine::Data Line;
  float Gain = 0;
};

Change InPercent(const char* term, int before, int after) {
  // No percentage can be taken of 0, so the new value itself is shown, such as \"+50\".
  if (before == 0) return {{term, engine::Format("+{0}", after)}, static_cast<float>(after)};
  // From 200 to 250 the gain is 0.25, shown as \"+25.0%\". A loss brings its own minus sign, so
  // only the plus is added by hand.
  float gain = static_cast<float>(after) / static_cast<float>(before) - 1;
  return {{term, engine::Format("{0}{1:0.0%}", gain > 0 ? "+" : "", gain)}, gain};
}

Change ChangeOf(UnitAttrType attribute, const UnitPrototype& from, const UnitPrototype& to, int summoned) {
  auto attack = [](const UnitPrototype& unit) {  // healers strike nobody
    return unit.UnitAttackType == UnitAttackType::HEAL ? 0 : engine::RoundToInt(unit.AttackDamage(1));
  };
  auto life = [](const UnitPrototype& unit) { return engine::RoundToInt(unit.Life(1)); };
  // In thousandths, as InPercent takes whole numbers: a rate of 1.25 becomes 1250 instead of being
  // rounded to 1.
  auto interval = [](const UnitPrototype& unit) { return engine::RoundToInt(unit.BaseAttackRate * 1000); };
  switch (attribute) {
    case UnitAttrType::ATTACK:
      return InPercent("ATTR/ATK", attack(from), attack(to));
    case UnitAttrType::HP:
      return InPercent("ATTR/HP", life(from), life(to));
    case UnitAttrType::ATTACK_SPEED:  // the shorter the interval, the faster
      // The arguments are swapped on purpose: from 1500 to 1200 the result is 1500 / 1200 - 1, a
      // gain of 25%.
      return InPercent("UI/Knapsack/Info/AttackSpeed", interval(to), interval(from));
    case UnitAttrType::MOVE_SPEED:
      // This and the next few attributes show only the new value. Their Gain stays 0, which gives
      // them the neutral colour.
      return {{"UI/Knapsack/Info/MoveSpeed", "", UIUtils::GetMoveSpeedKey(to.MoveSpeed)}};
    case UnitAttrType::ATTACK_RANGE:
      return {{"UI/Knapsack/Info/AttackRange", "", UIUtils::GetAttackRangeKey(to.AttackRange)}};
    case UnitAttrType::TARGET_TYPE:
      return {{"UI/Knapsack/Info/AttackTarget", "", UIUtils::GetAttackTargetKey(to.AttackTarget)}};
    case UnitAttrType::ENERGY_COST:
      return {{"UI/Knapsack/Info/Cost", std::to_string(to.BaseSpawnCost)}};
    case UnitAttrType::SUMMON_COUNT:
      // The number comes from the promotion's row and not from either unit.
      return {{"UI/Knapsack/Info/CallCount", std::to_string(summoned)}};
    case UnitAttrType::SUMMON_LEVEL: {
      int levels = to.SummonLevel - from.SummonLevel;
      return {{"UI/Knapsack/Info/CallLevel", engine::Format("{0}{1}", levels > 0 ? "+" : "", levels)},
              levels > 0 ? 1.f : -1.f};
    }
    default:
      return {};
  }
}

const char* IconOf(UnitAttrType attribute) {
  // In the order of UnitAttrType, with an empty name for NONE. A new attribute needs its icon at
  // the same position, or the lookup runs past the end.
  constexpr const char* icons[] = {"",           "icon-battle", "icon-unharmed", "icon-time",  "icon-speed",
                                   "icon-reach", "icon-aim",    "icon-mana",     "icon-squad", "icon-squad"};
  return icons[static_cast<int>(attribute)];
}

// Who is promoted, if the player has nobody in mind yet.
const UnitPrototype& UsualMain(const PromotePrototype& row) {
  const UnitPrototype* unit = row.CostId.empty() ? nullptr : FindUnitPrototypeByIntBaseUnitId(row.CostId[0]);
  return unit ? *unit : Promotion(row).Target();
}

}  // namespace

void PromotionDetailDialog::OnStart() {
  Main->SetClickCB(engine::Bind<&PromotionDetailDialog::AskForMain>(this));
  // The place is captured by value, so that each callback keeps its own number after the loop has
  // moved on.
  for (int place = 0; place < Places; ++place)
    Helpers->Child(place)->Get<CardPlace>()->SetClickCB({this, [this, place] { AskForHelper(place); }});
}

// Lets go of the chosen cards but keeps m_Row.
void PromotionDetailDialog::DoHide() {
  m_Main = nullptr;
  m_Helpers = {};
}

void PromotionDetailDialog::Refresh() {
  // A refresh may come before SetData, and ShowCards reads m_Row without asking.
  if (m_Row) ShowCards();
}

void PromotionDetailDialog::SetData(const PromotePrototype& row) {
  // Only the address is kept, so the row has to stay where it is while the dialog uses it.
  m_Row = &row;
  m_Main = nullptr;
  m_Helpers = {};
  const UnitSkillPrototype& skills = UnitSkillDatas[Promotion(row).Target().BaseUnitId()];
  SkillIcon->SetSpriteName(skills.SkillIconList.empty() ? "" : skills.SkillIconList[0]);
  SkillTitle->SetTerm(row.NewSkillTitle);
  SkillText->SetTerm(row.NewSkillDesc);
  constexpr size_t roomForTasks = 4;
  std::vector<int> tasks = row.TaskList;
  // Only the first four tasks are displayed. Any further ones still count, since WhyNotPromote
  // goes through the whole list of the row.
  tasks.resize(std::min(tasks.size(), roomForTasks));
  Tasks->Show(tasks, TaskTemplate, [](PromoteTaskItem& cell, int task) { cell.SetData(task); });
  ShowCards();
}

void PromotionDetailDialog::ShowAttributes() {
  // The comparison starts from the base unit of the chosen card. With no card chosen, or no such
  // base, the usual main unit takes its place.
  const UnitPrototype* main = m_Main ? m_Main->UnitProto->BaseUnitPrototype() : nullptr;
  const UnitPrototype &from = main ? *main : UsualMain(*m_Row), &to = Promotion(*m_Row).Target();
  Attributes->Show(m_Row->ComparedAttrType, AttributeTemplate,
                   [&](AttributeLine& cell, UnitAttrType attribute) {
                     Change change = ChangeOf(attribute, from, to, m_Row->SpawnNumChange);
                     change.Line.Icon = IconOf(attribute);
                     cell.SetData(change.Line);
                     const char* color = change.Gain > 0 ? "Gain" : change.Gain < 0 ? "WaxRed" : "OnPaper";
                     cell.Value->SetColor(*engine::Style::FindColor(color));
                   });
}

// Before a main card is chosen the lowest permitted number of stars stands in, so prices and
// places can already be shown.
int PromotionDetailDialog::StarOfMain() const {
  return m_Main ? m_Main->Star : m_Row->RequireMinStars;
}

void PromotionDetailDialog::ShowCards() {
  ShowAttributes();
  const UnitPrototype& usual = UsualMain(*m_Row);
  int star = StarOfMain();
  // A made-up card, as the player doesn't own the result yet. It is shown with the stars of the
  // main card.
  Target->SetData(*HeroData::CreateALocalHeroDataByConfigId(
      {.HeroId = Promotion(*m_Row).Target().BaseUnitId(), .Star = star}));
  Main->SetData(m_Main, usual.HeadIcon, star);
  for (int place = 0; place < Places; ++place)
    Helpers->Child(place)->Get<CardPlace>()->SetData(m_Helpers[place], usual.RaceIcon(),
                                                     place < std::max(m_Row->CostAttachNum, 1) ? star : 0);
  auto prices = Promotion(*m_Row).Prices(star);
  Costs->Show(prices, CostTemplate, [](CostCell& cell, const Price& price) { cell.SetData(price); });
  // The same list of prices feeds both rows, so each item that is asked for also appears in the
  // row at the top.
  Owned->Show(prices, OwnedTemplate, [](ResTopItem& cell, const Price& price) {
    cell.ShopGroup = 1;  // sells them all
    cell.SetData(price);
  });
  ApplyStyle(*Promote, WhyNotPromote().ButtonStyle("button-main"));
}

// --- Choosing ---

std::vector<Card> PromotionDetailDialog::WhoCanRise() const {
  std::vector<Card> cards = PlayerData::Get().HeroDic().Values();
  // Cards already chosen as helpers are left out, so that no card can be both.
  std::erase_if(cards, [&](const Card& card) {
    return std::ranges::count(m_Helpers, card) > 0 ||
           !Promotion(*m_Row).CanRise(card->UnitProto->IntBaseUnitId, card->Star);
  });
  return cards;
}

std::vector<Card> PromotionDetailDialog::WhoCanHelp(int place) const {
  std::vector<Card> cards = PlayerData::Get().HeroDic().Values();
  std::erase_if(cards, [&](const Card& card) {
    // With two places, Places - 1 - place is the other one: 1 for 0, and 0 for 1. The card that
    // already sits at this place stays in the list.
    return card == m_Main || card == m_Helpers[Places - 1 - place] ||
           !Promotion(*m_Row).CanHelp(card->UnitProto->IntBaseUnitId, card->Star, StarOfMain());
  });
  return cards;
}

void PromotionDetailDialog::AskForMain() {
  DialogManager::PopDialog<PromotionSelectDialog>()->SetData(
      WhoCanRise(),
      {.Title = "Promotion/Main",
       .WhenEmpty = "PromotionSelectDialog/noMainCard",
       .Parameters = {{"star", std::to_string(m_Row->RequireMinStars)},
                      {"unit", engine::Language::Text(UsualMain(*m_Row).LocKey)}}},
      engine::Bind<&PromotionDetailDialog::ChooseMain>(this));
}

void PromotionDetailDialog::AskForHelper(int place) {
  // Helpers need as many stars as the main card, so there is nothing to choose from before it is
  // known.
  if (!m_Main) return TipDialog::Show("Promotion/PleaseChooseMainCardFirst");
  const UnitPrototype& usual = UsualMain(*m_Row);
  DialogManager::PopDialog<PromotionSelectDialog>()->SetData(
      WhoCanHelp(place),
      {.Title = "Promotion/Helpers",
       .WhenEmpty = "PromotionSelectDialog/noSubCard",
       .Parameters = {{"star", std::to_string(StarOfMain())},
                      {"rarity", engine::Language::Text(UIUtils::GetRarityKey(usual.Quality))},
                      {"race", engine::Language::Text(UIUtils::GetTermByRace(usual.Race))}}},
      {this, [this, place](const Card& card) { ChooseHelper(place, card); }});
}

void PromotionDetailDialog::ChooseMain(const Card& card) {
  // The helpers stay in their places even if their stars no longer match; WhyNotPromote sorts them
  // out.
  m_Main = card;
  ShowCards();
}

void PromotionDetailDialog::ChooseHelper(int place, const Card& card) {
  m_Helpers[place] = card;
  ShowCards();
}

// --- The promotion ---

Refusal PromotionDetailDialog::WhyNotPromote() const {
  const Promotion rules(*m_Row);
  // Another main card may have come after the helpers.
  auto helpers = std::ranges::count_if(m_Helpers, [&](const Card& card) {
    // Empty places and misfits don't count. If a main card with 5 stars gives way to one with 6,
    // helpers with 5 stars are still displayed, but no longer suffice.
    return card && rules.CanHelp(card->UnitProto->IntBaseUnitId, card->Star, StarOfMain());
  });
  if (!m_Main || helpers < rules.HelpersNeeded()) return "PromotionSelectDialog/notEnoughMaterialCard";
  // The first price that can't be paid gives the reason. Cards are checked before it and tasks
  // after it, so the player hears of one lack at a time.
  for (const Price& price : rules.Prices(StarOfMain()))
    if (Refusal lack = price.WhyNotPay("Error/3")) return lack;
  return rules.IsPromoteTaskComplete() ? "" : "Error/9";
}

void PromotionDetailDialog::OnClickPromoteBtn() {
  // Past this line m_Main is set, as WhyNotPromote refuses without it.
  if (WhyNotPromote().Tell()) return;
  PromoteRequest request;
  request.set_targetheroid(m_Row->Id);
  request.set_mainhero(m_Main->Uuid);
  // An empty place is sent as 0, so the other helper keeps its position in the list.
  for (const Card& helper : m_Helpers) request.add_herouuid(helper ? helper->Uuid : 0);
  HeroPromoteCommand.Send(request, {this, [this](const auto&) {
                                      engine::PlaySound("level.up");
                                      // Fills the dialog with the same row again, which clears the
                                      // chosen cards: the helpers are used up, and the main card
                                      // has become somebody else.
                                      SetData(*m_Row);
                                    }});
}

REGISTER(PromotionDetailDialog)

}  // namespace game
