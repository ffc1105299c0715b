/*
 * Shows one card out of a list in detail and lets the player leaf through the others. The list and
 * the index in it are the state: OnInit sets them, Turn moves the index, and Refresh draws
 * everything from the card found there. Refresh ends by handing the card to the page of the chosen
 * tab. The buttons act on the current card through the hero commands, except the gift button,
 * which takes the gifts of all kinds at once.
 */
#include "features/heroes/KnapsackUnitDetailsDialog.h"

#include "battle/sim/UnitPrototype.h"
#include "data/SystemPrototype.h"
#include "engine/core/Class.h"
#include "engine/core/Format.h"
#include "engine/text/Language.h"
#include "engine/text/Localizer.h"
#include "engine/tween/ClipPlayer.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"
#include "features/gear/EquipManager.h"
#include "features/heroes/HeroCommands.h"
#include "features/heroes/StarUp.h"
#include "features/heroes/UpgradeStarDialog.h"
#include "hero.pb.h"
#include "model/EquipData.h"
#include "model/HeroData.h"
#include "model/PlayerData.h"
#include "model/Price.h"
#include "model/TakeAll.h"
#include "model/UnLockManager.h"
#include "ui/DialogManager.h"
#include "ui/HeroIconItem.h"
#include "ui/PageMarks.h"
#include "ui/ResTopItem.h"
#include "ui/StarComponent.h"
#include "ui/SwipeToChangePage.h"
#include "ui/TabStrip.h"
#include "ui/UIUtils.h"
#include "ui/UnitPreview.h"

