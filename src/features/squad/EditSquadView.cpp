/*
 * Lets the player put together the squad for one battle from a list of his cards. Changes go
 * straight into the FormationData that Formation() finds, and ShowSquad then draws places and list
 * from it again; m_Cards is only a sorted list for display, with nulls as gaps. Taps and drags
 * both begin in EditSquadUnitComponent and end in OnCard, which takes a member out or lets a card
 * in. OnInit has to come first, as it sets the battle the rest depends on. Changes are saved
 * shortly after the last one, on a pause and on leaving.
 */
#include "features/squad/EditSquadView.h"

#include "battle/modes/BattleMode.h"
#include "battle/sim/UnitPrototype.h"
#include "engine/core/Class.h"
#include "engine/text/Language.h"
#include "engine/text/Localizer.h"
#include "engine/tween/TweenPlacement.h"
#include "engine/ui/Label.h"
#include "engine/ui/Listener.h"
#include "engine/ui/Panel.h"
#include "engine/ui/Sprite.h"
#include "engine/ui/WrapContent.h"
#include "features/heroes/KnapsackUnitDetailsDialog.h"
#include "features/heroes/ShowableStats.h"
#include "features/squad/BattleSquad.h"
#include "features/squad/HeldCard.h"
#include "features/squad/SquadPlaces.h"
#include "model/FormationData.h"
#include "model/HeroData.h"
#include "model/PlayerData.h"
#include "model/PlayerSquads.h"
#include "settings/SettingUtil.h"
#include "ui/DialogManager.h"
#include "ui/FeatureDoor.h"
#include "ui/HeroIconItem.h"
#include "ui/TabStrip.h"
#include "ui/TipDialog.h"
#include "ui/TipManagerDialog.h"

namespace game {

namespace {

// A button for one race, looking chosen while that race filters the list. It finds the view among
// its parents.
class EditSquadRaceTab final : public engine::Component {
 public:
  game::Race Race = game::Race::None;
  FIELDS(Component, Race)

  void UpdateView(game::Race chosen) {
    Get<engine::ui::Sprite>()->SetSpriteName(chosen == Race ? "button-small-chosen" : "button-small");
  }
  void OnClick() { Host()->FindInParents<EditSquadView>()->OnSetRace(Race); }
  METHODS(Component, OnClick)
};

// One of the player's cards, or a free place. A tap takes it in or out, or the player carries it there.
class EditSquadUnitComponent final : public engine::Component {
 public:
  engine::Ref<HeroIconItem> Card;
  engine::Ref<engine::SceneObject> Shade;     // can't join this squad now
  engine::Ref<engine::SceneObject> CheckObj;  // is in it
  engine::Ref<engine::SceneObject> Better;    // than somebody in it, which a red point has told before
  engine::Ref<engine::SceneObject> Free, Glow;
  engine::Ref<engine::Localizer> Purpose;  // of a free place
  engine::Ref<engine::SceneObject> Title;  // of the cards that are not invited, in the place before them
  FIELDS(Component, Card, Shade, CheckObj, Better, Free, Glow, Purpose, Title)

  void SetData(std::shared_ptr<HeroData> hero, bool isInUse = false, bool canJoin = true) {
    // Null makes this a free place and hides the icon. A member is never shaded, even when the
    // squad has no room for another.
    m_Hero = std::move(hero);
    Card->Host()->SetActive(m_Hero != nullptr);
    if (m_Hero) Card->SetData(*m_Hero);
    CheckObj->SetActive(isInUse);
    Shade->SetActive(!isInUse && !canJoin);
  }
  void OnTap() { View()->OnCard(*m_Hero); }
  METHODS(Component, OnTap)

  void OnCreate() override { Touches()->OnPress += engine::Bind<&EditSquadUnitComponent::OnPress>(this); }

