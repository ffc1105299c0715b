#include "features/arena/ArenaChallenges.h"

#include "arena.pb.h"
#include "battle.pb.h"
#include "battle/screen/BattleReadyDialog.h"
#include "features/arena/ArenaCommands.h"
#include "features/arena/ArenaPvPBattleManager.h"
#include "features/arena/Duel.h"
#include "features/relics/MonsterRelics.h"
#include "model/FormationData.h"
#include "model/HeroData.h"
#include "model/PlayerData.h"
#include "model/Price.h"
#include "player.pb.h"
#include "ui/DialogManager.h"
#include "ui/TipDialog.h"
#include "ui/TipManagerDialog.h"

namespace game {

namespace {

ArenaPvPBattleManager& Arena() {
  return PlayerData::Get().Record<ArenaPvPBattleManager>();
}

void Prepare(const BattleId& battle, ArenaRival rival) {
  Arena().Rival = std::move(rival);
  DialogManager::PopDialog<BattleReadyDialog>()->OnInit(battle);
}

const Price ticket(PlayerDataKey::ArenaTicket, 1);

void AskForPush(int64_t rival, engine::Callback<> push) {
  if (ticket.WhyNotPay().Tell()) return;
  if (Arena().IsPlaceToWin(rival)) return push();
  DialogManager::PopDialog<TipManagerDialog>()->Show(MessageBoxShowBtnType::TWO, "Arena/NoPlaceToWin",
                                                     std::move(push));
}

// Challenges the player of a report. That lacks his present rank, so the server is asked first.
void ChallengePlayer(const std::shared_ptr<::ArenaRankInfo>& rival) {
  LookPlayerBattleInfoRequest request;
  request.set_uid(rival->uid());
  LookPlayerBattleInfoCommand.Send(
      request, {engine::Nobody, [rival](const ::LookPlayerBattleInfoResponse& reply) {
                  if (rival->rank() == 0) {
                    rival->set_rank(reply.rank());
                    rival->set_score(reply.targetplayerscore());
                  }
                  std::vector<std::shared_ptr<HeroData>> cards;
                  for (const ::BattleHero& card : reply.hero())
                    cards.push_back(HeroData::CreateALocalHeroDataByConfigId(card, NoRelics()));
                  const auto stage = Arena().IsAtTop() ? static_cast<int>(rival->score()) : rival->rank();
                  Prepare({BattleType::Arena, Arena().MyArenaInfo().level(), 0, stage},
                          {.Player = rival, .Uid = rival->uid(), .Cards = std::move(cards)});
                }});
}

}  // namespace

void Challenge(const ::ArenaRankInfo& info) {
  auto push = [rival = std::make_shared<::ArenaRankInfo>(info)] {
    if (!ArenaPvPBattleManager::IsRobot(rival->uid())) return ChallengePlayer(rival);
    Prepare({BattleType::Arena, static_cast<int>(rival->uid()), 0, rival->rank()},
            {.Player = rival, .Uid = rival->uid()});
  };
  AskForPush(info.uid(), {engine::Nobody, push});
}

void TakeRevenge(const ::ArenaBattleReport& lost) {
  auto rival = std::make_shared<::ArenaRankInfo>();
  rival->set_uid(lost.targetuid());
  rival->set_icon(lost.icon());
  rival->set_name(lost.name());
  rival->set_avatarframeid(lost.avatarframeid());
  AskForPush(rival->uid(), {engine::Nobody, [rival] { ChallengePlayer(rival); }});
}

void Climb() {
  if (Arena().WhyNotClimb().Tell()) return;
  ArenaUpgradeLevelCommand.Send({engine::Nobody, [](const ::ArenaUpgradeLevelResponse& reply) {
                                   if (reply.ranklist_size() > 0) return TipDialog::Show("Error/103");
                                   constexpr int promotion = 1;
                                   Prepare({BattleType::Arena, Arena().MyArenaInfo().level(), promotion, 0},
                                           {.Uid = reply.targetuid()});
                                 }});
}

void StartDuel(const ::PlayerInfoResponse& rival, FormationType squad) {
  std::vector<std::shared_ptr<HeroData>> cards;
  for (const ::ShowHero& card : rival.hero())
    cards.push_back(HeroData::CreateALocalHeroDataByConfigId({.HeroId = card.configid(),
                                                              .Level = card.herolevel(),
                                                              .Star = card.star(),
                                                              .WearSkin = std::max(card.wearskin(), 1),
                                                              .Relics = NoRelics()}));
  const BattleType type =
      squad == FormationType::FriendFormation ? BattleType::TestFriendBattle : BattleType::TestBattle;
  Prepare({type}, {.Uid = rival.uid(), .Cards = std::move(cards), .Squad = squad});
}

}  // namespace game
