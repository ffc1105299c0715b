/*
 * Keeps the player's relics in step with the server and answers questions about them. Each login
 * hands over the full state, and a relic reward updates the pieces of one relic; both write into
 * m_RelicSuitDic and then announce PlayerDataKey::Relic. The counts and totals further down are
 * worked out from that dictionary on each call, so there is no second figure to keep up to date.
 */
#include "init.pb.h"
#include "model/LoginStep.h"
#include "model/PlayerData.h"
#include "model/Price.h"
#include "model/RelicData.h"
#include "model/RelicPrototype.h"
#include "model/RelicSuitData.h"
#include "model/RelicSuitPrototype.h"
#include "model/RewardData.h"
#include "model/RewardHandler.h"
#include "model/TaskProgress.h"
#include "reward.pb.h"

namespace game {

const LoginStep relics(LoginStep::EachLogin,
                       [](PlayerData& player, const ::Init& state) { player.LoadPlayerRelicData(state); });

static void AddRelic(PlayerData& player, const ::Reward& reward) {
  // The message holds the new total of pieces, not what was added, so it is written over the old
  // one. The task below counts the reward even when no relic came with it.
  if (reward.has_relic()) player.UpdateRelic(reward.relic());
  player.OnUpdateTaskCount({ETaskType::GetRelics, static_cast<int>(reward.rewardcount())});
}

static RewardLook LookOfRelic(const RewardData& reward) {
  constexpr int lastOrdinaryQuality = 9;
  const RelicPrototype& relic = RelicDatas[reward.RewardId];
  return {.Icon = relic.LittleIcon,
          .Name = relic.NameKey,
          .Description = relic.DesKey,
          .Quality = relic.Quality > lastOrdinaryQuality ? RewardLook::Epic : RewardLook::Rare};
}

static int RowOfRelic(const ::Reward& reward) {
  constexpr int lastOrdinaryQuality = 10;
  const RelicPrototype* row = RelicDatas.Find(reward.id());
  const bool isOrdinary = !row || row->Quality <= lastOrdinaryQuality;
  // The row is put together from suit, place and stars. A relic without stars gets its one-star
  // row: suit 3, place 2, quality 0 gives 30201.
  return reward.has_relic() && isOrdinary ? RelicData::GetRelicIDByInfo(reward.relic()) : reward.id();
}

const RewardHandler relic(ERewardType::Relic, {.Add = &AddRelic, .Look = &LookOfRelic, .Row = &RowOfRelic});

// The freshly built suits hold every place, those the server left out with zeros, so a relic
// missing from the message is reset too. Later logins copy the values into the relics already
// there instead of replacing them, so pointers held elsewhere stay good. At() relies on both
// dictionaries being built from the same suit table.
void PlayerData::LoadPlayerRelicData(const ::Init& state) {
  const RelicSuits told = BuildRelicSuits(state.relic());
  if (m_RelicSuitDic.IsEmpty()) m_RelicSuitDic = told;
  for (const auto& [id, suit] : told) {
    for (const auto& [place, relic] : suit->RelicDic) {
      RelicData& known = *m_RelicSuitDic.At(id)->RelicDic.At(place);
      known.Quality = relic->Quality;
      known.Level = relic->Level;
      known.Piece = relic->Piece;
      known.NewPiece = relic->NewPiece;
    }
  }
  RelicResetCount = state.resetreliccount();
  InvokeOnPlayerDataChanged(PlayerDataKey::Relic);
}

// Its reward tells how many pieces the player has then.
void PlayerData::UpdateRelic(const ::RelicInfo& message) {
  auto relic = FindRelic(m_RelicSuitDic, message);
  if (!relic) return;
  relic->UpdateRelicPiece(message);
  InvokeOnPlayerDataChanged(PlayerDataKey::Relic);
}

// A suit counts for each tier it has reached. With suits whose level is 0, 1 and 3, tier 1 reports
// 2, tier 2 reports 1 and tier 3 reports 1. Tiers that no suit has reached are not reported.
void PlayerData::OnUpdateRelicSuitDataCount() {
  for (int tier = 1; tier <= 3; ++tier) {
    int suits = 0;
    for (const auto& [id, suit] : m_RelicSuitDic) suits += suit->GetRelicLevel() >= tier;
    if (suits > 0) OnUpdateTaskCount({ETaskType::ActivateGroupRelics, suits, tier});
  }
  OnUpdateTaskCount({ETaskType::ActivateSingerRelics, GetAllUnlockRelicCount(), 0});
}

int PlayerData::GetAllUnlockRelicCount() const {
  int count = 0;
  for (const auto& [id, suit] : m_RelicSuitDic) count += suit->GetUnLockCount(1);
  return count;
}

// Stars play no part here: a relic counts as soon as it has one old piece, unlocked or not.
int PlayerData::GetAllUnlockAndLockRelicCount() const {
  int count = 0;
  for (const auto& [id, suit] : m_RelicSuitDic)
    for (const auto& [place, relic] : suit->RelicDic) count += relic->Piece > 0;
  return count;
}

int PlayerData::GetAllRelicCount() const {
  int count = 0;
  for (const auto& [id, suit] : m_RelicSuitDic) count += suit->Proto->TotalNum;
  return count;
}

int PlayerData::GetRelicTotalLevel() const {
  int levels = 0;
  for (const auto& [id, suit] : m_RelicSuitDic) levels += suit->GetSuitAllLevel();
  return levels;
}

int PlayerData::GetRelicTotalStar() const {
  int stars = 0;
  for (const auto& [id, suit] : m_RelicSuitDic) stars += suit->GetSuitAllStar();
  return stars;
}

std::vector<int> PlayerData::GetAllUnlockSkill() const {
  std::vector<int> skills;
  for (const auto& [id, suit] : m_RelicSuitDic)
    for (int skill : suit->GetAllUnlockSkill()) skills.push_back(skill);
  return skills;
}

// RelicResetCount is the number of resets made so far, as the last login told it, so this is the
// price of the next one.
Price PlayerData::GetRelicResetCost() const {
  return Price::Rising("RelicReset", RelicResetCount);
}

}  // namespace game