 private:
  EditSquadView* View() const { return Host()->FindInParents<EditSquadView>(); }
  // Listens on the card's own object, which SetData hides when there is no hero.
  engine::ui::Listener* Touches() const { return engine::ui::Listener::Of(Card->Host()); }

  void OnPress(engine::SceneObject*, bool isPressed) {
    StopRoutine(m_Lifting);
    if (isPressed) {
      m_Lifting = StartRoutine(Lift(engine::ui::TouchRouter::Get().Current()));
    } else if (Touches()->OnDrag) {
      Touches()->OnDrag.Clear();
      View()->OnDrop(*m_Hero);
    }
  }

  // Lifts the card after a moment. A finger that moves sooner scrolls the list; one that rests opens the
  // card's details; and a slow tap is still a tap.
  engine::Routine Lift(engine::Pin<engine::ui::TouchRecord> touch) {
    constexpr float untilLifted = 0.15f, longestTap = 0.4f;
    co_await engine::RealSeconds(untilLifted);
    // Already dragging after the first wait means that the list is being scrolled, so the card
    // stays and the touch is left alone.
    bool isScrolling = touch->View && touch->IsDragging;
    if (isScrolling) co_return;
    // Who takes the drags keeps them from the list.
    if (View()->OnLift(*m_Hero, *Card, touch))
      Touches()->OnDrag += [](engine::SceneObject*, engine::Vector2) {};
    // Waits for the rest of the 0.4 seconds, that is 0.25 more. A release before that still counts
    // as a click; after it the click is switched off, so that a card carried or held isn't tapped
    // as well.
    co_await engine::RealSeconds(longestTap - untilLifted);
    touch->CanClick = false;
  }

