/*
 * Fills the squad picker of the guild war and acts on the squad that is picked. Show keeps the
 * purpose, the city and the place and asks for a refresh; ShowGuild lists one cell for each row of
 * the formation table, and the cells take their squads from GuildPvPManager. A cell's button
 * passes the squad's number to OnSquad, which opens the editor, posts a defender or opens the
 * battle screen.
 */
#include "features/guildwar/GuildBattleSeleteFormationDialog.h"

#include "battle/screen/BattleReadyDialog.h"
#include "battle/sim/GvGAuraPrototype.h"
#include "data/CostPrototype.h"
#include "engine/core/Class.h"
#include "engine/core/Format.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "engine/ui/Layout.h"
#include "engine/ui/Sprite.h"
#include "features/guildwar/GuildBattleBuyFormationPointDialog.h"
#include "features/guildwar/GuildBattlePvPFormationPrototype.h"
#include "features/guildwar/GuildPvPManager.h"
#include "features/guildwar/GuildWarCommands.h"
#include "features/guildwar/GvGSystemPrototype.h"
#include "features/squad/EditSquadView.h"
#include "features/squad/SquadPlaces.h"
#include "foundation/TimeUtils.h"
#include "guild_pvp.pb.h"
#include "model/HeroData.h"
#include "ui/Countdown.h"
#include "ui/DialogManager.h"
#include "ui/HeroIconItem.h"
#include "ui/TipDialog.h"
#include "ui/ToolTipHandler.h"

namespace game {

namespace {

GuildPvPManager& War() {
  return GuildPvPManager::Get();
}

// The rule's value is itself the number of a GvGAura row, whose Desc serves as a tooltip.
std::string DescribeRule(int id) {
  return GvGAuraDatas[WarRule(id)].Desc;
}

class GuildBattleSeleteFormationDialogFormationCell final : public engine::Component {
 public:
  engine::Ref<engine::ui::Label> Title, Wins;
  engine::Ref<engine::ui::Sprite> Kind;
  engine::Ref<engine::Localizer> Strength;  // what the squad is good at
  engine::Ref<engine::SceneObject> Cards, Nobody, Elsewhere, Tired, InTheSwing;
  engine::Ref<Countdown> SwingTime;
  engine::Ref<engine::ui::Button> Choose;
  FIELDS(Component, Title, Wins, Kind, Strength, Cards, Nobody, Elsewhere, Tired, InTheSwing, SwingTime,
         Choose)

  void SetData(const GuildBattlePvPFormationPrototype& row, GuildBattleFormationType type, int city) {
    m_Team = row.Id;
    const ::GuildBattleFormation* team = War().FindTeam(row.Id);
    Title->SetText(War().TitleOf(row.Id));
    const std::vector<int>& color = row.EffectColor;
    if (color.size() == 3) {
      // The table gives colours from 0 to 255 and the outline takes fractions, so 51 becomes 0.2.
      constexpr float full = 255, outline = 4;
      Title->SetOutline({static_cast<float>(color[0]) / full, static_cast<float>(color[1]) / full,
                         static_cast<float>(color[2]) / full},
                        outline);
    }
    Kind->SetSpriteName(row.FormationIcon);
    Strength->SetTerm(row.HaloIds.empty() ? "" : GvGAuraDatas[row.HaloIds[0]].Desc);
    ShowCards();
    // Only an attack passes its city on; 0 tells ShowMarks to show the bonus wherever it was won.
    ShowMarks(team, type == GuildBattleFormationType::Battle ? city : 0);
    // Indexed by GuildBattleFormationType, so the order must follow the enum: DefFormation is 2
    // and gives the defence text.
    constexpr const char* deeds[] = {"", "UI/Common/Change", "DefArmyItem/Defence", "DefArmyItem/Battle"};
    const bool isBusy = team && team->cityid() != 0;
    Elsewhere->SetActive(isBusy);
    Choose->Host()->SetActive(!isBusy);
    // ShowCards has just set Nobody, so it must run before this line; an empty squad offers to be
    // filled whatever the purpose is.
    Choose->Text->Get<engine::Localizer>()->SetTerm(Nobody->IsActiveSelf() ? "War/Squads/GetIn"
                                                                           : deeds[static_cast<int>(type)]);
  }

  void OnChoose() { Host()->FindInParents<GuildBattleSeleteFormationDialog>()->OnSquad(m_Team); }

