#pragma once

#include "battle/sim/BattleId.h"
#include "engine/ui/TouchRouter.h"
#include "engine/ui/Widgets.h"
#include "ui/AbstractDialog.h"

namespace game {

class HeldCard;
class HeroIconItem;
class TabStrip;
enum class Race : int;
struct FormationData;
struct HeroData;

enum class UnitSort { Level, Quality, Cost };

// Where the player puts the squads of the story together, or the one of another kind of battle. A tap takes a
// card in or out; it is kept when he leaves.
class EditSquadView final : public AbstractDialog {
 public:
  void OnInit(const BattleId& battle, int squad);

  engine::Ref<TabStrip> Squads;
  engine::Ref<engine::SceneObject> RaceTabs;
  engine::Ref<engine::Localizer> SortDesText;
  engine::Ref<engine::ui::WrapContent> Cards;
  // The tower, the hero and the soldiers of the squad; those of one with many soldiers.
  engine::Ref<engine::SceneObject> Places, ManyPlaces;
  engine::Ref<engine::ui::Widget> SquadArea;  // where a card is dropped to join them
  engine::Ref<HeldCard> Held;
  // The card that was touched last, and what the squad costs.
  engine::Ref<engine::Localizer> CardName, CardText;
  engine::Ref<engine::ui::Label> CardHealth, CardForce, CardCost, AverageCost;
  FIELDS(AbstractDialog, Squads, RaceTabs, SortDesText, Cards, Places, ManyPlaces, SquadArea, Held,
         CardName, CardText, CardHealth, CardForce, CardCost, AverageCost)

  void OnSquad(int squad);
  void CycleSortRight();
  void OnDetails();  // opens all there is to know of the card that was touched last
  void OnBackButton();
  METHODS(AbstractDialog, OnSquad, CycleSortRight, OnDetails, OnBackButton)

  // For its cells. The same race once more shows all of them again.
  void OnSetRace(Race race);
  void OnCard(const HeroData& card);
  // False for a card that can't go anywhere.
  bool OnLift(const HeroData& card, HeroIconItem& from, engine::Pin<engine::ui::TouchRecord> touch);
  void OnDrop(const HeroData& card);

  void OnCreate() override;
  void OnUpdate() override;
  void Refresh() override;
  void OnBackPressed() override { OnBackButton(); }
  void OnPause(bool isPaused) override;
  void DoHide() override { SaveChanges(); }

 private:
  FormationData& Formation() const;
  bool HasManySoldiers() const;
  engine::SceneObject& PlacesOfSquad() const;
  int PlaceFor(const HeroData& card) const;
  bool IsMember(const HeroData& card) const;
  bool IsInvited(const HeroData& card) const;
  bool CanJoin(const HeroData& card) const;
  void FitCards();
  void ShowCards();  // from the first one on
  void ListCards();
  void ShowSquad();
  void ShowWelcome(int waiting);
  // Puts a card into the squad. If a stronger card, or one of several, would have to leave for it, asks
  // first.
  void Welcome(const HeroData& card);
  void Describe(const HeroData& card);
  void SaveSoon();
  engine::Routine SaveLater();
  void SaveChanges();

  BattleId m_Battle;
  Race m_Race{};
  UnitSort m_Sort = UnitSort::Level;
  std::vector<std::shared_ptr<HeroData>> m_Cards;  // none where the list has a gap
  int64_t m_Described = 0;                         // the uuid of the card that was touched last
  std::map<int64_t, std::vector<int64_t>> m_WhoStoodBehind;  // each card that he has taken out, at that time
  bool m_MarksBetter = false;
  int m_Title = -1;           // the place of the title among them
  engine::Vector2 m_Room{0};  // that they were laid out for
  bool m_HasChanges = false;
  engine::RoutineHandle m_Saving;
};

}  // namespace game
