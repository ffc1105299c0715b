#include "features/older/onboarding/OnboardingScripts.h"

#include <limits>

#include "engine/core/Class.h"
#include "features/gatemaps/MapTracking.h"
#include "features/gatemaps/TrainTracking.h"
#include "features/older/onboarding/BattleScripts.h"
#include "features/older/onboarding/GalleryScripts.h"
#include "features/older/onboarding/HighlightScripts.h"
#include "model/PlayerData.h"
#include "model/UnitInventoryItem.h"

namespace game {

namespace {

using enum OBConditionType;
using enum LocKey;
using Align = TextBubble::Align;
using Step = engine::Pin<OnboardStep>;

// --- How a step is written ---

// It is done when the player has used a widget, or a script has reported so.
Step When(const char* id, std::vector<OBCondition> available, engine::Pin<OnboardScript> script,
          const char* done) {
  return new OnboardStep(id, std::move(available), std::move(script), {{WidgetInteraction, done}});
}
Step OnMainScreen(Step step) {
  step->Tag = "main_screen";
  return step;
}
Step OverDialogs(Step step) {
  step->CanShowDuringDialog = true;
  return step;
}

engine::Pin<OnboardScript> Click(const char* widget, HighlightClickableUI::Options options = {}) {
  return new HighlightClickableUI(widget, options);
}
// One that needs nothing said, by its class.
engine::Pin<OnboardScript> Script(const std::string& className) {
  const auto* type = engine::Class::Find(className);
  return type ? type->New<OnboardScript>() : nullptr;
}

// --- The lessons ---

struct Lesson {
  int LastLevel;  // of a player who needs it
  OnboardManager::Steps Steps;
};
constexpr int Always = std::numeric_limits<int>::max();

std::vector<Lesson> FirstBattles() {
  return {
      {1, {When("Show Intro Comic", {}, Script("ShowIntroComic"), "comic_complete")}},
      {1,
       {OnMainScreen(When("Go To Game",
                          {{OBStepComplete, "Show Intro Comic"}, {WidgetAvailable, "hud_button_play"}},
                          Click("hud_button_play", {.Delay = 1, .Text = OB_GOTO_GAME, .Align = Align::Top}),
                          "hud_button_play")),
        When("Click Battle 1", {{OBStepComplete, "Go To Game"}, {WidgetAvailable, "battleButton_100"}},
             Click("battleButton_100", {.Delay = 0.2f}), "battleButton_100"),
        OverDialogs(
            When("Require Battle Play Click",
                 {{OBStepComplete, "Click Battle 1"}, {WidgetAvailable, "hud_button_battlePreview_play"}},
                 Click("hud_button_battlePreview_play", {.Delay = 0.5f}), "hud_button_battlePreview_play")),
        When("Disable FF Button", {InBattle}, Script("DisableFFButton"), "disable_ff_button"),
        When(
            "Highlight Mana Button", {InBattle, {WidgetAvailable, "hud_resource_button_lock"}},
            new HighlightAndExplain("hud_resource_button_lock", OB_MANA_BUTTON, "hl_manabutton_autocomplete"),
            "hl_manabutton_autocomplete"),
        When("Spawn First Peasant",
             {{OBStepComplete, "Highlight Mana Button"}, {WidgetAvailable, "unitButtonEnabled_Slot_0"}},
             Click("unitButtonEnabled_Slot_0",
                   {.Text = OB_UNIT_CLICK, .PausesGame = true, .NeedsBattle = true}),
             "unitButtonEnabled_Slot_0"),
        When("Repeat Peasant Highlight", {{OBStepComplete, "Spawn First Peasant"}, InBattle},
             new HighlightCards(1, 1, "repeat_peasant_autocomplete"), "repeat_peasant_autocomplete"),
        When("Require Tower Ability",
             {{OBStepComplete, "Spawn First Peasant"}, {WidgetAvailable, "hud_tower_button"}},
             Click("hud_tower_button",
                   {.Text = OB_TOWER_ABILITY, .Align = Align::Top, .PausesGame = true, .NeedsBattle = true}),
             "hud_tower_button"),
        When("Highlight Fast Forward",
             {{OBStepComplete, "Require Tower Ability"}, InBattle, {PlayerUnitsSpawned, 1}},
             Script("WaitForFastForward"), "ui_fastforward_button")}},
      {2,
       {When("Require Map Scroll", {InBattle}, Script("RequireScrollMap"), "scrolled_map"),
        When("Repeat Units Highlight",
             {{BattleComplete, "BAT_TUT_1A"},
              {OBStepComplete, "Require Resource Upgrade"},
              {InBattle, "BAT_TUT_1B"}},
             new OBMultiTask({new HighlightCards(4, 0.25f, "repeat_highlights_autocomplete"),
                              new RequireClickPickup({PickupType::Mana}, OB_CLICK_MANA_ORB)}),
             "repeat_highlights_autocomplete"),
        When("Require Resource Upgrade",
             {{BattleComplete, "BAT_TUT_1A"},
              {WidgetAvailable, "hud_resource_button"},
              {OBStepComplete, "Require Map Scroll"}},
             Click("hud_resource_button", {.Text = OB_RESOURCE_OLD, .PausesGame = true}),
             "hud_resource_button")}},
      {3,
       {When("Require Pickup Click", {{BattleComplete, "BAT_TUT_1B"}, {InBattle, "BAT_TUT_1C"}},
             new OBMultiTask({new RequireClickPickup({PickupType::Frenzy, PickupType::Charm,
                                                      PickupType::Repulse, PickupType::Freeze},
                                                     OB_CLICK_FRENZY_ORB, "clicked_pickup"),
                              new ResourceUpgradeReminder()}),
             "clicked_pickup")}},
      {5,
       {OnMainScreen(new OnboardStep("Resource Upgrade Reminder 2",
                                     {{BattleComplete, "BAT_TUT_1C"}, InBattle},
                                     new ResourceUpgradeReminder(), {{BattleComplete, "BAT_TUT_1D"}}))}},
      {5,
       {new OnboardStep("Resource Upgrade Reminder 3", {{BattleComplete, "BAT_TUT_1D"}, InBattle},
                        new ResourceUpgradeReminder(), {{BattleComplete, "BAT_TUT_1E"}})}},
  };
}

std::vector<Lesson> Cards() {
  using Card = UnitInventoryItem;
  const auto unlock = [] { return new HighlightGalleryCards(&Card::CanUnlock, {}, "unlock_gallery_click"); };
  const auto upgrade = [](const char* reports) {
    return new HighlightGalleryCards(&Card::CanUpgrade, OB_GOTO_UPGRADE_1, reports);
  };
  const auto remind = [] { return Click("hud_button_gallery", {.Delay = 0.5f, .Text = OB_UNLOCK_REMINDER}); };
  const OBCondition onMainScreen{ViewingScreen, "MainScreenView"},
      inGallery{ViewingScreen, "UnitGalleryView"}, galleryButton{WidgetAvailable, "hud_button_gallery"};
  return {
      {1,
       {OnMainScreen(When("First Unlock Main Screen", {onMainScreen, galleryButton, CanUnlockUnitMatching},
                          Click("hud_button_gallery", {.Delay = 0.5f, .Text = OB_GOTO_RECRUIT_1}),
                          "hud_button_gallery")),
        When("Unlock Gallery Click", {{OBStepComplete, "First Unlock Main Screen"}, inGallery}, unlock(),
             "unlock_gallery_click"),
        OverDialogs(
            When("Highlight Recruit Button",
                 {{OBStepComplete, "Unlock Gallery Click"}, {WidgetAvailable, "hud_button_unit_evolve"}},
                 Click("hud_button_unit_evolve"), "hud_button_unit_evolve"))}},
      {2,
       {OnMainScreen(When("Require Tap Unit",
                          {onMainScreen,
                           {BattleComplete, "BAT_TUT_1B"},
                           {PlayerLevelAtLeast, 2},
                           {PlayerLevelAtMost, 2},
                           CanUpgradeUnitInArmyMatching},
                          upgrade("clicked_unit"), "clicked_unit")),
        OverDialogs(new OnboardStep(
            "Require Upgrade Unit",
            {{OBStepComplete, "Require Tap Unit"},
             {WidgetAvailable, "hud_button_unit_upgrade"},
             {WidgetAvailable, "hud_button_unitDetails_backButton"}},
            Click("hud_button_unit_upgrade",
                  {.Delay = 0.5f, .OrWidget = "hud_button_unitDetails_backButton"}),
            {{LogicalOr,
              std::vector<OBCondition>{{WidgetInteraction, "hud_button_unit_upgrade"},
                                       {WidgetInteraction, "hud_button_unitDetails_backButton"}}}}))}},
      {3,
       {OnMainScreen(When("Second Unlock Main Screen",
                          {onMainScreen,
                           {OBStepComplete, "Highlight Recruit Button"},
                           galleryButton,
                           CanUnlockUnitMatching},
                          Click("hud_button_gallery", {.Delay = 0.5f}), "hud_button_gallery")),
        When("Unlock 2 Gallery Click", {{OBStepComplete, "Second Unlock Main Screen"}, inGallery}, unlock(),
             "unlock_gallery_click")}},
      {Always,
       {OnMainScreen(When("First Evolve Main Screen", {onMainScreen, CanEvolveUnitMatching},
                          new HighlightGalleryCards(&Card::CanEvolve, OB_EVOLVE_1, "go_to_evolve"),
                          "go_to_evolve")),
        OverDialogs(When("Evolve Unit Dialog",
                         {{WidgetAvailable, "hud_button_unit_evolve"},
                          {OBStepComplete, "First Evolve Main Screen"},
                          {ViewingDialog, "UnitDetailsDialog"}},
                         Click("hud_button_unit_evolve", {.Reports = "evolve_click"}), "evolve_click"))}},
      {Always,
       {OnMainScreen(When("First Reveal Main Screen",
                          {inGallery, CanRevealUnitMatching, {StarLevelAtLeast, 10}},
                          Script("HighlightReveal"), "highlight_reveal"))}},
      {10,
       {OnMainScreen(When("Upgrade Reminder 1",
                          {onMainScreen, CanUpgradeUnitInArmyMatching, {BattlesSinceUpgraded, 2}},
                          upgrade("hl_upgradeReminder_autocomplete"), "hl_upgradeReminder_autocomplete"))}},
      {10,
       {OnMainScreen(When("Upgrade Reminder 2",
                          {{OBStepComplete, "Upgrade Reminder 1"},
                           onMainScreen,
                           CanUpgradeUnitInArmyMatching,
                           {BattlesSinceUpgraded, 6}},
                          upgrade("hl_upgradeReminder_autocomplete"), "hl_upgradeReminder_autocomplete"))}},
      {10,
       {OnMainScreen(When("Unlock Reminder 1",
                          {onMainScreen, galleryButton, {BattlesSinceUnlockedWithUnlockable, 2}}, remind(),
                          "hud_button_gallery"))}},
      {10,
       {OnMainScreen(When("Unlock Reminder 2",
                          {{OBStepComplete, "Unlock Reminder 1"},
                           onMainScreen,
                           galleryButton,
                           {BattlesSinceUnlockedWithUnlockable, 5}},
                          remind(), "hud_button_gallery"))}},
  };
}

std::vector<Lesson> Gates() {
  const OBCondition onMaps{ViewingScreen, "MapChooserView"};
  std::vector<OBCondition> later{onMaps};
  const GateSave* gate = PlayerData::Get().Record<MapTracking>().CurrentGate();
  std::vector<Lesson> lessons;
  if (!gate || gate->Number == 1) {
    later.insert(later.begin(), {OBStepComplete, "First Gate"});
    lessons.push_back({Always,
                       {When("First Gate", {{BattleComplete, "BAT_TUT_1E"}, AllMapChestsCollected, onMaps},
                             Script("FirstGate"), "first_gate")}});
  }
  lessons.push_back(
      {Always,
       {When("First Missed Objective", later, Script("FirstMissedObjective"), "first_missed_objective")}});
  lessons.push_back(
      {Always, {When("First Gate Click", later, Script("FirstGateClick"), "first_gate_click")}});
  return lessons;
}

std::vector<Lesson> Training() {
  return {
      {Always,
       {OnMainScreen(When("Highlight Training Button",
                          {{PlayerLevelAtLeast, 5}, CheckOnline, {WidgetAvailable, "hud_button_train"}},
                          Click("hud_button_train", {.Delay = 0.2f, .Text = OB_TRAINING_1}),
                          "hud_button_train")),
        OverDialogs(
            When("Highlight Training Unlock Button",
                 {{OBStepComplete, "Highlight Training Button"}, {WidgetAvailable, "training_1_unlock"}},
                 Click("training_1_unlock", {.Delay = 0.2f}), "training_1_unlock")),
        OverDialogs(When(
            "Highlight Assign Button",
            {{OBStepComplete, "Highlight Training Unlock Button"}, {WidgetAvailable, "training_1_assign"}},
            Click("training_1_assign", {.Delay = 0.5f}), "training_1_assign")),
        OverDialogs(
            When("Highlight Training Start Button",
                 {{OBStepComplete, "Highlight Assign Button"}, {WidgetAvailable, "hud_squad_start"}},
                 Click("hud_squad_start", {.Delay = 0.2f, .Text = OB_TRAINING_2, .Align = Align::Top}),
                 "hud_squad_start"))}},
      {Always,
       {When("Highlight Training Skip Button", {{OBStepComplete, "Highlight Training Start Button"}},
             Script("TrainingSkip"), "training_1_skip")}},
  };
}

std::vector<Lesson> Others() {
  const OBCondition onMainScreen{ViewingScreen, "MainScreenView"}, manyCards{HasNumberOfUnits, 7};
  return {
      {Always,
       {OnMainScreen(When("Go To Quests", {{WidgetAvailable, "hud_button_quests"}, HasQuestTaskRewardToClaim},
                          Click("hud_button_quests", {.Delay = 0.5f, .Text = OB_GOTO_QUEST}),
                          "hud_button_quests")),
        OverDialogs(When("Quest Reward Highlight",
                         {{OBStepComplete, "Go To Quests"},
                          {WidgetAvailable, "hud_button_claim_questreward"},
                          HasQuestTaskRewardToClaim},
                         Click("hud_button_claim_questreward"), "hud_button_claim_questreward"))}},
      {Always,
       {OnMainScreen(When("Go To Second Squad", {onMainScreen, manyCards, {PlayerLevelAtLeast, 15}},
                          Script("RequireSecondSquad"), "ui_mainscreen_scrollright"))}},
      {Always,
       {OnMainScreen(
           OverDialogs(When("Army Intro", {onMainScreen, manyCards, {WidgetAvailable, "hud_button_army"}},
                            Script("ArmyScreenIntro"), "army_intro")))}},
  };
}

// For the merchant, and for who looks for friends or gifts for them: they aren't part of the others.
std::vector<Lesson> OnOccasion() {
  // The hand stays as long as the button does.
  const auto invite = [](const char* id, const char* widget) {
    return OnMainScreen(
        When(id, {{WidgetAvailable, widget}}, Click(widget, {.Delay = 1, .BlocksInput = false}), "_NEVER_"));
  };
  return {
      {Always,
       {OnMainScreen(When(
           "First Merchant Main Screen", {{WidgetAvailable, "hud_merchant_button"}, {CurrentGemsAtLeast, 25}},
           Click("hud_merchant_button", {.Delay = 0.5f, .Text = OB_GOTO_MERCHANT}), "hud_merchant_button"))}},
      {Always, {invite("Invite Players", "invite_friends")}},
      {Always, {invite("Gift Friends", "gift_friends")}},
  };
}

}  // namespace

void OnboardingScripts::RegisterOnboardingSteps() {
  OnboardManager::ClearSteps();
  const auto& benches = PlayerData::Get().Record<TrainTracking>().Slots;
  for (auto* lessons : {&FirstBattles, &Cards, &Gates, &Training, &Others}) {
    if (lessons == &Training && !benches.empty() && benches.front().SeenUnlock) continue;
    for (const auto& [lastLevel, steps] : lessons())
      if (PlayerData::Get().PlayerLevel() <= lastLevel) OnboardManager::RegisterSteps(steps);
  }
}

bool OnboardingScripts::Start(const std::string& name) {
  engine::Pin<OnboardScript> script = Script(name);
  for (auto* lessons : {&FirstBattles, &Cards, &Gates, &Training, &Others, &OnOccasion})
    for (const auto& [lastLevel, steps] : lessons())
      for (const Step& step : steps)
        if (step->Id == name) script = step->OnAvailable;
  if (script) OnboardManager::Start(script);
  return static_cast<bool>(script);
}

}  // namespace game
