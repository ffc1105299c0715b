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
#include "features/heroes/StrengthLine.h"
#include "features/shop/NewShopDialog.h"
#include "features/squad/EditSquadView.h"
#include "foundation/GameUtils.h"
#include "hero.pb.h"
#include "model/HeroData.h"
#include "model/PlayerData.h"
#include "model/UnLockManager.h"
#include "net/CommandManager.h"
#include "ui/DialogManager.h"
#include "ui/TipDialog.h"
#include "ui/TipManagerDialog.h"
#include "ui/ToolTipHandler.h"
#include "ui/UIUtils.h"

namespace game {

namespace {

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
                                   "AttrDesc/SummonLevel",
                                   "AttrDesc/AttackTarget",
                                   "AttrDesc/cost"};
  return Terms[static_cast<int>(attribute) - 1];
}

// What a card can do, and the way to make it stronger.
class HeroAttributesPage final : public HeroPage {
 public:
  engine::Ref<engine::Localizer> Description, TenText;
  engine::Ref<StrengthLine> Health, Force;
  engine::Ref<engine::ui::Label> LevelText, Price;
  engine::Ref<engine::ui::ProgressBar> LevelBar;
  engine::Ref<engine::ui::Grid> Values;
  engine::Ref<engine::SceneObject> ValueTemplate;
  engine::Ref<engine::SceneObject> Training;  // only for the player's own cards
  engine::Ref<engine::ui::Toggle> TenCheck;
  engine::Ref<engine::ui::Button> LevelUpButton;
  engine::Ref<engine::SceneObject> News;  // it can rise, since the player himself has risen
  FIELDS(HeroPage, Description, TenText, Health, Force, LevelText, Price, LevelBar, Values, ValueTemplate,
         Training, TenCheck, LevelUpButton, News)

  // Ten levels at once are chosen anew each time.
  void OnEnable() override { m_IsTen = false; }
  void Show(const std::shared_ptr<HeroData>& card) override;

  void OnUpTenLevelBtnClick();
  void OnUpgradeLevelBtnClick();
  void OnBattleBtnClick();
  METHODS(HeroPage, OnUpTenLevelBtnClick, OnUpgradeLevelBtnClick, OnBattleBtnClick)

 private:
  void ShowStrength();
  void ShowForce();
  void ShowValues();
  void Explain(ToolTipHandler& tip, HeroDataKey attribute, const std::string& nameTerm) const;
  void ShowTraining();
  void Train();
  void ExplainCap();
  void OfferGold();
  KnapsackUnitDetailsDialog* Dialog() const;
  void OnLevelUp(int levels);
  void ForgetTaps() { m_Taps = 0; }

  std::shared_ptr<HeroData> m_Card, m_CardWithNews;
  bool m_IsTen = false;
  int m_Taps = 0;  // that wait for their level; the first of them is with the server
};

void HeroAttributesPage::Show(const std::shared_ptr<HeroData>& card) {
  if (std::exchange(m_Card, card) != card) {
    for (const auto& line : {Health, Force}) line->Rest();
    m_Taps = std::min(m_Taps, 1);
  }
  Description->SetTerm(card->UnitProto->UnitDescription);
  ShowStrength();
  ShowValues();
  bool isOwn = PlayerData::Get().GetPlayerHero(card->Uuid) == card;
  Training->SetActive(isOwn);
  if (isOwn) ShowTraining();
}

// The same length means the same on all cards. It grows by the square root, so that the weak ones can be
// compared, too.
float PartOfBar(float value, float (UnitPrototype::*strength)(int level) const) {
  float most = 1;
  for (const UnitPrototype& unit : Units)
    if (unit.IsCollectable) most = std::max(most, (unit.*strength)(unit.MaxLevel));
  return std::sqrt(engine::Clamp(value / most, 0, 1));
}

void HeroAttributesPage::ShowStrength() {
  const UnitPrototype& unit = *m_Card->UnitProto;
  const float life = unit.Life(m_Card->Level);
  Health->Show({.NameTerm = "ATTR/HP",
                .Value = m_Card->HP(),
                .PartOfBar = PartOfBar(life, &UnitPrototype::Life),
                .Extra = engine::RoundToInt(life * m_Card->GetTotalAttrAddPercent(HeroDataKey::HP))});
  Explain(*Health->Tip, HeroDataKey::HP, "ATTR/HP");
  ShowForce();
}