  std::shared_ptr<HeroData> m_Hero;
  engine::RoutineHandle m_Lifting;
};

// The member that has to leave when the card joins; none while there is room. That is the other card of the
// same kind, or else the weakest; of equals, who does the same. The last soldier who stands in the way stays.
std::shared_ptr<HeroData> WhoMakesWay(const FormationData& squad, const HeroData& card) {
  if (squad.HasRoomFor(card)) return nullptr;
  const UnitPrototype& newcomer = *card.UnitProto;
  const auto members = squad.AllMembers();
  const auto guards =
      std::ranges::count_if(members, [](const auto& member) { return member->UnitProto->IsGuard(); });
  auto rank = [&](const HeroData& member) {
    const bool isNeeded = guards == 1 && member.UnitProto->IsGuard() && !newcomer.IsGuard();
    // The lowest tuple leaves. Level comes before stars: level 4 with five stars goes before level
    // 5 with one. The only guard ranks above the rest unless the newcomer is a guard, and false
    // sorts before true, so of equals the one with the same role goes.
    return std::tuple(isNeeded, member.Level, member.Star, member.UnitProto->UnitRole != newcomer.UnitRole);
  };
  std::shared_ptr<HeroData> leaving;
  for (const auto& member : members) {
    // The same kind goes at once, whatever its rank and whoever was found before.
    if (member->UnitProto->BaseUnitId() == newcomer.BaseUnitId()) return member;
    if (member->UnitProto->UnitType == newcomer.UnitType && (!leaving || rank(*member) < rank(*leaving)))
      leaving = member;
  }
  return leaving;
}

// The best first.
auto SortKey(UnitSort sort, const HeroData& card) {
  // The list is sorted in falling order, so the cost is negated to put the cheap ones first: -3
  // comes before -5. Level, stars and Id settle ties.
  int first = sort == UnitSort::Level     ? card.Level
              : sort == UnitSort::Quality ? card.Star
                                          : -card.SpawnCost();
  return std::tuple(first, card.Level, card.Star, card.UnitProto->Id);
}

const FeatureDoor door("Squad",
                       [] { DialogManager::PopDialog<EditSquadView>()->OnInit({BattleType::Story}, 1); });

}  // namespace

void EditSquadView::OnCreate() {
  Cards->OnItem += {this, [this](engine::SceneObject* cell, int index) {
                      const auto& card = m_Cards.at(index);
                      auto* place = cell->Get<EditSquadUnitComponent>();
                      place->SetData(card, card && IsMember(*card), card && CanJoin(*card));
                      place->Better->SetActive(card && m_MarksBetter && IsInvited(*card) &&
                                               BattleSquad::IsBetter(*card, Formation()));
                      // In the list a null is a gap and not a free place, so Free goes off with
                      // the card.
                      place->Free->SetActive(card != nullptr);
                      place->Title->SetActive(index == m_Title);
                    }};
}

void EditSquadView::OnInit(const BattleId& battle, int squad) {
  m_Battle = battle;
  m_WhoStoodBehind.clear();
  Squads->Host()->SetActive(BattleSquad::IsMain(battle));
  m_Race = Race::None;
  // Better cards are pointed out for the story only, and only while the player's setting is on.
  m_MarksBetter = battle.Type == BattleType::Story && SettingUtil::GetBattleReadyIsShowRedPoint() == 1;
  // The tabs come before cards and squad, because Formation() asks them which squad is chosen.
  Squads->Show(BattleSquad::MainTabs(), squad);
  ShowCards();
  ShowSquad();
  auto cards = Formation().AllMembers();
  if (cards.empty()) cards = m_Cards;
  // An empty squad describes the first card of the list instead. When nobody is invited, the gap
  // for the title stands first, and that is null.
  if (!cards.empty() && cards.front()) Describe(*cards.front());
}

FormationData& EditSquadView::Formation() const {
  return BattleSquad::Of(m_Battle, Squads->Chosen());
}

bool EditSquadView::HasManySoldiers() const {
  // More soldiers than a usual squad holds need the other set of places.
  return Formation().Room.Soldiers > SquadRoom().Soldiers;
}

engine::SceneObject& EditSquadView::PlacesOfSquad() const {
  return HasManySoldiers() ? *ManyPlaces : *Places;
}

// The next free one, or that of whoever makes way.
int EditSquadView::PlaceFor(const HeroData& card) const {
  const FormationData& squad = Formation();
  const auto members = squad.AllMembers();
  const auto heroes = static_cast<int>(std::ranges::count_if(members, &HeroData::IsHero));
  if (card.IsTower()) return 0;
  // Place 0 is the tower's, then come the heroes, then the soldiers. With two hero places and one
  // hero the next goes to 2; with both taken it is min(3, 2), again 2.
  if (card.IsHero()) return std::min(heroes + 1, squad.Room.Heroes);
  return 1 + squad.Room.Heroes + static_cast<int>(squad.Soldiers().size());
}

bool EditSquadView::IsMember(const HeroData& card) const {
  return Formation().ContainsUnit(card.Uuid) != -1;
}

bool EditSquadView::IsInvited(const HeroData& card) const {
  return BattleSquad::IsInvited(m_Battle, card);
}

bool EditSquadView::CanJoin(const HeroData& card) const {
  // A single place counts even when taken, as it is clear who would leave. This decides about
  // shade and lifting only: a tap on a card for a full row still reaches Welcome, which asks.
  return IsInvited(card) && (Formation().HasRoomFor(card) || Formation().PlacesFor(card) == 1);
}

// As many columns as there is room for.
void EditSquadView::FitCards() {
  constexpr float margin = 4;
  m_Room = Cards->Host()->FindInParents<engine::ui::Panel>()->ViewSize();
  // 530 wide with cells of 100 gives 5 columns. At least one is kept, since ListCards divides by
  // this number.
  Cards->ItemsInLine = std::max(static_cast<int>(m_Room.x / Cards->CellWidth), 1);
  // Measured between the centres of the outer columns: five cells of 100 span 400, so the first
  // stands at -200.
  float width = Cards->CellWidth * static_cast<float>(Cards->ItemsInLine - 1);
  Cards->Host()->SetLocalPosition({-width / 2, (m_Room.y - Cards->CellHeight) / 2 - margin, 0});
}

void EditSquadView::OnUpdate() {
  // FitCards notes the size it worked with, so a change of the window lays the cards out once and
  // not at every update.
  if (m_Room != Cards->Host()->FindInParents<engine::ui::Panel>()->ViewSize()) ShowCards();
}

// From the card's details he comes back with other numbers. What is under his finger stays there.
void EditSquadView::Refresh() {
  // ShowSquad would put down the card he is carrying, so the refresh waits until his hand is
  // empty.
  if (Held->Host()->IsActiveSelf()) return RefreshSoon();
  ListCards();
  ShowSquad();
  if (auto card = PlayerData::Get().GetPlayerHero(m_Described)) Describe(*card);
}

void EditSquadView::ShowCards() {
  // The columns must be known first: ListCards fills up lines by them.
  FitCards();
  ListCards();
  Cards->ShowItems(static_cast<int>(m_Cards.size()), engine::ui::WrapContent::Place::Beginning);
}

// Towers, heroes and soldiers, each in the chosen order; then those who must stay at home, in lines of their
// own.
void EditSquadView::ListCards() {
  constexpr const char* Orders[] = {"UI/Formation/SortByLevel", "UI/Formation/SortByStar",
                                    "UI/Formation/SortByCost"};
  SortDesText->SetTerm(Orders[static_cast<int>(m_Sort)]);
  for (auto* tab : RaceTabs->GetAllInTree<EditSquadRaceTab>()) tab->UpdateView(m_Race);

  m_Cards.clear();
  for (const auto& [uuid, card] : PlayerData::Get().HeroDic())
    if (m_Race == Race::None || card->UnitProto->Race == m_Race) m_Cards.push_back(card);
  std::ranges::stable_sort(m_Cards, std::greater(), [this](const auto& card) {
    int kind = card->IsTower() ? 2 : card->IsHero() ? 1 : 0;
    return std::tuple(IsInvited(*card), kind, SortKey(m_Sort, *card));
  });
  // The sort has put the invited in front, so the first one who isn't begins the rest.
  auto others = std::ranges::find_if(m_Cards, [this](const auto& card) { return !IsInvited(*card); });
  m_Title = -1;
  if (others != m_Cards.end()) {
    const int invited = static_cast<int>(others - m_Cards.begin()), line = Cards->ItemsInLine;
    // Rounds up to the start of a line. With 7 invited in lines of 5 the title stands at 10, and
    // 10 - 7 + 1 = 4 nulls fill places 7 to 10; the others follow from 11.
    m_Title = (invited + line - 1) / line * line;
    m_Cards.insert(others, m_Title - invited + 1, nullptr);
  }
}

void EditSquadView::ShowSquad() {
  Held->PutDown();
  const SquadRoom& room = Formation().Room;
  const engine::SceneObject& places = PlacesOfSquad();
  Places->SetActive(!HasManySoldiers());
  ManyPlaces->SetActive(HasManySoldiers());
  auto members = InPlaces(Formation().AllMembers(), places.ChildCount(), room.Heroes > 0);
  for (int i = 0; i < places.ChildCount(); ++i) {
    auto* place = places.Child(i)->Get<EditSquadUnitComponent>();
    place->SetData(members[static_cast<size_t>(i)]);
    place->Purpose->SetTerm(i == 0             ? "UI/Knapsack/Type/Tower"
                            : i <= room.Heroes ? "UI/Knapsack/Type/Hero"
                                               : "UI/Knapsack/Type/Unit");
  }
  // The list is drawn again as well, since its check marks and shades depend on who is in the
  // squad.
  Cards->ShowItems(static_cast<int>(m_Cards.size()));

  int fighters = 0, cost = 0;
  for (const auto& card : members) {
    // The tower and free places don't count for the average. It is a whole number, rounded down:
    // costs of 3, 4 and 4 show 3. An empty squad divides by 1.
    if (!card || card->IsTower()) continue;
    ++fighters;
    cost += card->SpawnCost();
  }
  AverageCost->SetText(std::to_string(cost / std::max(fighters, 1)));
}

void EditSquadView::OnDetails() {
  // Only the Uuid is kept, so the card is looked up again and shows its present numbers; if it is
  // gone, nothing opens.
  if (auto card = PlayerData::Get().GetPlayerHero(m_Described))
    DialogManager::PopDialog<KnapsackUnitDetailsDialog>()->OnInit(card);
}

void EditSquadView::Describe(const HeroData& card) {
  m_Described = card.Uuid;
  CardName->SetTerm(card.UnitProto->LocKey);
  CardText->SetTerm(card.UnitProto->UnitDescription);
  CardHealth->SetText(HealthInBattle(card));
  CardForce->SetText(DamageInBattle(card));
  CardCost->SetText(std::to_string(card.SpawnCost()));
}

void EditSquadView::OnSquad(int squad) {
  // The tabs count from 1, the index from 0.
  PlayerData::Get().Record<PlayerSquads>().CurrentPlayerSquadIndex = squad - 1;
  // The remembered neighbours belong to the squad he has just left.
  m_WhoStoodBehind.clear();
  ShowSquad();
}

void EditSquadView::OnSetRace(Race race) {
  // A second tap on the chosen race shows all of them again.
  m_Race = race == m_Race ? Race::None : race;
  ShowCards();
}

void EditSquadView::CycleSortRight() {
  // Must equal the number of names in ListCards, which the order indexes; after the last comes the
  // first.
  constexpr int orders = 3;
  m_Sort = static_cast<UnitSort>((static_cast<int>(m_Sort) + 1) % orders);
  ShowCards();
}

void EditSquadView::OnCard(const HeroData& card) {
  Describe(card);
  // The save comes a second later, so it can be asked for before the change is made. A swap that
  // waits for an answer asks again by itself.
  SaveSoon();
  FormationData& squad = Formation();
  if (IsMember(card)) {
    // Noted before the card goes, while its neighbour can still be found. If B is taken out of A,
    // B, C, then C is kept, and a second tap puts B back before C.
    m_WhoStoodBehind[card.Uuid] = squad.WhoStandsBehind(card.Uuid);
    squad.RemoveUnitFromArmy(card.Uuid);
  } else if (IsInvited(card)) {
    Welcome(card);
  } else {
    TipDialog::Show(BattleMode::Of(m_Battle.Type).StaysHome);
  }
  ShowSquad();
}

void EditSquadView::Welcome(const HeroData& card) {
  const auto leaving = WhoMakesWay(Formation(), card);
  if (!leaving) return Formation().AddBefore(m_WhoStoodBehind[card.Uuid], card.Uuid);
  // Holds the two ids and not the cards, because the answer may come long after this call has
  // ended.
  auto swap = [this, newcomer = card.Uuid, former = leaving->Uuid] {
    Formation().Replace(former, newcomer);
    SaveSoon();
    ShowSquad();
  };
  auto nameOf = [](const HeroData& hero) { return engine::Language::Text(hero.UnitProto->LocKey); };
  const bool isOnlyOne = Formation().PlacesFor(card) == 1;
  // For a single place the choice is plain unless he would lose levels: 8 replaces 8 at once with
  // a note, while 7 for 8 is asked about first.
  if (isOnlyOne && leaving->Level <= card.Level) {
    TipDialog::Show("Squad/OnlyOne", {{"New", nameOf(card)}, {"Old", nameOf(*leaving)}});
    return swap();
  }
  DialogManager::PopDialog<TipManagerDialog>()->Show(MessageBoxShowBtnType::TWO, "Squad/Swap", {this, swap},
                                                     nullptr,
                                                     {{"New", nameOf(card)},
                                                      {"NewLevel", std::to_string(card.Level)},
                                                      {"Old", nameOf(*leaving)},
                                                      {"OldLevel", std::to_string(leaving->Level)}});
}

// --- Carried by the finger ---

bool EditSquadView::OnLift(const HeroData& card, HeroIconItem& from,
                           engine::Pin<engine::ui::TouchRecord> touch) {
  Describe(card);
  // A member may always be lifted, to be carried out. False leaves the drag to the list.
  if (!IsMember(card) && !CanJoin(card)) return false;
  Held->Lift(card, from, std::move(touch));
  if (!IsMember(card)) ShowWelcome(PlaceFor(card));
  return true;
}

// The place that waits for the card glows; in a single row the others make way. None: all is as before.
void EditSquadView::ShowWelcome(int waiting) {
  constexpr float seconds = 0.12f, way = 12;
  const engine::SceneObject& places = PlacesOfSquad();
  for (int i = 0; i < places.ChildCount(); ++i) {
    engine::SceneObject* place = places.Child(i);
    place->Get<EditSquadUnitComponent>()->Glow->SetActive(i == waiting);
    if (HasManySoldiers()) continue;
    float y = waiting < 0 || i == waiting ? 0 : -way;
    // The height is set and not added to, so repeated calls don't push the places further; at rest
    // it is 0.
    engine::TweenPosition::Begin(place, seconds, {place->LocalPosition().x, y, 0});
  }
}

void EditSquadView::OnDrop(const HeroData& card) {
  ShowWelcome(-1);
  const auto& touches = engine::ui::TouchRouter::Get();
  engine::Vector2 place = touches.PlaceIn(SquadArea);
  bool isInSquad = place.x >= 0 && place.x <= 1 && place.y >= 0 && place.y <= 1;
  // Nothing changes when the finger only rested, or when the card was let go on the side it came
  // from. A member dropped outside, or another card dropped inside, goes on to OnCard, which turns
  // its membership round.
  if (!touches.Current()->IsDragging || isInSquad == IsMember(card)) return Held->FlyHome();
  m_WhoStoodBehind.erase(card.Uuid);  // it goes where a place glows
  OnCard(card);
}

// --- Keeping it ---

void EditSquadView::OnBackButton() {
  // Cleared first, so that the delayed save doesn't send the same again. The window closes only
  // when Save calls back.
  m_HasChanges = false;
  BattleSquad::Save(m_Battle, engine::Bind<&EditSquadView::CloseDialog>(this));
}

// The game may end while this window is open.
void EditSquadView::SaveSoon() {
  m_HasChanges = true;
  // Each change starts the wait anew: taps at 0, 0.6 and 0.9 seconds end in one save at 1.9.
  StopRoutine(m_Saving);
  m_Saving = StartRoutine(SaveLater());
}

engine::Routine EditSquadView::SaveLater() {
  constexpr float afterTheLastChange = 1;
  co_await engine::RealSeconds(afterTheLastChange);
  SaveChanges();
}

// He is still choosing: what can't be saved yet waits. A squad of the war is changed only after a question.
void EditSquadView::SaveChanges() {
  // The refusal is only looked at and not told, so he isn't disturbed. The mark stays, and the
  // next change or a pause tries again.
  if (!m_HasChanges || m_Battle.Type == BattleType::GuildGvg || BattleSquad::WhyNotSave(m_Battle)) return;
  m_HasChanges = false;
  BattleSquad::Save(m_Battle, nullptr);
}

void EditSquadView::OnPause(bool isPaused) {
  // The game may not live to the end of the wait, so what is pending is saved now.
  if (isPaused) SaveChanges();
}

REGISTER(EditSquadRaceTab)
REGISTER(EditSquadUnitComponent)
REGISTER(EditSquadView)

}  // namespace game
