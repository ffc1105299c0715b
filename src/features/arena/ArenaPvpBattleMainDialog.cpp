#include "features/arena/ArenaPvpBattleMainDialog.h"

#include "arena.pb.h"
#include "engine/core/Class.h"
#include "engine/core/Format.h"
#include "engine/scene/Style.h"
#include "engine/scene/Template.h"
#include "engine/text/Language.h"
#include "engine/text/Localizer.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "engine/ui/Layout.h"
#include "engine/ui/Sprite.h"
#include "features/arena/ArenaChallenges.h"
#include "features/arena/ArenaPrototype.h"
#include "features/arena/ArenaPvPBattleManager.h"
#include "features/arena/ArenaPvpBattleMainDialogRankCell.h"
#include "features/arena/ArenaPvpBattleRankLevelRewardDialog.h"
#include "features/shop/NewShopDialog.h"
#include "features/squad/EditSquadView.h"
#include "model/FormationData.h"
#include "model/PlayerData.h"
#include "model/Price.h"
#include "model/UnLockManager.h"
#include "ui/CostCell.h"
#include "ui/Countdown.h"
#include "ui/DateText.h"
#include "ui/DialogManager.h"
#include "ui/PlayerIconCell.h"
#include "ui/TabStrip.h"
#include "ui/UILoopTitleGrid.h"

namespace game {

namespace {

const ArenaPvPBattleManager& Arena() {
  return PlayerData::Get().Record<ArenaPvPBattleManager>();
}

// A battle of the player's, or for his place while he was away.
class ArenaPvpBattleWarReportDialogReportCell final : public LoopGridBaseItem<::ArenaBattleReport> {
 public:
  engine::Ref<PlayerIconCell> Player;
  engine::Ref<engine::ui::Sprite> Result;
  engine::Ref<engine::Localizer> State;
  engine::Ref<engine::ui::Label> Time, Change;
  engine::Ref<engine::SceneObject> Revenge;
  FIELDS(Component, Player, Result, State, Time, Change, Revenge)

  void FillItem(const std::vector<Data>& reports, int index) override {
    m_Report = reports[index];
    Player->SetData(m_Report.icon(), m_Report.avatarframeid(), m_Report.targetuid());
    Player->SetName(m_Report.name());
    const bool isWon = m_Report.iswin(), isAttack = m_Report.isattack();
    Result->SetSpriteName(isWon ? "icon-dry" : "icon-wet");
    State->SetTerm(isAttack ? isWon ? "Arena/WarReport/AttackSuccess" : "Arena/WarReport/AttackFail"
                   : isWon  ? "Arena/WarReport/Success"
                            : "Arena/WarReport/Fail");
    Time->SetText(DateAndTimeText(m_Report.time()));
    Revenge->SetActive(!isAttack && !isWon && !ArenaPvPBattleManager::IsRobot(m_Report.targetuid()));
    ShowChange();
  }
  void OnRevengeBtnClick() { TakeRevenge(m_Report); }
  METHODS(Component, OnRevengeBtnClick)

 private:
  // In places the smaller number is the better one, in points the larger. Places change only when the
  // attacker has won. Where a victory seems to cost something, the report is of another league, and has
  // places instead of points, or points instead of places.
  void ShowChange() {
    const int places = m_Report.oldrank() - m_Report.newrank();
    const bool hasAttackerWon = m_Report.isattack() == m_Report.iswin();
    const int gain = Arena().IsAtTop() ? -places : hasAttackerWon ? places : 0;
    Change->Host()->SetActive(gain != 0 && (gain > 0) == m_Report.iswin());
    Change->SetText(gain > 0 ? "+" + engine::ToText(gain) : "−" + engine::ToText(-gain));
    Change->SetColor(*engine::Style::FindColor(gain > 0 ? "Gain" : "WaxRed"));
  }