// Not everybody strikes. What others do has a name and a number of its own, to which gear adds nothing.
void HeroAttributesPage::ShowForce() {
  const float force = m_Card->UnitProto->AttackDamage(m_Card->Level);
  StrengthLine::Data line{.Value = engine::RoundToInt(force),
                          .PartOfBar = PartOfBar(force, &UnitPrototype::AttackDamage)};
  auto showSpell = [&](const char* name, const char* meaning) {
    line.NameTerm = Force->Tip->ToolTipKeyTitle = name;
    Force->Tip->ToolTipKeyText = meaning;
  };
  switch (m_Card->UnitProto->UnitAttackType) {
    case UnitAttackType::ATTACK:
      line.NameTerm = "ATTR/ATK";
      line.Extra = engine::RoundToInt(force * m_Card->GetTotalAttrAddPercent(HeroDataKey::Attack));
      Explain(*Force->Tip, HeroDataKey::Attack, line.NameTerm);
      break;
    case UnitAttackType::SUMMON:
      line.NameTerm = "UI/Knapsack/Info/CallCount";
      line.Value = std::max(m_Card->SummonLevel(), m_Card->Level);
      Explain(*Force->Tip, HeroDataKey::SummonLevel, line.NameTerm);
      break;
    case UnitAttackType::HEAL:
      showSpell("UI/Knapsack/Info/Heal", "AttrDesc/Heal");
      break;
    case UnitAttackType::SHIELD:
      showSpell("UI/Knapsack/Info/Shield", "AttrDesc/Shield");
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
  const BuffTablePrototype* nature = BuffTables.Find(unit.BuffTable);
  if (!nature) return text;
  for (const PassiveBuff& buff : nature->Buffs) {
    if (buff.BuffType != BuffType::ResistPhysical && buff.BuffType != BuffType::ResistMagic) continue;
    const char* term =
        buff.BuffType == BuffType::ResistMagic ? "Heroes/Details/Magic" : "Heroes/Details/Blows";
    text += " · " + engine::Language::Text(term) + " " + UIUtils::Percentage(buff.Value - 1);
  }
  return text;
}

void HeroAttributesPage::ShowValues() {
  const UnitPrototype& unit = *m_Card->UnitProto;
  auto percent = [this](HeroDataKey key, float own = 0) {
    return UIUtils::Percentage(own + m_Card->GetTotalAttrAddPercent(key));
  };
  const std::string magic =
      unit.DamageType == DamageType::magic ? " · " + engine::Language::Text("Heroes/Details/Magic") : "";
  using enum HeroDataKey;
  const std::pair<HeroDataKey, AttributeLine::Data> lines[] = {
      {MoveSpeed,
       {"UI/Knapsack/Info/MoveSpeed",
        Measured(UIUtils::GetMoveSpeedKey(unit.MoveSpeed), MoveSpeeds[unit.MoveSpeed].Speed)}},
      {AttackRange,
       {"UI/Knapsack/Info/AttackRange",
        Measured(UIUtils::GetAttackRangeKey(unit.AttackRange), AttackRanges[unit.AttackRange].Range)}},
      {AttackTarget, {"UI/Knapsack/Info/AttackTarget", "", UIUtils::GetAttackTargetKey(unit.AttackTarget)}},
      {AttackSpeed,
       {"UI/Knapsack/Info/AttackSpeed", engine::Format("{0:0.##} s", unit.BaseAttackRate) + magic}},
      {CritRate, {"UI/Knapsack/Info/CriticalRate", percent(CritRate, unit.CritOdds)}},
      {CriticalDamage, {"UI/Knapsack/Info/CriticalDamage", percent(CriticalDamage, unit.CritDamageK)}},
      {Tenacity, {"UI/Knapsack/Info/toughness", percent(Tenacity)}},
      {DamageAddition, {"UI/Knapsack/Info/DamageAdd", percent(DamageAddition)}},
      {DamageReduction, {"UI/Knapsack/Info/DamageReduction", percent(DamageReduction) + Resistances(unit)}},
      {Cost, {"UI/Knapsack/Info/Cost", std::to_string(unit.BaseSpawnCost)}},
  };
  Values->Show(lines, ValueTemplate, [this](AttributeLine& cell, const auto& line) {
    cell.SetData(line.second);
    Explain(*cell.Get<ToolTipHandler>(), line.first, line.second.NameTerm);
  });
}

// What it means, and where the card has more of it from.
void HeroAttributesPage::Explain(ToolTipHandler& tip, HeroDataKey attribute,
                                 const std::string& nameTerm) const {
  using engine::Language;
  tip.ToolTipKeyTitle = nameTerm;
  tip.ToolTipKeyText = Language::Text(MeaningOf(attribute));
  const std::pair<const char*, float> sources[] = {
      {"UI/Knapsack/AttrAdd/RelicAdd", m_Card->GetRelicAttrAddPercent(attribute)},
      {"UI/Knapsack/AttrAdd/SkinAdd", m_Card->GetSkinAttrAddPercent(attribute)},
      {"UI/Knapsack/AttrAdd/EquipAdd", m_Card->GetEquipAttrAddPercent(attribute)}};
  for (const auto& [term, rate] : sources)
    tip.ToolTipKeyText += engine::Format("\n{0}: {1}", Language::Text(term), UIUtils::Percentage(rate));
}

void HeroAttributesPage::ShowTraining() {
  if (LevelUp::IsNews(*m_Card)) {
    m_CardWithNews = m_Card;
    LevelUp::MarkAsSeen(*m_Card);
  }
  News->SetActive(m_CardWithNews == m_Card);
  // Of as many as a tap will bring. Who can't pay for one sees what that would cost.
  LevelUp next(*m_Card);
  engine::ApplyStyle(*LevelUpButton, next.IsAtCap() ? "button-not-yet" : "button-main");
  Price->Host()->Parent()->SetActive(!next.IsAtCap());
  auto steps = [&next](bool isTen) { return std::max(next.Affordable(next.Steps(isTen)), 1); };
  TenCheck->Host()->SetActive(!next.IsAtCap());
  TenCheck->SetValue(m_IsTen);
  TenText->SetParameter("Value", std::to_string(steps(true)));
  int64_t price = next.Price(steps(m_IsTen));
  Price->SetText(price < 10000 ? engine::Format("{0:n0}", price) : GameUtils::HandleCountNum(price, 2));
  Price->SetColor(*engine::Style::FindColor(next.Affordable(1) > 0 ? "GainOnDark" : "LackOnDark"));
  LevelText->SetText(engine::Format("{0} / {1}", m_Card->Level, next.Cap()));
  LevelBar->SetValue(static_cast<float>(m_Card->Level) / static_cast<float>(std::max(next.Cap(), 1)));
}

void HeroAttributesPage::OnUpTenLevelBtnClick() {
  m_IsTen = TenCheck->Value();
  ShowTraining();
}

// However quickly they follow each other, each tap counts once.
void HeroAttributesPage::OnUpgradeLevelBtnClick() {
  if (++m_Taps == 1) Train();
}

void HeroAttributesPage::Train() {
  LevelUp next(*m_Card);
  const int count = next.Affordable(next.Steps(m_IsTen));
  if (next.IsAtCap() || count == 0) {
    ForgetTaps();
    return next.IsAtCap() ? ExplainCap() : OfferGold();
  }
  UpgradeHeroLevelRequest request;
  request.set_herouuid(m_Card->Uuid);
  request.set_count(count);
  Dialog()->Rising->Play("Pays");
  auto command =
      HeroUpgradeLevelCommand.Send(request, {this, [this, count](const auto&) { OnLevelUp(count); }});
  command->CallOnFailure(engine::Bind<&HeroAttributesPage::ForgetTaps>(this));
  CommandManager::Instance()->ShowSpinnerWhenLate(*command);
}

void HeroAttributesPage::OfferGold() {
  if (!UnLockManager::IsFunctionOpen(FunctionType::SHOP))
    return TipDialog::Show("UI/Knapsack/Upgrade/EarnGold");
  constexpr int gold = 7;  // a group of the shop
  DialogManager::PopDialog<TipManagerDialog>()->Show(
      MessageBoxShowBtnType::GO, "UI/Knapsack/Upgrade/UpgradeLevelError",
      [] { DialogManager::PopDialog<NewShopDialog>()->SetData(gold); });
}

// To the squad that it is in, or to the first one.
void HeroAttributesPage::OnBattleBtnClick() {
  int squad = std::max(PlayerData::Get().GetSquadIndex(m_Card->Uuid), 1);
  DialogManager::ForceDialog<EditSquadView>()->OnInit({BattleType::Story}, squad);
}

// The player himself holds it back, or else its stars do, or there is nothing above it.
void HeroAttributesPage::ExplainCap() {
  constexpr int nextTier = 11;
  const UnitPrototype& unit = *m_Card->UnitProto;
  const UnitPrototype* higher = FindUnitPrototype(&unit, std::max(unit.Rarity + 1, nextTier));
  bool isPlayerTooLow = LevelUp(*m_Card).Cap() == PlayerData::Get().PlayerLevel();
  const bool isAtItsTop = m_Card->Level >= m_Card->MaxLevel();
  if (isAtItsTop && (!higher || higher->MaxLevel <= m_Card->Level))
    return TipDialog::Refuse("UI/Knapsack/Upgrade/Highest");
  if (!isAtItsTop || isPlayerTooLow) return TipDialog::Refuse("Error/55");
  TipDialog::Show("AVATAR_FRAME/starlevel",
                  {{"Star", std::to_string(higher->Rarity)}, {"Level", std::to_string(higher->MaxLevel)}});
}

KnapsackUnitDetailsDialog* HeroAttributesPage::Dialog() const {
  return Host()->FindInParents<KnapsackUnitDetailsDialog>();
}

void HeroAttributesPage::OnLevelUp(int levels) {
  m_CardWithNews = nullptr;
  Dialog()->MoreStars->SetActive(levels > 1);
  Dialog()->Rising->Stop();
  Dialog()->Rising->Play("Rises");
  constexpr float healthAfter = 0.1f, forceAfter = 0.15f;
  Health->Grow(healthAfter);
  Force->Grow(forceAfter);
  if (--m_Taps > 0) Train();
}

REGISTER(HeroAttributesPage)

}  // namespace

}  // namespace game
