/*
 * Fills the page with a card's strength, values and training, and buys levels for it. Show takes
 * the card and redraws everything; the training part appears only for the player's own card. A tap
 * on the level button runs through Train, which checks and may ask, and Pay, which sends the
 * request; OnLevelUp plays the effects and starts the next waiting tap. The tap counter ties these
 * steps together, so that one request at a time is under way.
 */
#include "battle/sim/AttackRangePrototype.h"
#include "battle/sim/BattleId.h"
#include "battle/sim/BuffTablePrototype.h"
#include "battle/sim/MoveSpeedPrototype.h"
#include "battle/sim/UnitPrototype.h"
#include "engine/core/Class.h"
#include "engine/core/Format.h"
#include "engine/core/Numbers.h"
#include "engine/scene/Style.h"
#include "engine/scene/Template.h"
#include "engine/text/Language.h"
#include "engine/text/Localizer.h"
#include "engine/tween/ClipPlayer.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "engine/ui/Layout.h"
#include "engine/ui/ProgressBar.h"
#include "engine/ui/Toggle.h"
#include "features/heroes/AttributeLine.h"
#include "features/heroes/HeroCommands.h"
#include "features/heroes/KnapsackUnitDetailsDialog.h"
#include "features/heroes/LevelUp.h"
#include "features/heroes/ShowableStats.h"
#include "features/heroes/StrengthLine.h"
#include "features/squad/EditSquadView.h"
#include "foundation/NumberTexts.h"
#include "hero.pb.h"
#include "model/HeroData.h"
#include "model/PlayerData.h"
#include "net/CommandManager.h"
#include "ui/DialogManager.h"
#include "ui/TipManagerDialog.h"
#include "ui/ToolTipHandler.h"
#include "ui/UIUtils.h"

namespace game {

namespace {

// The terms stand in the order of the enum's numbers, which start at 1 here: 1 reads the first
// term and 11 the last. Other numbers would read outside the array, so a new attribute needs its
// term at the matching place.
const char* MeaningOf(HeroDataKey attribute) {
  constexpr const char* Terms[] = {"AttrDesc/ATK",
                                   "AttrDesc/HP",
                                   "AttrDesc/ATKSpeed",
                                   "AttrDesc/MoveSpeed",
                                   "AttrDesc/ATKRange",
                                   "AttrDesc/CritRate",
                                   "AttrDesc/CritDamage",
                                   "AttrDesc/Tenacity",
                                   "AttrDesc/DamageAddition",
                                   "AttrDesc/DamageReduction",
                                   "AttrDesc/SummonLevel"};
  return Terms[static_cast<int>(attribute) - 1];
}

void Explain(ToolTipHandler& tip, const std::string& title, const std::string& text) {
  tip.ToolTipKeyTitle = title;
  tip.ToolTipKeyText = text;
}

// What a card can do, and the way to make it stronger.
class HeroAttributesPage final : public HeroPage {
 public:
  engine::Ref<engine::Localizer> Description, TenText;
  engine::Ref<StrengthLine> Health, Force;
  engine::Ref<engine::ui::Label> LevelText, Price;
  engine::Ref<engine::Localizer> NextLevel;  // what it brings
  engine::Ref<engine::ui::ProgressBar> LevelBar;
  engine::Ref<engine::ui::Grid> Values;
  engine::Ref<engine::SceneObject> ValueTemplate;
  engine::Ref<engine::SceneObject> Training;  // only for the player's own cards
  engine::Ref<engine::ui::Toggle> TenCheck;
  engine::Ref<engine::ui::Button> LevelUpButton;
  engine::Ref<engine::SceneObject> News;  // it can rise, since the player himself has risen
  FIELDS(HeroPage, Description, TenText, Health, Force, LevelText, Price, NextLevel, LevelBar, Values,
         ValueTemplate, Training, TenCheck, LevelUpButton, News)

