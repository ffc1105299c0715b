/*
 * Congratulates the player on new levels and lists what they bring. A change of PlayerLevel starts
 * a routine, which waits until no RewardDialog is in front and then, outside a battle, calls
 * Congratulate. That method compares PlayerLevel with PlayerOldLevel, which remembers the last
 * level told, and opens one dialog for the whole span between them. Show works out each limit at
 * both levels, keeps those that rose, and adds the presents from LastUpLevelReward.
 */
#include "features/profile/PlayerLevelUpDialog.h"

#include "battle/screen/GameStageView.h"
#include "engine/core/Class.h"
#include "engine/core/Format.h"
#include "engine/text/Localizer.h"
#include "engine/ui/Label.h"
#include "engine/ui/Layout.h"
#include "engine/ui/Sprite.h"
#include "features/chat/GameNoticeManager.h"
#include "features/heroes/LevelUp.h"
#include "features/squad/BattleSquad.h"
#include "foundation/EventManager.h"
#include "model/AddUp.h"
#include "model/HeroData.h"
#include "model/LoginStep.h"
#include "model/PlayerData.h"
#include "model/PlayerEvents.h"
#include "model/RewardData.h"
#include "model/RewardManager.h"
#include "model/UnLockManager.h"
#include "model/UpgradeStarPrototype.h"
#include "reward.pb.h"
#include "ui/BaseItemCell.h"
#include "ui/DialogManager.h"
#include "ui/RewardDialog.h"

namespace game {

namespace {

// Once he has seen what brought him the level. Not on the screen of a battle: after it, the main screen
// opens the dialog.
engine::Routine CongratulateInTurn() {
  while (dynamic_cast<RewardDialog*>(DialogManager::CurrentDialog())) co_await engine::NextFrame();
  // Read after the wait, since a battle may have begun or ended meanwhile. With no state at all
  // nothing opens either.
  const AbstractGameState* state = GameStateManager::CurrentState();
  if (state && !dynamic_cast<const PlayStageState*>(state)) PlayerLevelUpDialog::Congratulate();
}

void OnNewLevel(PlayerDataKey) {
  // Without a manager nothing is lost: the rise remains as the gap between PlayerOldLevel and
  // PlayerLevel until Congratulate is next called.
  if (DialogManager* manager = DialogManager::Instance()) manager->StartRoutine(CongratulateInTurn());
}

// Subscribed at the first login, not at each, so that the handler is not added again.
const LoginStep news(LoginStep::FirstLogin, [](PlayerData& player, const ::Init&) {
  player.OnPlayerDataChanged(PlayerDataKey::PlayerLevel) += &OnNewLevel;
});

struct Gain {
  const char* Name;  // a term
  int64_t Before;    // 0 for a present, which comes on top of what he has
  int64_t Now;
};

// How far any of his cards may be trained.
int HighestCardAt(int playerLevel) {
  // The best card sets one limit and the player's level the other. With cards that may reach 20
  // and 40, a cap of 17 gives 17 and a cap of 50 gives 40.
  int highest = 0;
  for (const auto& [uuid, card] : PlayerData::Get().HeroDic()) highest = std::max(highest, card->MaxLevel());
  return std::min(highest, LevelUp::CapAt(playerLevel));
}

// How many stars a card may have. Nobody is told of them before he can give any.
int MostStarsAt(int playerLevel) {
  // While UPGRADE is closed the answer is 1 for both levels, so GainsBetween drops the line about
  // stars.
  int most = 1;
  if (!UnLockManager::IsFunctionOpen(FunctionType::UPGRADE)) return most;
  for (const UpgradeStarPrototype& star : UpgradeStarDatas)
    if (star.NeedPlayerLevel <= playerLevel) most = std::max(most, star.Id);
  return most;
}

// Stamina is told as a figure; the rest can be seen.
struct Given {
  int64_t Stamina = 0;
  std::vector<RewardData> Others;
};

Given WhatWasGiven() {
  Given given;
  const auto& all = PlayerData::Get().LastUpLevelReward;
  if (!all) return given;
  // Stamina is assigned below and not added, which relies on AddUp leaving a single entry for it:
  // presents of 160 and 170 have to arrive here as 330.
  for (const RewardData& present : AddUp(RewardManager::GetRewardData(*all)))
    if (present.RewardType == ERewardType::ResourceType &&
        present.RewardId == static_cast<int>(PlayerDataKey::Physical))
      given.Stamina = present.Count;
    else
      given.Others.push_back(present);
  return given;
}

std::vector<Gain> GainsBetween(int before, int now, int64_t stamina) {
  std::vector<Gain> gains{
      {"MainScreen/LevelUp/Cards", HighestCardAt(before), HighestCardAt(now)},
      {"MainScreen/LevelUp/Stars", MostStarsAt(before), MostStarsAt(now)},
      {"MainScreen/LevelUp/Squads", BattleSquad::CountMain(before), BattleSquad::CountMain(now)},
      {"MainScreen/LevelUp/Stamina", 0, stamina},
  };
  // Only what rose is told. Three squads before and after make no line, and neither does stamina
  // when none was given, 0 against 0.
  std::erase_if(gains, [](const Gain& gain) { return gain.Now <= gain.Before; });
  return gains;
}

}  // namespace

void PlayerLevelUpDialog::Congratulate() {
  PlayerData& player = PlayerData::Get();
  // Makes repeated calls harmless: a second routine, or the main screen, finds both levels equal
  // and stops here.
  if (player.PlayerLevel() <= player.PlayerOldLevel) return;
  // Marks the rise as told before the dialog opens. From 15 to 17, before becomes 15 and
  // PlayerOldLevel 17, so both levels share one dialog.
  const int before = std::exchange(player.PlayerOldLevel, player.PlayerLevel());
  DialogManager::PopDialog<PlayerLevelUpDialog>()->Show(before, player.PlayerLevel());
  GameNoticeManager::OnPlayerLevelUp(player.PlayerLevel());
}

void PlayerLevelUpDialog::Show(int before, int now) {
  PlayerData& player = PlayerData::Get();
  TopLevelLb->SetParameter("Value", engine::ToText(now));
  const Given given = WhatWasGiven();
  const std::vector<Gain> gains = GainsBetween(before, now, given.Stamina);
  BaseItemCell::ShowAll(*Presents, given.Others, "UI/SmallItemCell");
  constexpr float aroundLines = 232, shelf = 164;
  // The board grows with its contents. With cells 40 high, three gains and some presents it is 232
  // + 120 + 164 = 516 high; without presents the shelf is left out, which makes 352.
  Board->SetHeight(aroundLines + Lines->CellHeight * static_cast<float>(gains.size()) +
                   (given.Others.empty() ? 0 : shelf));
  Lines->Show(gains, Line, [](engine::SceneObject& line, const Gain& gain) {
    line.Find("Name")->Get<engine::Localizer>()->SetTerm(gain.Name);
    // A gain whose Before is 0 shows neither an old figure nor an arrow, only its amount with a
    // plus, such as "+330".
    const bool isPresent = gain.Before == 0;
    line.Find("Before")->Get<engine::ui::Label>()->SetText(isPresent ? "" : engine::ToText(gain.Before));
    line.Find("Arrow")->SetActive(!isPresent);
    line.Find("Now")->Get<engine::ui::Label>()->SetText((isPresent ? "+" : "") + engine::ToText(gain.Now));
  });
  player.OnSetNewLevelUp();
  EventManager::QueueEvent(PlayerLevelUpEvent{});
}

REGISTER(PlayerLevelUpDialog)

}  // namespace game