  // In packs of ten.
  void OnBuyPoints() {
    constexpr int pack = 10;
    const ::GuildBattleFormation* team = War().FindTeam(m_Team);
    if (!team) return;
    // Whole packs only: with a limit of 60 and 35 points left, 25 are missing and 2 packs fit, so
    // the offer stays within the limit.
    const int missing = (GuildBattlePvPFormationPrototypeDatas[m_Team].ActionPoints - team->point()) / pack;
    // One less than the number of prices: six entries and two purchases made leave three.
    const int left = static_cast<int>(CostDatas["GVGActionPoint"].cost.size()) - 1 - team->buycount();
    if (missing < 1) return TipDialog::Show("GVG/Formation/BuyPointError1");
    if (left < 1) return TipDialog::Show("GVG/Formation/BuyPointError2");
    DialogManager::PopDialog<GuildBattleBuyFormationPointDialog>()->OnInit(m_Team, team->buycount(),
                                                                           std::min(missing, left));
  }
  METHODS(Component, OnChoose, OnBuyPoints)

 private:
  void ShowCards() {
    const auto cards = InPlaces(War().SquadOf(m_Team).AllMembers(), Cards->ChildCount());
    for (int i = 0; i < Cards->ChildCount(); ++i) {
      const auto& card = cards[static_cast<size_t>(i)];
      Cards->Child(i)->SetActive(card != nullptr);
      if (card) Cards->Child(i)->Get<HeroIconItem>()->SetData(*card);
    }
    Nobody->SetActive(std::ranges::none_of(cards, [](const auto& card) { return card != nullptr; }));
  }

  // A squad that has won in a city hits harder there, but not when it attacks another one.
  void ShowMarks(const ::GuildBattleFormation* team, int attackedCity) {
    constexpr int tired = 8, swingSeconds = 9, swing = 16;
    const int wins = team ? team->wincount() : 0;
    Tired->SetActive(wins > 0);
    Wins->SetText(engine::Format("×{0}", wins));
    Tired->Get<ToolTipHandler>()->ToolTipKeyText = DescribeRule(tired);
    // The win time is in milliseconds and the rule in seconds: 300 gives 300,000. Without a squad
    // the win time is 0, so the end is long past and the mark stays off.
    const int64_t end = (team ? team->lastwintime() : 0) + WarRule(swingSeconds) * int64_t{1000};
    const bool counts = attackedCity == 0 || (team && team->lastwincityid() == attackedCity);
    InTheSwing->SetActive(counts && TimeUtils::IsAhead(end));
    InTheSwing->Get<ToolTipHandler>()->ToolTipKeyText = DescribeRule(swing);
    SwingTime->ShowUntil(end, {this, [this] { InTheSwing->SetActive(false); }});
  }

  int m_Team = 0;
};

}  // namespace

void GuildBattleSeleteFormationDialog::Show(GuildBattleFormationType type, int cityId, int placeId) {
  m_Type = type;
  m_City = cityId;
  m_Place = placeId;
  RefreshSoon();
}

void GuildBattleSeleteFormationDialog::ShowGuild(const ::GuildHallInfo&) {
  // The type is None until one of the ShowFor methods has run, and there is nothing to choose for
  // yet.
  if (m_Type == GuildBattleFormationType::None) return;
  Squads->Show(GuildBattlePvPFormationPrototypeDatas, SquadTemplate,
               [this](GuildBattleSeleteFormationDialogFormationCell& cell, const auto& row) {
                 cell.SetData(row, m_Type, m_City);
               });
}

void GuildBattleSeleteFormationDialog::OnSquad(int teamId) {
  if (m_Type == GuildBattleFormationType::ChangeFormation || War().SquadOf(teamId).AllMembers().empty()) {
    // An empty squad comes here too, even for a defence or an attack. The editor's id has the
    // squad in second position, where the attack below has the city; the battle mode tells the two
    // forms apart by the last number.
    DialogManager::ForceDialog<EditSquadView>()->OnInit({BattleType::GuildGvg, teamId}, 1);
    return;
  }
  if (m_Type == GuildBattleFormationType::DefFormation) return Defend(teamId);
  CloseDialog();
  DialogManager::ForceDialog<BattleReadyDialog>()->OnInit({BattleType::GuildGvg, m_City, m_Place, teamId});
}

void GuildBattleSeleteFormationDialog::Defend(int teamId) {
  if (!War().SquadOf(teamId).Tower()) return TipDialog::Refuse("UI/Formation/Error2");
  ::AddGuildPvpCityTeamRequest request;
  request.set_cityid(m_City);
  request.set_cityteamid(m_Place);
  request.set_teamid(teamId);
  // The dialog closes on the reply, and the command's own handler records the squad's new place in
  // GuildPvPManager.
  AddGuildPvpCityTeamCommand.Send(request, {this, [this](const auto&) { CloseDialog(); }});
}

REGISTER(GuildBattleSeleteFormationDialogFormationCell)
REGISTER(GuildBattleSeleteFormationDialog)

}  // namespace game
