/*
 * Runs the main window of the toll: the ship with its crew, and a board that shows either the crew
 * picker or the round with its rates, hold and conditions. OnInit resets what the window
 * remembers, and refreshes then redraw it from PlayerOfflineReward. Only the level of the ship on
 * show and the chosen bench are kept here. A click on a bench turns the board to the picker, and
 * ShowRoundSide turns it back. Claiming and going on ask the same refusals that style their
 * buttons before a command is sent.
 */
#include "features/toll/OnHookRewardMainDialog.h"

#include "auto.pb.h"
#include "engine/core/Class.h"
#include "engine/core/Format.h"
#include "engine/scene/Style.h"
#include "engine/tween/TweenPlacement.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "engine/ui/Layout.h"
#include "engine/ui/ProgressBar.h"
#include "engine/ui/Sprite.h"
#include "features/toll/CrewPicker.h"
#include "features/toll/OfflineCommands.h"
#include "features/toll/OfflineRewardPrototype.h"
#include "features/toll/OfflineShipPrototype.h"
#include "features/toll/OnHookRewardInfoDialog.h"
#include "features/toll/OnHookRewardUpgradeAirshipDialog.h"
#include "features/toll/PlayerOfflineReward.h"
#include "features/toll/TollHero.h"
#include "features/toll/TollRate.h"
#include "features/toll/TollShip.h"
#include "features/toll/TollYield.h"
#include "model/HeroData.h"
#include "model/PlayerData.h"
#include "ui/ClosesWhenTaken.h"
#include "ui/DialogManager.h"
#include "ui/FeatureDoor.h"

namespace game {

namespace {

const PlayerOfflineReward& Toll() {
  return PlayerData::Get().Record<PlayerOfflineReward>();
}

void Open() {
  DialogManager::PopDialog<OnHookRewardMainDialog>()->OnInit();
}

// Refresh returns at once while the record isn't loaded, so the window would come up unfilled. It
// is therefore opened from the reply when there is no record yet.
const FeatureDoor door("OFFLINE_REWARD", [] {
  if (Toll().IsLoaded) return Open();
  GetOfflineInfoCommand.Send({engine::Nobody, [](const ::AutoInfo&) { Open(); }});
});

// A place for a hero aboard.
class OnHookRewardMainDialogConsumeUnit final : public engine::Component {
 public:
  engine::Ref<engine::SceneObject> Free, Chosen;
  engine::Ref<TollHero> Look;
  FIELDS(Component, Free, Chosen, Look)

  void SetData(int bench, const std::shared_ptr<HeroData>& hero, bool isChosen) {
    // Kept for OnClick, which has to tell the dialog which bench was meant, also when nobody sits
    // there.
    m_Bench = bench;
    Free->SetActive(!hero);
    Look->Host()->SetActive(hero != nullptr);
    if (hero) Look->SetData(*hero, engine::Bind<&OnHookRewardMainDialogConsumeUnit::OnClick>(this));
    Chosen->SetActive(isChosen);
  }

  // The cell looks for its dialog among its parents, so it has to lie somewhere below an
  // OnHookRewardMainDialog when it is clicked.
  void OnClick() { Host()->FindInParents<OnHookRewardMainDialog>()->OnFormationConsumeUnitClick(m_Bench); }
  METHODS(Component, OnClick)

 private:
  int m_Bench = 0;
};

class OnHookRewardMainDialogConditionCell final : public engine::Component {
 public:
  engine::Ref<engine::SceneObject> Check;
  engine::Ref<engine::Localizer> Text;
  FIELDS(Component, Check, Text)

