/*
 * Shows one city of the guild war beside a list of all cities, and lets the player act on a place
 * in it. Choose and OnPlace only store the choice and ask for a refresh; ShowGuild then draws
 * everything anew from what GuildPvPManager holds. One function, DeedFor, decides what can be done
 * with a place, and the offered place, the button's text and the button's click all follow it. The
 * items of both lists find the dialog among their parents, ask it what is chosen and report clicks
 * to it.
 */
#include "features/guildwar/GvGCityDialog.h"

#include "battle/sim/GvGAuraPrototype.h"
#include "battle/sim/UnitPrototype.h"
#include "engine/core/Class.h"
#include "engine/core/Format.h"
#include "engine/core/Text.h"
#include "engine/scene/Template.h"
#include "engine/text/Language.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "engine/ui/Layout.h"
#include "engine/ui/ProgressBar.h"
#include "engine/ui/Sprite.h"
#include "features/guild/GuildFlagItem.h"
#include "features/guild/GuildJobPrototype.h"
#include "features/guild/GuildManager.h"
#include "features/guildwar/Defenders.h"
#include "features/guildwar/GuildBattleKnapsackDialog.h"
#include "features/guildwar/GuildBattlePvPFormationPrototype.h"
#include "features/guildwar/GuildBattlePvPItemPrototype.h"
#include "features/guildwar/GuildBattleSeleteFormationDialog.h"
#include "features/guildwar/GuildPvPManager.h"
#include "features/guildwar/GuildWarCommands.h"
#include "features/guildwar/GvGSystemPrototype.h"
#include "features/heroes/KnapsackUnitDetailsDialog.h"
#include "features/squad/SquadPlaces.h"
#include "foundation/TimeUtils.h"
#include "guild_pvp.pb.h"
#include "model/HeroData.h"
#include "model/PlayerData.h"
#include "model/RewardHandler.h"
#include "model/RewardManager.h"
#include "ui/Countdown.h"
#include "ui/DialogManager.h"
#include "ui/HeroIconItem.h"
#include "ui/PlayerIconCell.h"
#include "ui/TipDialog.h"
#include "ui/TipManagerDialog.h"
#include "ui/ToolTipHandler.h"
#include "ui/UILoopTitleGrid.h"

namespace game {

namespace {

const GuildPvPManager& War() {
  return GuildPvPManager::Get();
}

// The sort is stable, so cities with equal Sort keep the order of the table: ids 5, 6, 7 with Sort
// 2, 1, 2 come out as 6, 5, 7.
std::vector<int> SortedCities() {
  std::vector<const GvGCityPrototype*> rows = GvGCityDatas.FindAll([](const auto&) { return true; });
  std::ranges::stable_sort(rows, {}, &GvGCityPrototype::Sort);
  std::vector<int> cities;
  for (const GvGCityPrototype* row : rows) cities.push_back(row->Id);
  return cities;
}

class CityTabItem final : public LoopGridBaseItem<int> {
 public:
  engine::Ref<engine::ui::Sprite> Row, City, State;
  engine::Ref<engine::Localizer> CityName;
  engine::Ref<GuildFlagItem> Badge;  // of the guild that holds it
  FIELDS(Component, Row, City, State, CityName, Badge)

  void FillItem(const std::vector<int>& cities, int index) override {
    // The id is kept as well as looked up, because OnClick needs it after the list has filled the
    // cell.
    const GuildCityData city = War().GetGuildCityData(m_City = cities[index]);
    const bool isChosen = Host()->FindInParents<GvGCityDialog>()->City() == m_City;
    Row->SetSpriteName(isChosen ? "row-own" : "row");
    engine::ApplyStyle(*CityName->Get<engine::ui::Label>(), isChosen ? "Title30Plain" : "Title30");
    City->SetSpriteName(city.Icon());
    CityName->SetTerm(city.Proto.Name);
    State->SetSpriteName(city.StateIcon());
    Badge->Host()->SetActive(city.Team() != CityTeam::NPC);
    // A city that no guild holds falls to blue here, which nobody sees, since its badge has just
    // been switched off.
    const ::GuildBattleInfo& holder =
        city.Team() == CityTeam::RED ? War().Round().red() : War().Round().blue();
    Badge->SetData(holder.icon(), holder.iconbg());
  }

  void OnClick() { Host()->FindInParents<GvGCityDialog>()->Choose(m_City); }
  METHODS(Component, OnClick)

 private:
  int m_City = 0;
};

// What helps one side in a city: a thing for a while, or a neighbour.
class BuffIconItem final : public engine::Component {
 public:
  engine::Ref<engine::ui::Sprite> Icon;
  engine::Ref<Countdown> TimeLeft;
  engine::Ref<ToolTipHandler> Tip;
  FIELDS(Component, Icon, TimeLeft, Tip)