namespace game {

int KnapsackUnitDetailsDialog::GiftDiamonds() {
  constexpr int row = 29;
  return SystemPara(row);
}

// The kinds that the player has owned, less those whose gift he has taken. Owned 3, 5 and 8 with 5
// received leaves 3 and 8.
static std::vector<int> KindsWithGift() {
  const PlayerData& player = PlayerData::Get();
  std::vector<int> kinds = player.HasHeroIdList();
  std::erase_if(kinds, [&](int kind) { return std::ranges::count(player.ReceiveHeroIdList(), kind) > 0; });
  return kinds;
}

// Own cards never show a gift, even if their kind has one; it is offered on the temporary card of
// that kind.
bool KnapsackUnitDetailsDialog::HasGift(const HeroData& card) {
  return card.IsTemp() && std::ranges::count(KindsWithGift(), card.UnitProto->IntBaseUnitId) > 0;
}

// A closed feature is the first reason given, before the rules for the card itself. Refresh styles
// the button by this answer and the tap asks it again.
static Refusal WhyNoStar(const HeroData& card) {
  if (Refusal closed = UnLockManager::WhyNotOpen(FunctionType::UPGRADE)) return closed;
  return StarUp::WhyNotRise(card, PlayerData::Get().PlayerLevel());
}

void KnapsackUnitDetailsDialog::OnInit(Cards cards, int index) {
  m_Cards = std::move(cards);
  m_Index = index;
  m_IsSomebodys = false;
  RefreshSoon();
}

void KnapsackUnitDetailsDialog::OnStart() {
  // A swipe to the left brings the next card, one to the right the one before.
  Leaf->OnSwipeLeftRelease += engine::Bind<&KnapsackUnitDetailsDialog::OnNextBtnClick>(this);
  Leaf->OnSwipeRightRelease += engine::Bind<&KnapsackUnitDetailsDialog::OnLastBtnClick>(this);
}

void KnapsackUnitDetailsDialog::OnInit(std::shared_ptr<HeroData> card) {
  OnInit(Cards{std::move(card)}, 0);
  // Has to follow the other OnInit, which clears the flag. The flag is what tells somebody else's
  // temporary card from a preview.
  m_IsSomebodys = true;
}

bool KnapsackUnitDetailsDialog::IsPreview() const {
  return Hero()->IsTemp() && !m_IsSomebodys;
}

void KnapsackUnitDetailsDialog::Turn(int step) {
  // Stops at both ends instead of going round: with three cards, a step of 1 from index 2 stays at
  // 2.
  m_Index = std::clamp(m_Index + step, 0, static_cast<int>(m_Cards.size()) - 1);
  Refresh();
}

std::string KnapsackUnitDetailsDialog::KindOf(const UnitPrototype& unit) {
  std::string kind;
  // Empty texts are left out together with their separator, so a unit without a race text starts
  // with its rarity and no dot.
  for (const std::string& term :
       {UIUtils::GetTermByRace(unit.Race), engine::Format("UI/Knapsack/Fragment/UnitRarity{0}", unit.Quality),
        UIUtils::GetUnitTypeKey(unit.UnitType)})
    if (const std::string text = engine::Language::Text(term); !text.empty())
      kind += (kind.empty() ? "" : " · ") + text;
  return kind;
}

void KnapsackUnitDetailsDialog::ShowFigure(engine::SceneObject* place, const HeroData& card) {
  // Divides by the unit's own scale, so that all figures are equally large here.
  const float size = (card.IsTower() ? 36 : 84) / card.UnitProto->VisualScale;
  // At a VisualScale of 2, a tower gets 18 and any other card 42.
  place->SetLocalScale({size, size, 1});
  constexpr float belowTheLevel = 1.6f;  // at the card's upper edge
  AddUnitPreview(place, *card.UnitProto, card.NowWearSkinName(), belowTheLevel);
}

void KnapsackUnitDetailsDialog::Refresh() {
  auto card = Hero();
  // Without a card the dialog stays as it is, and the pages are not called.
  if (!card) return;
  const UnitPrototype& unit = *card->UnitProto;
  bool isOwn = PlayerData::Get().GetPlayerHero(card->Uuid) == card;

  HeroName->SetTerm(unit.LocKey);
  People->SetText(KindOf(unit));
  Portrait->SetSpriteName(HeroIconItem::LargePortraitOf(*card));
  ShowFigure(Figure, *card);
  Race->SetSpriteName(unit.RaceIcon());
  Level->SetText(std::to_string(card->Level));
  Stars->SetData(card->Star);

  LockButton->SetActive(isOwn);
  LockIcon->SetColor({1, 1, 1, card->IsLock ? 1 : 0.4f});
  // Hidden at the highest star and for units that cannot evolve. If something else stands in the
  // way, the button stays visible and its style shows the refusal.
  StarButton->SetActive(isOwn && card->Star < HeroData::MaxStar() && unit.CanEvolve != 0);
  ApplyStyle(*StarButton->Get<engine::ui::Button>(), WhyNoStar(*card).ButtonStyle("button-small"));
  Gift->SetActive(HasGift(*card));
  // The sum for every kind still waiting, not just this card's: three kinds at 50 each would show
  // +150. It matches what a tap takes.
  GiftCount->SetText("+" + std::to_string(std::ssize(KindsWithGift()) * GiftDiamonds()));
  // Gifts come in diamonds, so a temporary card shows that purse; other cards show gold. The purse
  // is set anew just when the currency changes.
  const auto currency = card->IsTemp() ? PlayerDataKey::Diamond : PlayerDataKey::Gold;
  if (Purse->Currency != currency) Purse->SetData({currency, 0});
  Marks->Show(m_Index, static_cast<int>(m_Cards.size()));
  Last->SetActive(m_Index > 0);
  Next->SetActive(m_Index + 1 < static_cast<int>(m_Cards.size()));
  auto equip = isOwn ? card->EquipData() : nullptr;
  // The same state in which the gear page offers its wear button: an own card, a piece found, and
  // none worn.
  GearMark->SetActive(equip && equip->IsUnLock && card->WearEquipConfigId == 0);

  // Comes last and keeps the chosen tab, so leafing to another card stays on the same page.
  OnClickTab(Tabs->Chosen());
}

void KnapsackUnitDetailsDialog::OnClickTab(int tab) {
  for (int i = 0; i < Pages->ChildCount(); ++i) Pages->Child(i)->SetActive(i == tab);
  // The tab's number is the child's index, so tabs and pages must stand in the same order and each
  // page needs a HeroPage. Hidden pages are not told of the card; they get it when their tab is
  // chosen.
  Pages->Child(tab)->Get<HeroPage>()->Show(Hero());
}

// The request depends on the flag as it is now. The flag itself turns when the reply reaches
// SetLocked, which also raises the event.
void KnapsackUnitDetailsDialog::OnLockBtnClick() {
  auto card = Hero();
  if (card->IsLock) {
    HeroUnlockRequest request;
    request.set_herouuid(card->Uuid);
    HerounlockCommand.Send(request);
  } else {
    HeroLockRequest request;
    request.set_herouuid(card->Uuid);
    HeroLockCommand.Send(request);
  }
}

void KnapsackUnitDetailsDialog::OnUpgradeStarBtnClick() {
  auto card = Hero();
  // A refusal ends the tap here, with this dialog still open.
  if (WhyNoStar(*card).Tell()) return;
  DialogManager::PopDialog<UpgradeStarDialog>()->OnInit(card);
  CloseDialog();
}

// One tap takes those of all first meetings.
void KnapsackUnitDetailsDialog::OnReceiveDiamondsBtnClick() {
  // The same list that GiftCount is reckoned from, so kinds already received are not asked for
  // again.
  TakeAll(HeroReceiveUnlockRewardCommand, &HeroReceiveUnlockRewardRequest::set_heroid, KindsWithGift());
}

REGISTER(KnapsackUnitDetailsDialog)

}  // namespace game
