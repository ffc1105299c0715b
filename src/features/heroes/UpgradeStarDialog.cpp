/*
 * Lets the player choose a card and its helpers from a list of one race, and gives the card a
 * star. The first click picks the card to raise, further clicks fill its places or take cards
 * back. StarUp decides who fits; m_Raised and m_Helpers hold the choice, from which the cells and
 * the places are drawn. OnUpgradeStar sends the choice, and the reply starts Celebrate, which
 * clears it and opens the success dialog.
 */
#include "features/heroes/UpgradeStarDialog.h"

#include "battle/sim/UnitPrototype.h"
#include "engine/audio/PlaySound.h"
#include "engine/core/Class.h"
#include "engine/ui/Layout.h"
#include "features/heroes/CardChoice.h"
#include "features/heroes/CardPlace.h"
#include "features/heroes/OneKeyUpgradeStarDialog.h"
#include "features/heroes/StarCommands.h"
#include "features/heroes/UpgradeSuccessDialog.h"
#include "hero.pb.h"
#include "model/HeroData.h"
#include "model/PlayerData.h"
#include "ui/DialogManager.h"
#include "ui/FeatureDoor.h"
#include "ui/GlassPaneManager.h"
#include "ui/HeroIconItem.h"
#include "ui/StarComponent.h"
#include "ui/TabStrip.h"
#include "ui/TipDialog.h"
#include "ui/TipManagerDialog.h"
#include "ui/UILoopTitleGrid.h"
#include "ui/UnitPreview.h"

namespace game {

using Card = UpgradeStarDialog::Card;

namespace {

// A card to choose from. Those that don't fit are grey.
class UpgradeStarDialogUnitNode final : public LoopGridBaseItem<Card> {
 public:
  engine::Ref<HeroIconItem> Icon;
  engine::Ref<engine::SceneObject> Chosen, Padlock;
  FIELDS(Component, Icon, Chosen, Padlock)

  void FillItem(const std::vector<Card>& datas, int index) override {
    m_Card = datas[index];
    Icon->SetData(*m_Card);
    Padlock->SetActive(m_Card->IsLock);
    OnRefresh();
  }

  // Others have been chosen, or sent back.
  void OnRefresh() {
    Icon->SetGrey(!Dialog().IsLit(m_Card));
    Chosen->SetActive(Dialog().IsChosen(m_Card));
  }

  // A grey card gets just one answer, the first that applies: it can't rise itself, it is
  // occupied, or it doesn't fit.
  void OnClick() {
    if (Dialog().IsLit(m_Card)) return Dialog().OnClickUnit(m_Card);
    if (StarUp::WhyNotRise(*m_Card, PlayerData::Get().PlayerLevel()).Tell()) return;
    if (CardChoice::ExplainOccupation(*m_Card)) return;
    // Only here the squad for the Stairs keeps its cards busy, too.
    TipDialog::Show(StarUp::IsBusy(*m_Card) ? "UI/UpgradeStar/OnStairs" : "UI/UpgradeStar/ErrorTips1");
  }
  METHODS(Component, OnClick)