  void SetData(const std::string& icon, const std::string& text, int64_t end) {
    Icon->SetSpriteName(icon);
    Tip->ToolTipKeyText = text;
    // An end of 0 means help without a time limit, such as that of neighbours, so no countdown is
    // started for it.
    TimeLeft->Host()->SetActive(end != 0);
    if (end != 0) TimeLeft->ShowUntil(end);
  }
};

// A place for a squad in the city.
class DefArmyItem final : public LoopGridBaseItem<::DefenseFormation> {
 public:
  engine::Ref<engine::ui::Sprite> Row, Kind;
  engine::Ref<engine::SceneObject> Cards, Sheet;  // all that he has, or what hides them
  engine::Ref<engine::SceneObject> Taken;         // somebody fights him already
  engine::Ref<PlayerIconCell> Player;
  engine::Ref<engine::Localizer> Job;
  engine::Ref<engine::ui::Label> Free, Wins;
  FIELDS(Component, Row, Kind, Cards, Sheet, Taken, Player, Free, Job, Wins)

  void FillItem(const std::vector<::DefenseFormation>& places, int index) override {
    const ::DefenseFormation& place = places[index];
    const auto* dialog = Host()->FindInParents<GvGCityDialog>();
    const bool isChosen = dialog->ChosenPlace() == place.teamid(), isFree = place.type() == Defender::None;
    m_Place = place.teamid();
    Row->SetSpriteName(isChosen ? "row-own" : "row");
    engine::ApplyStyle(*Job->Get<engine::ui::Label>(), isChosen ? "Bold26Plain" : "Bold26");
    Free->Host()->SetActive(isFree);
    engine::ApplyStyle(*Free, isChosen ? "Bold30Plain" : "Bold26");
    Player->Host()->SetActive(!isFree);

    const auto cards = CardsIn(place);
    // Only a player's squad gives way to the sheet when IsCityHasForg holds; guards keep their
    // cards in sight.
    const bool isHidden = place.type() == Defender::Squad && War().IsCityHasForg(dialog->City());
    Sheet->SetActive(isHidden);
    Cards->SetActive(!isHidden);
    ShowCards(cards);
    Taken->SetActive(IsEmbattled(place));
    Kind->SetSpriteName(GuildBattlePvPFormationPrototypeDatas[place.gvgformationid()].ArmyIconBg);
    Wins->SetText(place.wincount() > 0 ? engine::Format("×{0}", place.wincount()) : "");
    // A free place takes the way of a player too. Its player cell was switched off above, so the
    // name and picture filled in there are not seen.
    place.type() == Defender::Guard ? ShowGuard(cards) : ShowPlayer(place);
    engine::ApplyStyle(*Player->NameLabel, isChosen ? "Title30Plain" : "Title30");
  }

  void OnClick() { Host()->FindInParents<GvGCityDialog>()->OnPlace(m_Place); }
  METHODS(Component, OnClick)

 private:
  // InPlaces spreads the cards over as many places as Cards has children, and a null means nobody
  // stands there. Such a cell is hidden but keeps its position, so gaps in the formation stay
  // gaps.
  void ShowCards(const std::vector<std::shared_ptr<HeroData>>& cards) {
    const auto inPlaces = InPlaces(cards, Cards->ChildCount());
    for (int i = 0; i < Cards->ChildCount(); ++i) {
      const auto& card = inPlaces[static_cast<size_t>(i)];
      engine::SceneObject* cell = Cards->Child(i);
      cell->SetActive(card != nullptr);
      if (!card) continue;
      cell->Get<HeroIconItem>()->SetData(*card);
      // The handler holds the shared pointer by value, so the hero lives on for the details dialog
      // after the list that filled the cell is gone.
      cell->Get<engine::ui::Button>()->OnClick.Set(
          {this, [card] { DialogManager::PopDialog<KnapsackUnitDetailsDialog>()->OnInit(card); }});
    }
  }
  void ShowPlayer(const ::DefenseFormation& place) {
    // The job is told for numbers from 1 up to this one; with 0 or a greater number its label is
    // hidden.
    constexpr int lastThatIsShown = GuildJob::Deputy;
    Player->SetData(place.icon(), place.avatarframeid(), place.uid());
    Player->SetName(place.name());
    Job->Host()->SetActive(place.profession() > 0 && place.profession() <= lastThatIsShown);
    Job->SetTerm(engine::Format("UI/Guild/job{0}", place.profession()));
  }
  // No player stands behind a guard, so the place borrows the face and name of a unit: the first
  // hero among the cards, or else the first card of any kind. The check against the end comes
  // before the dereference because there may be no cards at all.
  void ShowGuard(const std::vector<std::shared_ptr<HeroData>>& cards) {
    auto hero = std::ranges::find_if(cards, &HeroData::IsHero);
    if (hero == cards.end()) hero = cards.begin();
    const UnitPrototype& leader = hero == cards.end() ? Units[""] : *(*hero)->UnitProto;
    // This has to come before the next line, so that the unit's head is what remains in the icon.
    Player->SetData(1, 1, 0);
    Player->Icon->SetSpriteName(leader.HeadIcon);
    Player->SetName(engine::Language::Text(leader.LocKey));
    Job->Host()->SetActive(true);
    Job->SetTerm("War/City/Guard");
  }