  // Ten levels at once are chosen anew each time that the dialog opens.
  void OnDisable() override {
    const auto* dialog = Dialog();  // none while it is being built
    // Hiding the page while the dialog still shows keeps the choice; once the dialog no longer
    // shows, it falls back to single levels.
    m_IsTen &= dialog && dialog->IsShowing();
  }
  void Show(const std::shared_ptr<HeroData>& card) override;

  void OnUpTenLevelBtnClick();
  void OnUpgradeLevelBtnClick();
  void OnBattleBtnClick();
  METHODS(HeroPage, OnUpTenLevelBtnClick, OnUpgradeLevelBtnClick, OnBattleBtnClick)

 private:
  void ShowStrength();
  void ShowForce();
  void ShowValues();
  std::string Explanation(HeroDataKey attribute, const char* meaning = nullptr) const;
  void ShowTraining();
  void ShowNextLevel(int steps);
  void Train();
  void Pay(int levels);
  KnapsackUnitDetailsDialog* Dialog() const;
  void OnLevelUp(int levels);
  void ForgetTaps() { m_Taps = 0; }

  // The second pointer remembers whose news has been marked as seen, so that the sign stays on
  // when the page is redrawn.
  std::shared_ptr<HeroData> m_Card, m_CardWithNews;
  bool m_IsTen = false;
  int m_Taps = 0;  // that wait for their level; the first of them is with the server
};

void HeroAttributesPage::Show(const std::shared_ptr<HeroData>& card) {
  // Only a change of card gets here; showing the same one again leaves animations and taps alone.
  // The tap that is with the server must stay counted, since its answer will take it off: of 4
  // taps 1 remains, the answer makes it 0, and nothing is bought for the new card.
  if (std::exchange(m_Card, card) != card) {
    for (const auto& line : {Health, Force}) line->Rest();
    m_Taps = std::min(m_Taps, 1);
  }
  Description->SetTerm(card->UnitProto->UnitDescription);
  ShowStrength();
  ShowValues();
  // Compares the objects, not just the ids: a copy with the same Uuid doesn't count as the
  // player's own.
  bool isOwn = PlayerData::Get().GetPlayerHero(card->Uuid) == card;
  Training->SetActive(isOwn);
  if (isOwn) ShowTraining();
}

// The same length means the same on all cards. It grows by the square root, so that the weak ones can be
// compared, too.
float PartOfBar(float value, float (UnitPrototype::*strength)(int level) const) {
  // Measures against the strongest collectable unit at its highest level. Starting at 1 keeps the
  // division from meeting zero. With a strongest of 10000, a value of 2500 fills half of the bar
  // and 100 still a tenth; the clamp holds back units that exceed the collectable ones.
  float most = 1;
  for (const UnitPrototype& unit : Units)
    if (unit.IsCollectable) most = std::max(most, (unit.*strength)(unit.MaxLevel));
  return std::sqrt(engine::Clamp(value / most, 0, 1));
}

void HeroAttributesPage::ShowStrength() {
  const UnitPrototype& unit = *m_Card->UnitProto;
  const float life = unit.Life(m_Card->Level);
  // The bar takes the unit's bare life at this level, without additions. Extra is the share that
  // they bring: 1000 life at a total rate of 0.15 gives 150.
  Health->Show({.NameTerm = "ATTR/HP",
                .Value = m_Card->HP(),
                .PartOfBar = PartOfBar(life, &UnitPrototype::Life),
                .Extra = engine::RoundToInt(life * m_Card->GetTotalAttrAddPercent(HeroDataKey::HP))});
  Explain(*Health->Tip, "ATTR/HP", Explanation(HeroDataKey::HP));
  ShowForce();
}

// Units that don't strike, such as healers, show the name and number of what they do instead.
void HeroAttributesPage::ShowForce() {
  const float force = m_Card->UnitProto->AttackDamage(m_Card->Level);
  StrengthLine::Data line{
      .Value = engine::RoundToInt(force),
      .PartOfBar = PartOfBar(force, &UnitPrototype::AttackDamage),
      .Extra = engine::RoundToInt(force * m_Card->GetTotalAttrAddPercent(HeroDataKey::Attack))};
  // Sets the name in the line and the tip together. It has to run before the line is shown at the
  // end, or the name would be missing.
  auto show = [&](const char* name, const std::string& explanation) {
    line.NameTerm = name;
    Explain(*Force->Tip, name, explanation);
  };
  switch (m_Card->UnitProto->UnitAttackType) {
    case UnitAttackType::ATTACK:
      show("ATTR/ATK", Explanation(HeroDataKey::Attack));
      break;
    case UnitAttackType::SUMMON:
      // What counts here is a level, and never less than the card's own: a summon level of 3 on a
      // card of level 12 shows 12. Extra is cleared because it was worked out from the damage.
      line.Value = std::max(m_Card->SummonLevel(), m_Card->Level);
      line.Extra = 0;
      show("UI/Knapsack/Info/CallCount", Explanation(HeroDataKey::SummonLevel));
      break;
    case UnitAttackType::HEAL:
      // The number still comes from the attack attribute, so its sources are listed, but under a
      // meaning of its own.
      show("UI/Knapsack/Info/Heal", Explanation(HeroDataKey::Attack, "AttrDesc/Heal"));
      break;
    case UnitAttackType::SHIELD:
      show("UI/Knapsack/Info/Shield", Explanation(HeroDataKey::Attack, "AttrDesc/Shield"));
      break;
  }
  Force->Show(line);
}

// "steady · 1.6", where the number can be compared.
std::string Measured(const std::string& term, float number) {
  return engine::Language::Text(term) + engine::Format(" · {0:0.#}", number);
}

// " · blows 25 %": what a card feels less of by its nature.
std::string Resistances(const UnitPrototype& unit) {
  std::string text;
  // A unit without an entry in the table simply has no resistances to show, and the text stays
  // empty.
  const BuffTablePrototype* nature = BuffTables.Find(unit.BuffTable);
  if (!nature) return text;
  for (const PassiveBuff& buff : nature->Buffs) {
    if (buff.BuffType != BuffType::ResistPhysical && buff.BuffType != BuffType::ResistMagic) continue;
    const char* term =
        buff.BuffType == BuffType::ResistMagic ? "Heroes/Details/Magic" : "Heroes/Details/Blows";
    // The value is a factor with 1 as neutral, so 1.25 is shown as 25 percent.
    text += " · " + engine::Language::Text(term) + " " + UIUtils::Percentage(buff.Value - 1);
  }
  return text;
}

// The role as blessings name it.
const char* TradeOf(UnitRole role) {
  switch (role) {
    case UnitRole::DPS:
      return "RougeLike/UI/BuffAttack";
    case UnitRole::Healer:
      return "RougeLike/UI/BuffTreat";
    case UnitRole::Interceptor:
      return "Heroes/Trade/Interceptor";
    case UnitRole::Linebreaker:
      return "Heroes/Trade/Linebreaker";
    // All roles not named above share this term.
    default:
      return "RougeLike/UI/BuffTank";
  }
}

void HeroAttributesPage::ShowValues() {
  const UnitPrototype& unit = *m_Card->UnitProto;
  struct Line {
    AttributeLine::Data Data;
    std::string Explanation;
  };
  std::vector<Line> lines;
  // For attributes with a key, which gives name, icon and explanation. The empty string fills
  // ValueTerm, so the order here depends on that of the fields in Data.
  auto add = [&](HeroDataKey key, std::string value) {
    lines.push_back({{UIUtils::GetAttrI2NameKey(key), std::move(value), "", UIUtils::GetAttrSpName(key)},
                     Explanation(key)});
  };
  // For lines without an attribute key, which bring their own name, icon and the term that
  // explains them.
  auto addOther = [&](AttributeLine::Data line, std::string explanation) {
    lines.push_back({std::move(line), std::move(explanation)});
  };
  // Adds what the unit has by itself to what the card gains: 0.05 and 0.1 give 0.15 before
  // formatting.
  auto percent = [this](HeroDataKey key, float own = 0) {
    return UIUtils::Percentage(own + m_Card->GetTotalAttrAddPercent(key));
  };
  // Goes behind the attack speed, so towers, which have no such line, don't show it.
  const std::string magic =
      unit.DamageType == DamageType::magic ? " · " + engine::Language::Text("Heroes/Details/Magic") : "";
  const std::string seconds = engine::Format("{0:0.##} s", GetShowableAttackSpeedStat(*m_Card));
  using enum HeroDataKey;
  if (m_Card->IsTower()) {
    addOther({.NameTerm = "Heroes/Details/TrickRests", .Value = seconds, .Icon = "icon-time"},
             "Heroes/Details/TrickRests/Description");
  } else {
    // The two bonuses multiply, as harder and faster blows do: 0.2 and 0.1 make 1.2 × 1.1 = 1.32
    // times the unit's own damage per second.
    const float more =
        (1 + m_Card->GetTotalAttrAddPercent(Attack)) * (1 + m_Card->GetTotalAttrAddPercent(AttackSpeed));
    addOther({.NameTerm = "Heroes/Details/PerSecond",
              .Value = engine::Format("{0:n0}", unit.DPS(m_Card->Level) * more),
              .Icon = "icon-battle"},
             "Heroes/Details/PerSecond/Description");
    add(AttackSpeed, seconds + magic);
  }
  if (unit.UnitAttackType != UnitAttackType::HEAL) {
    const std::string target = UIUtils::GetAttackTargetKey(unit.AttackTarget);
    // The value is given as a term, which the row's localizer turns into words; the same term with
    // a suffix explains it.
    addOther({.NameTerm = "UI/Knapsack/Info/AttackTarget", .ValueTerm = target, .Icon = "icon-aim"},
             target + "/Description");
  }
  add(AttackRange,
      Measured(UIUtils::GetAttackRangeKey(unit.AttackRange), AttackRanges[unit.AttackRange].Range));
  addOther({.NameTerm = "Heroes/Details/Trade", .ValueTerm = TradeOf(unit.UnitRole), .Icon = "icon-squad"},
           "Heroes/Details/Trade/Description");
  add(MoveSpeed, Measured(UIUtils::GetMoveSpeedKey(unit.MoveSpeed), MoveSpeeds[unit.MoveSpeed].Speed));
  add(CritRate, percent(CritRate, unit.CritOdds));
  add(CriticalDamage, percent(CriticalDamage, unit.CritDamageK));
  add(Tenacity, percent(Tenacity));
  add(DamageAddition, percent(DamageAddition));
  add(DamageReduction, percent(DamageReduction) + Resistances(unit));
  if (!m_Card->IsTower())
    addOther({.NameTerm = "UI/Knapsack/Info/Cost",
              .Value = std::to_string(m_Card->SpawnCost()),
              .Icon = "icon-mana"},
             "AttrDesc/cost");
  Values->Show(lines, ValueTemplate, [](AttributeLine& cell, const Line& line) {
    cell.SetData(line.Data);
    Explain(*cell.Get<ToolTipHandler>(), line.Data.NameTerm, line.Explanation);
  });
}

// What it means, and where the card has more of it from.
std::string HeroAttributesPage::Explanation(HeroDataKey attribute, const char* meaning) const {
  using engine::Language;
  std::string text = Language::Text(meaning ? meaning : MeaningOf(attribute));
  const std::pair<const char*, float> sources[] = {
      {"UI/Knapsack/AttrAdd/RelicAdd", m_Card->GetRelicAttrAddPercent(attribute)},
      {"UI/Knapsack/AttrAdd/SkinAdd", m_Card->GetSkinAttrAddPercent(attribute)},
      {"UI/Knapsack/AttrAdd/EquipAdd", m_Card->GetEquipAttrAddPercent(attribute)}};
  // Sources that add nothing are listed, too, so the text has the same three lines for each
  // attribute.
  for (const auto& [term, rate] : sources)
    text += engine::Format("\n{0}: {1}", Language::Text(term), UIUtils::Percentage(rate));
  return text;
}

void HeroAttributesPage::ShowTraining() {
  // Marking the card as seen would make the next redraw find no news. The pointer keeps the sign
  // lit until a level is gained or another card with news takes its place.
  if (LevelUp::IsNews(*m_Card)) {
    m_CardWithNews = m_Card;
    LevelUp::MarkAsSeen(*m_Card);
  }
  News->SetActive(m_CardWithNews == m_Card);
  // Of as many as a tap will bring. Who can't pay for one sees what that would cost.
  LevelUp next(*m_Card);
  engine::ApplyStyle(*LevelUpButton, LevelUp::WhyNotRise(*m_Card).ButtonStyle("button-main"));
  Price->Host()->Parent()->SetActive(!next.IsAtCap());
  // If ten are wanted and the gold covers 4, this gives 4; if it covers none, the lower bound
  // still gives 1, so that there is a price to show.
  auto steps = [&next](bool isTen) { return std::max(next.Affordable(next.Steps(isTen)), 1); };
  TenCheck->Host()->SetActive(!next.IsAtCap());
  TenCheck->SetValue(m_IsTen);
  TenText->SetParameter("Value", std::to_string(steps(true)));
  int64_t price = next.Price(steps(m_IsTen));
  // Up to 9999 the price is written out; from 10000 on it goes through HandleCountNum.
  Price->SetText(price < 10000 ? engine::Format("{0:n0}", price) : HandleCountNum(price, 2));
  Price->SetColor(*engine::Style::FindColor(next.Affordable(1) > 0 ? "GainOnDark" : "LackOnDark"));
  LevelText->SetText(engine::Format("{0} / {1}", m_Card->Level, next.Cap()));
  // Level 30 with a cap of 40 fills 0.75. The lower bound of 1 avoids dividing by a cap of zero.
  LevelBar->SetValue(static_cast<float>(m_Card->Level) / static_cast<float>(std::max(next.Cap(), 1)));
  NextLevel->Host()->SetActive(!next.IsAtCap());
  if (!next.IsAtCap()) ShowNextLevel(steps(m_IsTen));
}

// What the player would pay for.
void HeroAttributesPage::ShowNextLevel(int steps) {
  auto gain = [&](const StrengthLine& line, float (UnitPrototype::*strength)(int level) const) {
    // Rounds each level before subtracting, so that the gain matches the rounded strengths: from
    // 100.4 to 101.6 is 100 to 102, shown as +2, where rounding the difference would say +1.
    auto shownAt = [&](int level) { return engine::RoundToInt((m_Card->UnitProto->*strength)(level)); };
    // Takes the name from the line's label, so ShowStrength has to run before the training is
    // shown, as it does in Show.
    return engine::Format("{0} +{1:n0}", line.LineName->Get<engine::ui::Label>()->Text(),
                          shownAt(m_Card->Level + steps) - shownAt(m_Card->Level));
  };
  NextLevel->SetParameter(
      "Gains", gain(*Health, &UnitPrototype::Life) + " · " + gain(*Force, &UnitPrototype::AttackDamage));
}

void HeroAttributesPage::OnUpTenLevelBtnClick() {
  m_IsTen = TenCheck->Value();
  ShowTraining();
}

// Quick taps add up: each buys a level as soon as the one before it has been answered.
void HeroAttributesPage::OnUpgradeLevelBtnClick() {
  // Only the first tap sends; later ones just raise the counter. Three quick taps count 3, and
  // each answer takes one off and starts the next until 0 is reached.
  if (++m_Taps == 1) Train();
}

void HeroAttributesPage::Train() {
  // A reason against rising is told to the player and drops all waiting taps; otherwise the
  // counter would never be 1 again and the button would stay dead.
  if (LevelUp::WhyNotRise(*m_Card).Tell()) return ForgetTaps();
  LevelUp next(*m_Card);
  const int count = next.Affordable(next.Steps(m_IsTen));
  const int64_t price = next.Price(count), gold = PlayerData::Get().GetAmount(PlayerDataKey::Gold);
  // A single level is bought without asking. With 1000 gold, several levels for 500 are bought at
  // once, too, while 501 leads to the question.
  if (count == 1 || price <= gold / 2) return Pay(count);
  // Several levels at once for more than half of the gold: asks first.
  ForgetTaps();
  // The taps were dropped while the question is open, so a yes counts as one tap again, which
  // OnLevelUp then takes off. The count is kept from the moment of asking, so that what is bought
  // is what the question named.
  auto pay = [this, count] {
    m_Taps = 1;
    Pay(count);
  };
  DialogManager::PopDialog<TipManagerDialog>()->Show(MessageBoxShowBtnType::TWO, "Heroes/Details/MuchGold",
                                                     {this, pay}, nullptr,
                                                     {{"Levels", std::to_string(count)},
                                                      {"Price", engine::Format("{0:n0}", price)},
                                                      {"Gold", engine::Format("{0:n0}", gold)}});
}

// Expects its own tap to be counted in m_Taps already, since OnLevelUp takes one off.
void HeroAttributesPage::Pay(int levels) {
  UpgradeHeroLevelRequest request;
  request.set_herouuid(m_Card->Uuid);
  request.set_count(levels);
  Dialog()->Rising->Play("Pays");
  auto command =
      HeroUpgradeLevelCommand.Send(request, {this, [this, levels](const auto&) { OnLevelUp(levels); }});
  // Without this a failed request would leave the counter above 0, and no later tap would send
  // anything.
  command->CallOnFailure(engine::Bind<&HeroAttributesPage::ForgetTaps>(this));
  CommandManager::Instance()->ShowSpinnerWhenLate(*command);
}

// To the squad that it is in, or to the first one. Whoever is putting one together goes back there.
void HeroAttributesPage::OnBattleBtnClick() {
  const auto* editor = DialogManager::FindDialog<EditSquadView>();
  if (editor && editor->IsShowing()) return Dialog()->CloseDialog();
  // An index below 1 means that the card is in no squad; the bound turns it into squad 1.
  int squad = std::max(PlayerData::Get().GetSquadIndex(m_Card->Uuid), 1);
  DialogManager::ForceDialog<EditSquadView>()->OnInit({BattleType::Story}, squad);
}

// Looked up at each call. OnDisable allows for null; the other callers rely on the page standing
// inside the dialog.
KnapsackUnitDetailsDialog* HeroAttributesPage::Dialog() const {
  return Host()->FindInParents<KnapsackUnitDetailsDialog>();
}

void HeroAttributesPage::OnLevelUp(int levels) {
  // The card has risen, so its news is over.
  m_CardWithNews = nullptr;
  Dialog()->MoreStars->SetActive(levels > 1);
  // Ends the clip that Pay started before the next one plays.
  Dialog()->Rising->Stop();
  Dialog()->Rising->Play("Rises");
  // The two bars follow one another by a short delay instead of growing together.
  constexpr float healthAfter = 0.1f, forceAfter = 0.15f;
  Health->Grow(healthAfter);
  Force->Grow(forceAfter);
  // Takes off the answered tap and goes on with those still waiting. Train checks again each time,
  // since gold and level have changed in between.
  if (--m_Taps > 0) Train();
}

REGISTER(HeroAttributesPage)

}  // namespace

}  // namespace game