 private:
  // Looks up the tree, so a cell works only below the dialog.
  UpgradeStarDialog& Dialog() const { return *Host()->FindInParents<UpgradeStarDialog>(); }
  Card m_Card;
};

REGISTER(UpgradeStarDialogUnitNode)

}  // namespace

void UpgradeStarDialog::OnInit(const Card& card) {
  // Must come first: it clears the choice, so that the click below picks this card as the one to
  // raise.
  OnInit(card->UnitProto->Race);
  OnClickUnit(card);
  // Scrolls a long list to the card.
  constexpr int seenAtOnce = 20;
  std::vector<Card> cards = ListedCards();
  auto place = static_cast<int>(std::ranges::find(cards, card) - cards.begin());
  // Goes to the start of the card's line: with 5 in a line, place 23 becomes 20.
  if (std::ssize(cards) > seenAtOnce) Cards->MoveToIndex(place - place % Cards->ItemsInLine);
}

void UpgradeStarDialog::OnStart() {
  // The callbacks are set once and look up the helper when clicked. A filled place sends its
  // helper back through OnClickUnit, an empty one shows a tip.
  for (int place = 0; place < StarUp::Places; ++place)
    Helpers->Child(place)->Get<CardPlace>()->SetClickCB({this, [this, place] {
                                                           if (!m_Helpers[place])
                                                             return TipDialog::Show("Stars/WhereFrom");
                                                           OnClickUnit(m_Helpers[place]);
                                                         }});
}

void UpgradeStarDialog::OnInit(Race race) {
  m_Raised = nullptr;
  m_Helpers = {};
  // The tab has to be set before OnRace, because ListedCards reads the race from it.
  Races->Show(Races->Tabs, static_cast<int>(race));
  OnRace(0);
}

bool UpgradeStarDialog::DoShow() {
  // DoHide leaves the tab at 0, which stands for no race; the list then begins with human.
  if (Races->Chosen() == 0) Races->Show(Races->Tabs, static_cast<int>(Race::human));
  OnRace(0);
  return AbstractDialog::DoShow();
}

void UpgradeStarDialog::DoHide() {
  Success->SetActive(false);
  m_Raised = nullptr;
  m_Helpers = {};
  m_JustRisen = nullptr;
  Races->Show(Races->Tabs, 0);
}

std::vector<Card> UpgradeStarDialog::ListedCards() const {
  std::vector<Card> cards = PlayerData::Get().HeroDic().Values();
  auto race = static_cast<Race>(Races->Chosen());
  std::erase_if(cards, [&](const Card& card) {
    // The card that has just risen stays listed even if it can't rise any further.
    return card->UnitProto->Race != race || (!StarUp::CanRise(*card) && card != m_JustRisen);
  });
  std::ranges::stable_sort(cards, {}, [](const Card& card) {
    // The minus puts high stars and levels first: 6 stars at level 10 come before 5 stars at level
    // 90. Between them, the smaller Sort goes first.
    return std::tuple(-card->Star, card->UnitProto->Sort, -card->Level);
  });
  return cards;
}

// The chosen card stays chosen when another people is listed.
void UpgradeStarDialog::OnRace(int) {
  std::vector<Card> cards = ListedCards();
  // Has to be asked before the next line moves the cards away.
  Empty->SetActive(cards.empty());
  Cards->CreateScrollView<UpgradeStarDialogUnitNode>(std::move(cards));
  ShowPlaces();
}

void UpgradeStarDialog::ShowPlaces() {
  Choose->SetActive(!m_Raised);
  Chosen->SetActive(m_Raised != nullptr);
  if (!m_Raised) return;
  Raised->SetData(*m_Raised);
  NewStars->SetData(m_Raised->Star + 1);
  StarUp next(*m_Raised);
  // As in StarUp::Fits, place 0 wants the same unit and shows its head, while the others want the
  // race and show its icon.
  for (int place = 0; place < StarUp::Places; ++place)
    Helpers->Child(place)->Get<CardPlace>()->SetData(
        m_Helpers[place], place == 0 ? m_Raised->UnitProto->HeadIcon : m_Raised->UnitProto->RaceIcon(),
        next.StarAt(place));
  Helpers->Get<engine::ui::Grid>()->Reposition();
}

// --- Choosing ---

bool UpgradeStarDialog::IsChosen(const Card& card) const {
  return card == m_Raised || std::ranges::count(m_Helpers, card) > 0;
}

// Gives the first empty place that the card fits, or -1. If places 1 and 2 both want 5 stars, the
// first such helper goes to 1, the next to 2. Needs a raised card.
int UpgradeStarDialog::FreePlaceFor(const Card& card) const {
  StarUp next(*m_Raised);
  for (int place = 0; place < StarUp::Places; ++place)
    if (!m_Helpers[place] && next.Fits(*card, place)) return place;
  return -1;
}

bool UpgradeStarDialog::IsLit(const Card& card) const {
  // Holds for helpers, too: a card that can't rise itself is grey and can't be picked.
  if (!StarUp::CanRise(*card)) return false;
  // Chosen cards are let through before the other tests. Otherwise they would turn grey once their
  // place is taken, and couldn't be sent back by a click.
  return !m_Raised || IsChosen(card) || (!StarUp::IsBusy(*card) && FreePlaceFor(card) >= 0);
}

void UpgradeStarDialog::OnClickUnit(const Card& card) {
  if (!m_Raised) {
    m_Raised = card;
    AddUnitPreview(Figure, *card->UnitProto, card->NowWearSkinName());
  } else if (card == m_Raised) {
    m_Raised = nullptr;
    // The helpers were picked to fit this card, so they go with it.
    m_Helpers = {};
  } else if (IsChosen(card)) {
    std::ranges::replace(m_Helpers, card, Card());
  } else if (int place = FreePlaceFor(card); place >= 0) {
    // Where no place is free, the click changes nothing.
    m_Helpers[place] = card;
  }
  // Each choice can change who still fits, so all cells are asked again, not just the clicked one.
  for (auto* cell : Cards->Host()->GetAllInTree<UpgradeStarDialogUnitNode>()) cell->OnRefresh();
  ShowPlaces();
}

// --- The star ---

void UpgradeStarDialog::OnUpgradeStar() {
  if (!m_Raised) return TipDialog::Show("UI/UpgradeStar/ErrorTips3");
  StarUp next(*m_Raised);
  for (int place = 0; place < StarUp::Places; ++place)
    if (next.StarAt(place) > 0 && !m_Helpers[place]) return TipDialog::Show("UI/UpgradeStar/ErrorTips2");

  // An empty place is sent as 0, which is what SendAway reads again from the request.
  auto uuidAt = [this](int place) { return m_Helpers[place] ? m_Helpers[place]->Uuid : 0; };
  HeroSyntheticRequest request;
  request.set_herouuid(m_Raised->Uuid);
  request.set_index1herouuid(uuidAt(0));
  request.set_index2herouuid(uuidAt(1));
  request.set_index3herouuid(uuidAt(2));
  HeroUpgradeStarCommand.Send(request, engine::Bind<&UpgradeStarDialog::OnDone>(this));
}

void UpgradeStarDialog::OnDone(const ::HeroSyntheticResponse& reply) {
  StartRoutine(Celebrate(m_Raised, reply.rewardlist()));
}

// Takes both by value: the routine runs on after OnDone has returned, and OnInit below clears
// m_Raised.
engine::Routine UpgradeStarDialog::Celebrate(Card risen, ::RewardList goldBack) {
  {
    // Lives in the inner scope, so it has ended before the success dialog opens.
    InputBlock block;
    Success->SetActive(true);
    engine::PlaySound("level.up");
    co_await engine::RealSeconds(1.2f);
    Success->SetActive(false);
  }
  // Must be set before OnInit, which builds the list anew; a card that has reached its highest
  // star would be missing there.
  m_JustRisen = risen;
  OnInit(risen->UnitProto->Race);
  DialogManager::PopDialog<UpgradeSuccessDialog>()->OnInit(risen, goldBack);
}

void UpgradeStarDialog::OnOneKeyUpgrade() {
  DialogManager::PopDialog<OneKeyUpgradeStarDialog>()->OnInit(static_cast<Race>(Races->Chosen()));
}

void UpgradeStarDialog::OnRules() {
  DialogManager::PopDialog<TipManagerDialog>()->Show(MessageBoxShowBtnType::ONE, "Stars/Rules");
}

static const FeatureDoor door("UPGRADE", [] { DialogManager::PopDialog<UpgradeStarDialog>(); });

REGISTER(UpgradeStarDialog)

}  // namespace game