  int m_Place = 0;
};

// What the player can do with a place; nothing, in some.
enum class Deed { None, Defend, Attack, CallBack, SendHome };

// The order of the checks carries the meaning. Free places are settled first, then every other
// place in a city that is not ours is a target, so the rest deals only with our own occupied
// places. Sending a fellow member home takes a smaller permissions number than his: 1 can send
// home 3, but not another 1.
Deed DeedFor(const ::DefenseFormation& place, const GuildCityData& city) {
  if (place.type() == Defender::None) {
    // Before a squad of the winners has moved in, an empty city can be taken by anybody who reaches it.
    const GuildCityData::State state = city.CityState();
    const bool isOpen = state == GuildCityData::Quiet || state == GuildCityData::JustTaken;
    // A city without Info does not count as empty, so it can't be entered on this ground.
    const bool isEmpty = city.Info && city.Info->teamcount() == 0;
    return city.IsOurs() || (isEmpty && isOpen) ? Deed::Defend : Deed::None;
  }
  if (!city.IsOurs()) return Deed::Attack;
  if (place.type() == Defender::Guard) return Deed::None;
  if (place.uid() == PlayerData::Get().Uuid) return Deed::CallBack;
  // Either pointer can be null, for instance if the owner is not found among the members; then
  // nothing is offered.
  const ::GuildMemberInfo* me = GuildManager::Get().MyMemberInfo();
  const ::GuildMemberInfo* owner = GuildManager::Get().FindMember(place.uid());
  return me && owner && owner->permissions() > me->permissions() ? Deed::SendHome : Deed::None;
}

// The first place where the player can attack or defend, if possible one where nobody fights already.
int PlaceToOffer(const std::vector<::DefenseFormation>& places, const GuildCityData& city) {
  // The second choice, with 0 for none, which is also the result if no place can be attacked or
  // defended. If places 1, 2 and 3 can all be attacked and only 1 is embattled, the answer is 2;
  // if all three are, it is 1.
  int embattled = 0;
  for (const ::DefenseFormation& place : places) {
    const Deed deed = DeedFor(place, city);
    if (deed != Deed::Attack && deed != Deed::Defend) continue;
    if (!IsEmbattled(place)) return place.teamid();
    if (embattled == 0) embattled = place.teamid();
  }
  return embattled;
}

}  // namespace

// The flag makes the next ShowGuild scroll the list to the city once; later refreshes leave the
// scrolling to the player.
void GvGCityDialog::SetData(int cityId) {
  Choose(cityId);
  m_IsToFind = true;
}

// Both flags belong to the last city. If m_HasChosen stayed, a place id picked there could pass
// for a pick here whenever this city has a place with the same id; if m_HasAsked stayed, the
// defenders of this city would never be asked for.
void GvGCityDialog::Choose(int cityId) {
  m_City = cityId;
  m_HasChosen = false;
  m_HasAsked = false;
  RefreshSoon();
}

// The flag is set before the reply comes, so that refreshes in the meantime don't send the request
// again.
void GvGCityDialog::Ask() {
  m_HasAsked = true;
  ::GuildPvpCityInfoRequest request;
  request.set_cityid(m_City);
  GetGvGCityInfoCommand.Send(request);
}

void GvGCityDialog::ShowGuild(const ::GuildHallInfo&) {
  if (m_City == 0) return;
  // For a city out of reach the flag stays false, so the question is sent by the first refresh
  // that finds it in reach.
  if (!m_HasAsked && War().IsCityLinkToOurCity(m_City)) Ask();
  const std::vector<int> cities = SortedCities();
  Cities->RefreshData<CityTabItem>(cities);
  if (std::exchange(m_IsToFind, false))
    Cities->MoveToIndex(static_cast<int>(std::ranges::find(cities, m_City) - cities.begin()));
  ShowCity();
  ShowBuffs();
  ShowSquads();
}

void GvGCityDialog::ShowCity() {
  constexpr int points = 4;
  const GuildCityData city = War().GetGuildCityData(m_City);
  Title->SetTerm(city.Proto.Name);
  Picture->SetSpriteName(city.Icon());
  Reward->SetParameter("A1", engine::ToText(GuildPvPManager::ClearingTime()));
  // The city's score goes on the end of a copy of the row's numbers, so that points can be listed
  // like any other reward: Para {7, 1} and a Score of 50 give {7, 1, 50}. They stand before the
  // products.
  std::vector<int> score = GvGSystemDatas[points].Para;
  score.push_back(city.Proto.Score);
  std::vector<RewardData> rewards{RewardData(score)};
  for (const RewardData& product : RewardManager::GetRewardDatas(city.Proto.Products))
    rewards.push_back(product);
  // Each reward becomes its icon's name in brackets and its count, such as "[gem] 30", followed by
  // three spaces that part it from the next; Trim takes off the last ones.
  std::string text;
  for (const RewardData& reward : rewards)
    text += engine::Format("[{0}] {1:n0}   ", RewardHandler::LookOf(reward).Icon, reward.Count);
  Rewards->SetText(engine::Trim(text));

  const std::string state = city.StateIcon();
  State->Host()->SetActive(!state.empty());
  // Below this line city.Info is used without a check, so a city without Info must have no state
  // icon.
  if (state.empty()) return;
  State->SetSpriteName(state);
  State->Get<ToolTipHandler>()->ToolTipKeyText =
      engine::Format("GVGCityDialog/CityState/{0}", static_cast<int>(city.CityState()));
  // When the state ends the dialog refreshes, because DeedFor depends on the state as well as the
  // icon does.
  StateTime->ShowUntil(city.Info->state().endtime(), engine::Bind<&GvGCityDialog::RefreshSoon>(this));
}

// Things that were used here or everywhere. Beside those, the neighbours of the same side help the defenders.
void GvGCityDialog::ShowBuffs() {
  const GuildCityData city = War().GetGuildCityData(m_City);
  struct Buff {
    std::string Icon, Text;
    int64_t End;
  };
  std::vector<Buff> defenders, attackers;
  for (const ::GuildItemBuff& buff : War().Round().itembuff()) {
    // City id 0 stands for a thing that works in all cities.
    const bool isHere = buff.cityid() == 0 || buff.cityid() == m_City;
    if (!isHere || !TimeUtils::IsAhead(buff.endtime())) continue;
    const GuildBattlePvPItemPrototype& item = GuildBattlePvPItemPrototypeDatas[buff.id()];
    // Things of the guild that holds the city help the defenders, and those of anybody else the
    // attackers. Without Info there is no holder to compare with, so they all go to the attackers.
    const bool isDefender = city.Info && city.Info->guildid() == buff.guildid();
    (isDefender ? defenders : attackers).push_back({item.Icon, item.Desc, buff.endtime()});
  }
  // A blue city with two blue neighbours and a red one gets the BuffList of the two blue ones. The
  // check for NPC is needed because two cities without a guild would also compare as equal. The
  // end of 0 keeps the countdown hidden.
  for (int neighbour : city.Proto.ConnectCitys)
    if (city.Team() != CityTeam::NPC && War().GetGuildCityData(neighbour).Team() == city.Team())
      for (int id : GvGCityDatas[neighbour].BuffList)
        defenders.push_back({GvGAuraDatas[id].Icon, GvGAuraDatas[id].Desc, 0});
  auto show = [this](engine::ui::Grid& grid, const std::vector<Buff>& buffs) {
    // The parent is switched rather than the grid, so what surrounds the icons goes away with
    // them.
    grid.Host()->Parent()->SetActive(!buffs.empty());
    grid.Show(buffs, BuffTemplate,
              [](BuffIconItem& cell, const Buff& buff) { cell.SetData(buff.Icon, buff.Text, buff.End); });
  };
  show(*DefendersBuffs, defenders);
  show(*AttackersBuffs, attackers);
  NoBuffs->SetActive(defenders.empty() && attackers.empty());
}

// The counts come from the city's Info and are shown for cities out of reach too; the list of
// places is filled only for a city in reach.
void GvGCityDialog::ShowSquads() {
  const GuildCityData city = War().GetGuildCityData(m_City);
  const int places = city.Proto.MaxCount, squads = city.Info ? city.Info->teamcount() : 0,
            battles = city.Info ? city.Info->battleteamcount() : 0;
  SquadsTitle->SetTerm(city.IsOurs() ? "GvgCityDialog/SelfDeatilBtn" : "GvgCityDialog/EnemyDeatilBtn");
  auto show = [places](engine::ui::ProgressBar& bar, engine::ui::Label& label, int count) {
    // With 3 of 12 places the bar stands at 0.25. The lower bound of 1 keeps a city without places
    // from dividing by zero.
    bar.SetValue(static_cast<float>(count) / static_cast<float>(std::max(places, 1)));
    label.SetText(engine::Format("{0} / {1}", count, places));
  };
  show(*Stationed, *StationedCount, squads);
  show(*Fighting, *FightingCount, battles);

  const bool isInReach = War().IsCityLinkToOurCity(m_City);
  const ::GuildCityInfo& info = War().CacheGuildCityInfo();
  OutOfReach->SetActive(!isInReach);
  std::vector<::DefenseFormation> defenders;
  // The cache may still hold another city while the reply for this one is under way. Comparing the
  // id keeps foreign defenders out, and the list is empty until then.
  if (isInReach && info.id() == m_City) defenders.assign(info.defense().begin(), info.defense().end());
  // Until the player picks, each refresh offers a place anew, so the offer moves on when a fight
  // begins there. His own pick stays as long as the place can be found. This has to be settled
  // before the list is filled, since its items ask for ChosenPlace.
  if (!m_HasChosen || !War().FindDefender(m_City, m_Place)) m_Place = PlaceToOffer(defenders, city);
  Squads->RefreshData<DefArmyItem>(defenders);

  const ::DefenseFormation* chosen = isInReach ? War().FindDefender(m_City, m_Place) : nullptr;
  // Indexed by Deed, so the order must be the same: Attack is 2 and takes "DefArmyItem/Battle". A
  // new deed needs its term at the same position.
  constexpr const char* names[] = {"", "DefArmyItem/Defence", "DefArmyItem/Battle", "DefArmyItem/Evacuate",
                                   "DefArmyItem/ForceEvacuate"};
  const Deed deed = chosen ? DeedFor(*chosen, city) : Deed::None;
  DefenceButton->Host()->SetActive(deed != Deed::None);
  // Only an attack can be refused, so the other deeds take an empty Refusal. Without a chosen
  // place the deed is None, and chosen is not dereferenced.
  ApplyStyle(*DefenceButton,
             (deed == Deed::Attack ? WhyNotAttack(m_City, *chosen) : Refusal()).ButtonStyle("button-main"));
  DefenceButton->Text->Get<engine::Localizer>()->SetTerm(names[static_cast<int>(deed)]);
}

void GvGCityDialog::OnPlace(int placeId) {
  m_Place = placeId;
  m_HasChosen = true;
  RefreshSoon();
}

// The deed is worked out again from the present data, not from what the button last showed,
// because the place may have been taken or left since then.
void GvGCityDialog::OnDefenceButton() {
  const ::DefenseFormation* place = War().FindDefender(m_City, m_Place);
  if (!place) return;
  switch (DeedFor(*place, War().GetGuildCityData(m_City))) {
    case Deed::None:
      return;
    case Deed::Defend:
      return DialogManager::PopDialog<GuildBattleSeleteFormationDialog>()->ShowForDefence(m_City, m_Place);
    case Deed::Attack:
      // If something speaks against the attack, the player is told so and the choice of a squad
      // does not open.
      if (WhyNotAttack(m_City, *place).Tell()) return;
      return DialogManager::PopDialog<GuildBattleSeleteFormationDialog>()->ShowForBattle(m_City, m_Place);
    // Both remove a squad by the same request; they differ only in the button's text.
    case Deed::CallBack:
    case Deed::SendHome:
      return CallBack();
  }
}

// The squad goes only after the player has agreed. The request is filled in before the question
// and copied into the handler, so it still names the same place if another one is chosen
// meanwhile, and needs nothing of the dialog.
void GvGCityDialog::CallBack() {
  ::DeleteGuildPvpCityTeamRequest request;
  request.set_cityid(m_City);
  request.set_cityteamid(m_Place);
  DialogManager::PopDialog<TipManagerDialog>()->Show(
      MessageBoxShowBtnType::TWO, "GVG/Formation/OnRemoveTips",
      {engine::Nobody, [request] { DeleteGuildPvpCityTeamCommand.Send(request); }});
}

void GvGCityDialog::OnItems() {
  DialogManager::PopDialog<GuildBattleKnapsackDialog>();
}

REGISTER(CityTabItem)
REGISTER(BuffIconItem)
REGISTER(DefArmyItem)
REGISTER(GvGCityDialog)

}  // namespace game