  void OnInit(const RoundCondition& condition) {
    Check->SetActive(condition.IsMet());
    Text->SetTerm(condition.Term);
    Text->SetParameter("Value", engine::ToText(condition.Needed));
    Text->SetParameter("Value1", engine::ToText(condition.Reached));
    Text->Get<engine::ui::Label>()->SetColor(
        *engine::Style::FindColor(condition.IsMet() ? "Gain" : "OnPaper"));
  }
};

REGISTER(OnHookRewardMainDialogConsumeUnit)
REGISTER(OnHookRewardMainDialogConditionCell)

Refusal WhyNotGoOn() {
  // In the last round the list of conditions is empty and all_of is true of it, so this finds
  // nothing against going on. Callers for whom that matters must check for the last round
  // themselves, as OnClaim does.
  return std::ranges::all_of(Toll().Conditions(), &RoundCondition::IsMet) ? "" : "Offline/ErrorTips2";
}

Refusal WhyNotClaim() {
  const TollYield collected = Toll().Collected();
  // One of the three is enough. They count whole cycles, so as long as no cycle has been completed
  // since the last payment all are zero and the claim is refused.
  return collected.Gold > 0 || collected.Diamonds > 0 || collected.Finds > 0 ? "" : "Error/92";
}

}  // namespace

void OnHookRewardMainDialog::OnInit() {
  // Zero means that no ship has been shown since opening. The first refresh then sets the look at
  // once instead of letting a ship sail in.
  m_ShownLevel = 0;
  engine::TweenPosition::Begin(Ship->Host(), 0, {});  // it may have been sailing when the player left
  ShowRoundSide();
}

void OnHookRewardMainDialog::Refresh() {
  if (!Toll().IsLoaded) return;
  OnSetShipInfo();
  OnSetChapterInfo();
}

// --- The ship ---

void OnHookRewardMainDialog::OnSetShipInfo() {
  const OfflineShipPrototype& ship = *Toll().Ship;
  // Opened with ship 3, the level goes from 0 to 3 and the look is set directly. After an upgrade
  // 4 differs from 3, and ChangeShip starts. The new level is stored right away, so refreshes that
  // come during the 0.6 seconds of sailing don't start it again.
  const bool isNew = m_ShownLevel != 0 && m_ShownLevel != ship.Id;
  if (m_ShownLevel == 0) ShowLookOfShip();
  if (isNew) StartRoutine(ChangeShip());
  m_ShownLevel = ship.Id;

  std::string hours = engine::ToText(ship.TimeLimit);
  // The hours of the privilege are shown apart from the ship's own: 8 hours and 2 extra read as
  // 8+(2), with the second part in its own colour.
  if (const int extra = Toll().ExtraHours(); extra > 0) hours += engine::Format("[70D33E]+({0})[-]", extra);
  Room->SetParameter("Value", hours);
  Upgrade->SetActive(Toll().NextShip != nullptr);

  // One place for each bench of the ship. A place stays null when there is no uuid for it or no
  // hero is found, and uuids beyond the number of benches are left out.
  std::vector<std::shared_ptr<HeroData>> crew(static_cast<size_t>(ship.HeroNum));
  const std::vector<int64_t>& uuids = Toll().HeroUuid;
  for (size_t i = 0; i < std::min(crew.size(), uuids.size()); ++i)
    crew[i] = PlayerData::Get().GetPlayerHero(uuids[i]);
  int bench = 0;
  // The callback gets no index, so it counts the benches itself. With m_Bench at -1 none of them
  // is marked as chosen.
  Benches->Show(crew, BenchTemplate, [&](OnHookRewardMainDialogConsumeUnit& cell, const auto& hero) {
    cell.SetData(bench, hero, bench == m_Bench);
    ++bench;
  });
  // The empty places can go only now, because a hero's place in the list was the number of his
  // bench. The heads on deck are shown without gaps.
  std::erase(crew, nullptr);
  Crew->Show(crew, HeadTemplate,
             [](engine::ui::Sprite& head, const auto& hero) { head.SetSpriteName(hero->HeroIcon()); });
}

// Kept apart from OnSetShipInfo so that ChangeShip can put off the new look until the old ship is
// out of the way.
void OnHookRewardMainDialog::ShowLookOfShip() {
  const OfflineShipPrototype& ship = *Toll().Ship;
  Ship->SetData(ship.Id);
  ShipName->SetTerm(ship.ShipName);
  Level->SetText(engine::ToText(ship.Id));
  // Level 1 takes the first deck. A level beyond the list takes the last one: level 6 with 4 decks
  // gives index 3.
  if (!Decks.empty())
    Crew->Host()->SetLocalPosition(
        Decks[static_cast<size_t>(std::clamp<int>(ship.Id, 1, std::ssize(Decks)) - 1)]);
}

// The old ship glides to x = -1500, and only after that wait are picture, name, level and crew
// position changed. The ship is then put at x = 1500 without a glide and sails to the origin, so
// the change happens while it is away from its place.
engine::Routine OnHookRewardMainDialog::ChangeShip() {
  constexpr float seconds = 0.6f;
  constexpr engine::Vector3 away{1500, 0, 0};
  engine::SceneObject* ship = Ship->Host();
  engine::TweenPosition::Begin(ship, seconds, -away);
  co_await engine::Seconds(seconds);
  ShowLookOfShip();
  ship->SetLocalPosition(away);
  engine::TweenPosition::Begin(ship, seconds, {});
}

void OnHookRewardMainDialog::OnUpgrade() {
  DialogManager::PopDialog<OnHookRewardUpgradeAirshipDialog>()->OnInit();
}

// --- Who sits aboard ---

void OnHookRewardMainDialog::OnFormationConsumeUnitClick(int bench) {
  // The refresh asked for below marks this bench as chosen. The picker gets the same number, so
  // both speak of the same place.
  m_Bench = bench;
  RoundSide->SetActive(false);
  Picker->Open(bench);
  RefreshSoon();
}

void OnHookRewardMainDialog::ShowRoundSide() {
  // No bench is chosen while the round is shown, so the mark disappears with the next refresh.
  m_Bench = -1;
  Picker->Host()->SetActive(false);
  RoundSide->SetActive(true);
  RefreshSoon();
}

// --- The round ---

void OnHookRewardMainDialog::OnSetChapterInfo() {
  const OfflineRewardPrototype& round = *Toll().Round;
  Title->SetParameter("Value", engine::ToText(Toll().AutoId));
  // A round without both coordinates leaves the map where it was.
  if (round.MapPos.size() >= 2)
    Map->SetLocalPosition({static_cast<float>(round.MapPos[0]), static_cast<float>(round.MapPos[1]), 0});
  ShowRates();
  ShowHold();

  const auto conditions = Toll().Conditions();
  Conditions->Show(conditions, ConditionTemplate,
                   [](OnHookRewardMainDialogConditionCell& cell, const RoundCondition& condition) {
                     cell.OnInit(condition);
                   });
  // Conditions are missing only when there is no next round, so exactly one of the note and the
  // button is shown.
  LastRound->SetActive(conditions.empty());
  NextRound->Host()->SetActive(!conditions.empty());
  // This changes just the look of the button. OnNextChapter asks for the refusal again when it is
  // pressed.
  ApplyStyle(*NextRound, WhyNotGoOn().ButtonStyle("button-normal"));
}

// Each hero aboard can be seen in them, however little he adds.
void OnHookRewardMainDialog::ShowRates() {
  // The first three entries are used by index, so their order in TollRate::Of has to stay gold,
  // diamonds, hours for a find.
  const auto rates = TollRate::Of(*Toll().Round);
  const CrewBonus crew = Toll().Crew();
  // The crew's part is written as a separate sum: 1,200 gold an hour with a bonus of 0.15 reads
  // 1,200 + 180.
  auto withCrew = [](const TollRate& rate, float bonus) {
    return bonus > 0 ? engine::Format("{0} + {1:0.##}", rate.Value, rate.Worth * bonus) : rate.Value;
  };
  GoldRate->SetParameter("Value", withCrew(rates[0], crew.Gold));
  DiamondRate->SetParameter("Value", withCrew(rates[1], crew.Diamonds));
  // The worth of finds is their hours negated, so the minus turns it back. A find every 2 hours
  // with a crew that saves 0.25 of the time shows 1.5.
  FindRate->SetParameter("Value", engine::ToText(-rates[2].Worth * (1 - crew.Time), "0.##"));
}

void OnHookRewardMainDialog::ShowHold() {
  constexpr int hour = 3600;
  const int seconds = Toll().Seconds(), room = Toll().HoursOfRoom();
  // Only whole hours are shown: 7,199 seconds still read as 1.
  Hours->SetParameter("Value", engine::ToText(seconds / hour));
  Hours->SetParameter("Value1", engine::ToText(room));
  // Seconds are already limited to the room, so the bar doesn't pass 1: 14,400 seconds in a room
  // of 8 hours fill it to 0.5. The lower bound of 1 avoids a division by zero when there is no
  // room.
  Hold->SetValue(static_cast<float>(seconds) / static_cast<float>(std::max(room * hour, 1)));
  const TollYield collected = Toll().Collected();
  Gold->SetText(engine::Format("{0:n0}", collected.Gold));
  Diamonds->SetText(engine::Format("{0:n0}", collected.Diamonds));
  Finds->SetText(engine::ToText(collected.Finds));
  ApplyStyle(*Claim, WhyNotClaim().ButtonStyle("button-main"));
}

void OnHookRewardMainDialog::OnDetails() {
  DialogManager::PopDialog<OnHookRewardInfoDialog>();
}

void OnHookRewardMainDialog::OnClaim() {
  if (WhyNotClaim().Tell()) return;
  GetOfflineRewardRewardCommand.Send({this, [this](const auto&) {
                                        // The window stays open after a claim only if the player
                                        // can go on to the next round from here. The last round
                                        // needs its own test, since WhyNotGoOn finds no obstacle
                                        // there.
                                        const bool isLastRound = Toll().Conditions().empty();
                                        if (isLastRound || WhyNotGoOn()) Get<ClosesWhenTaken>()->CloseSoon();
                                      }});
}

void OnHookRewardMainDialog::OnNextChapter() {
  // Tell reports whether there is an obstacle, and the command goes out only when there is none.
  if (!WhyNotGoOn().Tell()) NextChapterCommand.Send();
}

REGISTER(OnHookRewardMainDialog)

}  // namespace game
