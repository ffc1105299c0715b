#include "features/profile/PlayerInfoDialog.h"

#include "battle/sim/UnitPrototype.h"
#include "engine/core/Class.h"
#include "engine/core/Format.h"
#include "engine/text/Language.h"
#include "engine/text/Localizer.h"
#include "engine/ui/Label.h"
#include "engine/ui/Layout.h"
#include "engine/ui/ProgressBar.h"
#include "features/campaign/ChapterVideoPrototype.h"
#include "features/profile/ChangePlayerNameDialog.h"
#include "features/profile/ChapterVideoItem.h"
#include "features/profile/PlayerAvatarFrames.h"
#include "foundation/TimeUtils.h"
#include "model/PlayerData.h"
#include "net/PlayerCommands.h"
#include "player.pb.h"
#include "ui/DialogManager.h"
#include "ui/FeatureDoor.h"
#include "ui/PlayerIconCell.h"
#include "ui/TabStrip.h"

namespace game {

namespace {

void OpenAt(PlayerInfoPage page) {
  MyInfoCommand.Send({engine::Nobody, [page](const ::MyInfoResponse& statistics) {
                        DialogManager::PopDialog<PlayerInfoDialog>()->Show(statistics, page);
                      }});
}

const FeatureDoor profile("PlayerInfo", [] { OpenAt(PlayerInfoPage::You); });
const FeatureDoor settings("Settings", [] { OpenAt(PlayerInfoPage::Settings); });

struct Fact {
  const char* Term;
  std::string Value;
  int Rank = 0;  // among all players
};

class FactLine final : public engine::Component {
 public:
  engine::Ref<engine::Localizer> Caption;
  engine::Ref<engine::ui::Label> Value, Rank;
  engine::Ref<engine::SceneObject> RankPlate;
  FIELDS(Component, Caption, Value, Rank, RankPlate)

  void SetData(const Fact& fact) {
    constexpr int lastShown = 9999;
    Caption->SetTerm(fact.Term);
    Value->SetText(fact.Value);
    RankPlate->SetActive(fact.Rank > 0);
    Rank->SetText(fact.Rank > lastShown ? "9999+" : engine::ToText(fact.Rank));
  }
};

REGISTER(FactLine)

std::string PartOf(int part, int all) {
  return engine::Format("{0} / {1}", part, all);
}

std::string NameOf(const std::string& unit) {
  const UnitPrototype* row = Units.Find(unit);
  return engine::Language::Text(row ? row->LocKey : "Unit/Name/human_sm_gouliang");
}

}  // namespace

void PlayerInfoDialog::Show(const ::MyInfoResponse& statistics, PlayerInfoPage page) {
  m_Statistics = std::make_shared<::MyInfoResponse>(statistics);
  Tabs->Choose(static_cast<int>(page));
  OnTab(static_cast<int>(page));
}

void PlayerInfoDialog::OnTab(int page) {
  for (int i = 0; i < Pages->ChildCount(); ++i) Pages->Child(i)->SetActive(i == page);
}

void PlayerInfoDialog::Refresh() {
  if (!m_Statistics) return;
  ShowPlayer();
  ShowBattles();
  Videos->Show(ChapterVideoDatas, FilmTemplate,
               [](ChapterVideoItem& item, const ChapterVideoPrototype& row) { item.SetData(row); });
}

void PlayerInfoDialog::ShowPlayer() {
  PlayerData& player = PlayerData::Get();
  Portrait->SetData(player.PlayerIcon, player.Record<PlayerAvatarFrames>().AvatarFrameId, player.Aid());
  Portrait->SetNameAndLevel(player.Nickname(), player.PlayerLevel());
  Experience->SetValue(player.PlayerLevelProgress());
  const int needed = PlayerData::GetXPToLevelAt(player.PlayerLevel());
  ExperienceText->SetText(needed > 0 ? engine::Format("{0:n0} / {1:n0}", player.PlayerExp(), needed) : "");

  std::vector<Fact> facts{
      {"Profile/Number", engine::ToText(player.Aid())},
      {"Profile/Gallery", PartOf(m_Statistics->pictorialbook(), player.GetAllHeroCount())}};
  if (player.GetAllRelicCount() > 0) {
    facts.push_back({"Profile/Relics", PartOf(player.GetAllUnlockRelicCount(), player.GetAllRelicCount())});
    facts.push_back({"Profile/RelicStars", engine::ToText(player.GetRelicTotalStar())});
    facts.push_back({"Profile/RelicLevels", engine::ToText(player.GetRelicTotalLevel())});
  }
  AboutYou->Show(facts, LineTemplate, [](FactLine& line, const Fact& fact) { line.SetData(fact); });
}

void PlayerInfoDialog::ShowBattles() {
  const ::MyInfoResponse& known = *m_Statistics;
  HistoryTitle->SetParameter("playername", PlayerData::Get().Nickname());
  const int64_t fastest = known.fastestbattletime();  // the first battles are not timed
  const Fact facts[] = {
      {"Profile/Wins", engine::ToText(known.wincount()), known.rankwin()},
      {"Profile/Fastest", fastest > 0 ? TimeUtils::FormatTimeMS(fastest) : "–", known.ranktime()},
      {"Profile/Beaten", engine::ToText(known.killcount()), known.rankkill()},
      {"Profile/Lost", engine::ToText(known.deathcount()), known.rankdeath()},
      {"Profile/Best", NameOf(known.mvpheroid())},
      {"Profile/BeatenMost", NameOf(known.killmostmonsterid())}};
  AboutBattles->Show(facts, LineTemplate, [](FactLine& line, const Fact& fact) { line.SetData(fact); });
}

void PlayerInfoDialog::OnClickChangeNameBtn() {
  DialogManager::PopDialog<ChangePlayerNameDialog>()->SetData();
}

void PlayerInfoDialog::OnClickServeCodeBtn() {
  FeatureDoor::Enter("Invites");
}

REGISTER(PlayerInfoDialog)

}  // namespace game