  ::ArenaBattleReport m_Report;
};
REGISTER(ArenaPvpBattleWarReportDialogReportCell)

}  // namespace

void ArenaPvpBattleMainDialog::OnInit() {
  const auto& own = Arena().MyArenaInfo();
  // Players without reports begin at the league's page, which explains the rules.
  Tabs->Choose(Arena().Reports->report().empty() ? LeagueTab : ReportTab);
  OnTab(Tabs->Chosen());
  m_Season = std::max(own.season() - 1, 1);
  Refresh();
  Reports->MoveToIndex(0);
  // From a little above the player.
  constexpr int before = 2;
  Ranks->MoveToIndex(std::max(own.rank() - 1 - before, 0));
}

void ArenaPvpBattleMainDialog::Refresh() {
  ShowRanks();
  ShowLeague();
  ShowClimb();
  const auto& reports = Arena().Reports->report();
  Reports->RefreshData<ArenaPvpBattleWarReportDialogReportCell>({reports.begin(), reports.end()});
  NoReports->SetActive(reports.empty());
  if (GloryPage->IsActive()) OnSetHallOfFameInfo(m_Season);
}

void ArenaPvpBattleMainDialog::ShowRanks() {
  std::vector<std::shared_ptr<const ::ArenaRankInfo>> ranks;
  for (const ::ArenaRankInfo& info : Arena().State->ranklist())
    ranks.push_back(std::make_shared<const ::ArenaRankInfo>(info));
  ranks.push_back(nullptr);  // an empty entry, so that the last rank can be scrolled above the water
  Ranks->RefreshData<ArenaPvpBattleMainDialogRankCell>(std::move(ranks));
}

void ArenaPvpBattleMainDialog::ShowLeague() {
  const auto& own = Arena().MyArenaInfo();
  const auto& times = Arena().State->resettime();
  Emblem->SetSpriteName("league-" + engine::ToText(own.level()));
  LeagueName->SetTerm(ArenaDatas[own.level()].RankName);
  Score->SetTerm(Arena().IsAtTop() ? "Arena/RankLevel/RankIntegralScore" : "Arena/Place");
  Score->SetParameter("Value", engine::ToText(Arena().IsAtTop() ? own.score() : own.rank(), "n0"));
  LeaguePage->Find("Rules")->Get<engine::Localizer>()->SetTerm(
      Arena().IsAtTop()                                    ? "Arena/Rules/Top"
      : own.level() == ArenaPvPBattleManager::TopLevel - 1 ? "Arena/Rules/BelowTop"
                                                           : "Arena/Rules");
  SeasonLeft->ShowUntil(times.seasonstarttime());
  PaydayLeft->ShowUntil(times.starttime());
}

void ArenaPvpBattleMainDialog::ShowClimb() {
  ClimbButton->SetActive(ArenaPvPBattleManager::CanClimb(Arena().MyArenaInfo()));
  ApplyStyle(*ClimbButton->Get<engine::ui::Button>(), Arena().WhyNotClimb().ButtonStyle("button-main"));
  ClimbPrice->Host()->SetActive(ArenaPvPBattleManager::HasClimbsLeft(Arena().MyArenaInfo()));
  ClimbPrice->SetData(ArenaPvPBattleManager::PriceToClimb(Arena().MyArenaInfo()));
}

void ArenaPvpBattleMainDialog::OnTab(int tab) {
  ReportPage->SetActive(tab == ReportTab);
  LeaguePage->SetActive(tab == LeagueTab);
  GloryPage->SetActive(tab == GloryTab);
  RefreshSoon();
}

// The three best of a season.
void ArenaPvpBattleMainDialog::OnSetHallOfFameInfo(int seasonId) {
  m_Season = seasonId;
  const auto& seasons = Arena().Kings->seasonkinginfo();
  auto isThere = [&](int season) {
    return std::ranges::count(seasons, season, &::ArenaSeasonKingInfo::season) > 0;
  };
  SeasonName->SetParameter("Value", engine::ToText(m_Season));
  Earlier->SetActive(isThere(m_Season - 1));
  Later->SetActive(isThere(m_Season + 1));

  const auto season = std::ranges::find(seasons, m_Season, &::ArenaSeasonKingInfo::season);
  std::vector<::ArenaKingInfo> kings;
  if (season != seasons.end()) kings.assign(season->kinginfo().begin(), season->kinginfo().end());
  constexpr size_t places = 3;
  kings.resize(places);
  Kings->Show(
      kings, KingTemplate, [place = 0](engine::SceneObject& row, const ::ArenaKingInfo& king) mutable {
        row.Find("Medal")->Get<engine::ui::Sprite>()->SetSpriteName("place-" + engine::ToText(++place));
        auto* player = row.Find("Player")->Get<PlayerIconCell>();
        constexpr int crown = 1;  // all wear the same frame here
        player->SetData(king.icon(), crown, king.uid());
        player->SetName(king.uid() ? king.name() : engine::Language::Text("Arena/HallOfFameNoHero"));
        if (!king.uid()) player->Icon->SetSpriteName("hero-unknown");
      });
}

// --- Where the buttons lead ---

void ArenaPvpBattleMainDialog::OnShop() {
  constexpr int arenaGoods = 8;
  if (UnLockManager::IsFunctionOpen(FunctionType::SHOP))
    DialogManager::ForceDialog<NewShopDialog>()->SetData(arenaGoods);
}

void ArenaPvpBattleMainDialog::OnRewards() {
  DialogManager::PopDialog<ArenaPvpBattleRankLevelRewardDialog>()->OnInit();
}

// Whoever has never chosen one begins with his first squad, which has stood there so far.
void ArenaPvpBattleMainDialog::OnDefence() {
  PlayerData& player = PlayerData::Get();
  if (player.ArenaDefFormation->MemberUuids().empty())
    player.LoadArenaDefFormation(player.Formation().At(1)->MemberUuids());
  DialogManager::ForceDialog<EditSquadView>()->OnInit({BattleType::BattleInvalid}, 1);
}

void ArenaPvpBattleMainDialog::OnClimb() {
  Climb();
}

REGISTER(ArenaPvpBattleMainDialog)

}  // namespace game
