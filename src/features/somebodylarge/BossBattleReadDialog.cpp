/*
 * Shows the boss the player meets next, with its life, stars and size, beside today's ranking and
 * the rewards for ranks. Refresh compares the boss and the number of battles with those last
 * shown, and only a change leads to ShowHero or AskForRanks, so repeated calls neither restart the
 * animation nor ask the server again. The ranks arrive later and also decide whether the sweep
 * button is seen.
 */
#include "features/somebodylarge/BossBattleReadDialog.h"

#include "battle/sim/UnitPrototype.h"
#include "boss.pb.h"
#include "engine/core/Class.h"
#include "engine/core/Format.h"
#include "engine/text/Localizer.h"
#include "engine/tween/TweenPlacement.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"
#include "features/challenges/ChallengeEntry.h"
#include "features/challenges/ChallengeReward.h"
#include "features/challenges/ModeCommands.h"
#include "features/heroes/KnapsackUnitDetailsDialog.h"
#include "features/relics/MonsterRelics.h"
#include "features/somebodylarge/BossBattleActivityKillRewardDialog.h"
#include "features/somebodylarge/BossLevelPrototype.h"
#include "features/somebodylarge/BossRankPrototype.h"
#include "features/somebodylarge/PlayerBoss.h"
#include "foundation/NumberTexts.h"
#include "model/FormationData.h"
#include "model/HeroData.h"
#include "model/PlayerData.h"
#include "rank.pb.h"
#include "ui/Countdown.h"
#include "ui/DialogManager.h"
#include "ui/RankingList.h"
#include "ui/StarComponent.h"
#include "ui/TabStrip.h"

namespace game {

namespace {

constexpr int Today = 1;  // a tab

// Builds a hero from the boss's design row, for display and for the details dialog; it is not one
// of the player's own.
std::shared_ptr<HeroData> HeroOf(int size) {
  const BossLevelPrototype& row = BossLevelDatas[size];
  return HeroData::CreateALocalHeroDataByConfigId(
      {.HeroId = row.Hero, .Level = row.Level, .Star = row.Stars, .Relics = NoRelics()});
}

std::vector<ChallengeReward> RankRewards() {
  std::vector<ChallengeReward> rewards;
  for (const BossRankPrototype& row : BossRankDatas)
    rewards.push_back({.Text = RankText(row.RankPercent), .Rewards = row.Reward01});
  return rewards;
}

}  // namespace

void BossBattleReadDialog::OnEnable() {
  AbstractDialog::OnEnable();
  // No count of battles is -1, so the first Refresh with data after each opening asks for the
  // ranks.
  m_BattlesFought = -1;
}

void BossBattleReadDialog::Refresh() {
  const auto& today = PlayerData::Get().Record<PlayerBoss>().BossActivityData;
  if (!today) return;
  const int size = PlayerBoss::NextBoss(*today);
  // The exchange stores the new size and returns the old one, so ShowHero runs only when the boss
  // has changed.
  if (std::exchange(m_Size, size) != size) ShowHero(size);
  Entry->SetBattle({BattleType::Boss, size});
  TimeLeft->ShowUntil(today->nextresettime());
  if (std::exchange(m_BattlesFought, today->bosscount()) != today->bosscount()) AskForRanks();
}

void BossBattleReadDialog::ShowHero(int size) {
  const auto hero = HeroOf(size);
  Giant->SetSpriteName(hero->HeroIcon() + "-giant");
  HeroName->SetTerm(hero->UnitProto->LocKey);
  // Shows his life, not his level: that would look comparable with those of the squad beside him.
  Life->SetText(HandleCountNum(BossLevelDatas[size].BossHp, 1, true));
  Stars->SetData(hero->Star);

  Size->SetText(engine::ToText(size));
  constexpr int above = 4;  // of the numbers on the tape
  for (int i = 0; i < Sizes->ChildCount(); ++i) {
    // Numbers fall from top to bottom. For size 7, child 0 shows 11, child 4 stays blank because
    // Size shows the 7 itself, and child 5 shows 6. Numbers below 1 or without a row are blank
    // too.
    const int other = size + above - i;
    const bool isThere = other > 0 && other != size && BossLevelDatas.Contains(other);
    Sizes->Child(i)->Get<engine::ui::Label>()->SetText(isThere ? engine::ToText(other) : "");
  }
  constexpr float between = 180, seconds = 0.7f;
  // The tape is set off by 180 first and then slides back to 0, so the new number seems to roll
  // into place.
  Tape->SetLocalPosition({Tape->LocalPosition().x, between, 0});
  engine::TweenPosition::Begin(Tape, seconds, {Tape->LocalPosition().x, 0, 0})->Easing =
      engine::Easing::CubicOut;
}

void BossBattleReadDialog::AskForRanks() {
  RankInfoRequest request;
  request.set_type(::WORLD_BOSS_RANK);
  GetRankInfoCommand.Send(request, {this, [this](const ::RankInfoResponse& reply) {
                                      std::vector<RankEntry> entries;
                                      // Stays 0 if the player is not in the ranking. The sweep
                                      // button then remains hidden, as it does for a score of 0.
                                      double own = 0;
                                      for (const ::RankInfo& rank : reply.rankinfo()) {
                                        RankEntry& entry = entries.emplace_back(rank);
                                        entry.Score =
                                            HandleCountNum(static_cast<int64_t>(rank.score()), 2, true);
                                        entry.Squad = FormationType::BossFormation;
                                        if (rank.uid() == PlayerData::Get().Uuid) own = rank.score();
                                      }
                                      Ranks->Show(std::move(entries));
                                      Entry->SweepButton->SetActive(own > 0);
                                    }});
}

void BossBattleReadDialog::OnTab(int tab) {
  Ranks->Host()->SetActive(tab == Today);
  Rewards->SetActive(tab != Today);
  // The rank rewards come from the design table alone, so they are built when their tab is opened
  // and need no answer from the server.
  if (tab != Today) RewardList->CreateScrollView<ChallengeRewardRow>(RankRewards());
}

void BossBattleReadDialog::OnHero() {
  DialogManager::PopDialog<KnapsackUnitDetailsDialog>()->OnInit(HeroOf(m_Size));
}

void BossBattleReadDialog::OnFirstKills() {
  DialogManager::PopDialog<BossBattleActivityKillRewardDialog>();
}

REGISTER(BossBattleReadDialog)

}  // namespace game
