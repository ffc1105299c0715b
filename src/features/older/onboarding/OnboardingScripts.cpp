/*
 * Writes the lessons down as data and hands them to OnboardManager. Small builders make a step
 * from an id, conditions, a script and the name that ends it; the lists group steps into lessons,
 * each with a highest player level. Steps are chained by id: one that finishes sends the news for
 * which the next waits through After. RegisterOnboardingSteps builds the lists for the current
 * player and registers what suits his level, while Start builds them just to find one script by
 * name. The steps are new objects at each call.
 */
#include "features/older/onboarding/OnboardingScripts.h"

#include <limits>

#include "engine/core/Class.h"
#include "features/older/onboarding/BattleScripts.h"
#include "features/older/onboarding/GalleryScripts.h"
#include "features/older/onboarding/HighlightScripts.h"
#include "features/oldmaps/MapTracking.h"
#include "features/oldmaps/TrainTracking.h"
#include "model/PlayerData.h"
#include "model/UnitInventoryItem.h"

namespace game {

namespace {

using enum OBConditionType;
using enum LocKey;
using enum TextBubble::Align;
using Conditions = std::vector<OBCondition>;
using Options = HighlightClickableUI::Options;
using Script = engine::Pin<OnboardScript>;
using Step = engine::Pin<OnboardStep>;

// --- How a step is written ---

// It is done when the player has used a widget of that name, or when its script has reported that.
Step Run(const char* id, Conditions when, Script script, const char* done) {
  // A script that reports by itself must be given the same text as done here, or its step stays
  // available and doesn't finish. That is why "hl_manabutton_autocomplete" stands twice in
  // "Highlight Mana Button".
  return new OnboardStep(id, std::move(when), std::move(script), {{WidgetInteraction, done}});
}

// He has to tap a widget, once that is there.
Step Tap(const char* id, const char* widget, Options how = {}, Conditions when = {}) {
  // Put behind the caller's own conditions, and these are checked in order up to the first unmet
  // one: "Click Battle 1" looks for its button only when "Go To Game" is behind the player.
  when.emplace_back(WidgetAvailable, widget);
  // The one name serves three times: the step waits for this widget, the script highlights it, and
  // its use completes the step.
  return Run(id, std::move(when), new HighlightClickableUI(widget, how), widget);
}

// Finish sends OBStepComplete with the Id of the step, so the text here must match that Id letter
// for letter. Whoever renames a step has to rename it in each After as well.
OBCondition After(const char* step) {
  return {OBStepComplete, step};
}

// The tag is shared across lessons, so a step that could begin while another one's script runs is
// held back by CanBegin. It stays on the list and is tried again with later news.
Step OnMainScreen(Step step) {
  step->Tag = "main_screen";
  return step;
}
// Works in two places: RegisterSteps leaves out the NoDialogShowing criterion, and ShouldBreak
// ignores open dialogs. A step whose button is inside a dialog needs both.
Step OverDialogs(Step step) {
  step->CanShowDuringDialog = true;
  return step;
}

// One that needs nothing said, by its class.
Script Make(const std::string& className) {
  // The name is plain text, so a misspelt one shows only at run time, as null. Run then builds a
  // step without a script, which begins silently and still waits for its done name.
  const auto* type = engine::Class::Find(className);
  return type ? type->New<OnboardScript>() : nullptr;
}

// --- The lessons: each begins as a whole ---

struct Lesson {
  // This level is still included: with 2, players of level 1 and 2 get the lesson and one of level
  // 3 doesn't. It is compared when the lessons are registered, not later.
  int LastLevel;  // of a player who needs it
  OnboardManager::Steps Steps;
};
// No level is above it, so the comparison in RegisterOnboardingSteps lets everybody through.
constexpr int Always = std::numeric_limits<int>::max();

// The course through the tutorial battles. The comic is a lesson of its own, so that the steps of
// the first battle can be reset as a group without showing it again.
std::vector<Lesson> FirstBattles() {
  // For what is said during a battle, with the game paused meanwhile. The text is centred unless
  // the step asks otherwise, as "Require Tower Ability" does with Top.
  const auto say = [](LocKey text, TextBubble::Align align = Center) {
    return Options{.Text = text, .Align = align, .PausesGame = true, .NeedsBattle = true};
  };
  const std::vector powers{PickupType::Frenzy, PickupType::Charm, PickupType::Repulse, PickupType::Freeze};
  // The order within a lesson isn't the order of play; the conditions decide. In the lesson up to
  // level 2, "Repeat Units Highlight" stands before "Require Resource Upgrade" but waits for it,
  // and that one waits for "Require Map Scroll".
  return {
      {1, {Run("Show Intro Comic", {}, Make("ShowIntroComic"), "comic_complete")}},
      {1,
       {OnMainScreen(Tap("Go To Game", "hud_button_play", {.Delay = 1, .Text = OB_GOTO_GAME, .Align = Top},
                         {After("Show Intro Comic")})),
        Run("Disable PvP Button", {After("Go To Game"), {ViewingScreen, "MapChooserView"}},
            Make("DisablePvPButton"), "disable_pvp_button"),
        Tap("Click Battle 1", "battleButton_100", {.Delay = 0.2f}, {After("Go To Game")}),
        OverDialogs(Tap("Require Battle Play Click", "hud_button_battlePreview_play", {.Delay = 0.5f},
                        {After("Click Battle 1")})),
        Run("Disable FF Button", {InBattle}, Make("DisableFFButton"), "disable_ff_button"),
        Run("Highlight Mana Button", {InBattle, {WidgetAvailable, "hud_resource_button_lock"}},
            new HighlightAndExplain("hud_resource_button_lock", OB_MANA_BUTTON, "hl_manabutton_autocomplete"),
            "hl_manabutton_autocomplete"),
        Tap("Spawn First Peasant", "unitButtonEnabled_Slot_0", say(OB_UNIT_CLICK),
            {After("Highlight Mana Button")}),
        Run("Repeat Peasant Highlight", {After("Spawn First Peasant"), InBattle},
            new HighlightCards(1, 1, "repeat_peasant_autocomplete"), "repeat_peasant_autocomplete"),
        Tap("Require Tower Ability", "hud_tower_button", say(OB_TOWER_ABILITY, Top),
            {After("Spawn First Peasant")}),
        Run("Highlight Fast Forward", {After("Require Tower Ability"), InBattle, {PlayerUnitsSpawned, 1}},
            Make("WaitForFastForward"), "ui_fastforward_button")}},
      {2,
       {Run("Require Map Scroll", {InBattle}, Make("RequireScrollMap"), "scrolled_map"),
        Run("Repeat Units Highlight",
            {{BattleComplete, "BAT_TUT_1A"}, After("Require Resource Upgrade"), {InBattle, "BAT_TUT_1B"}},
            new OBMultiTask({new HighlightCards(4, 0.25f, "repeat_highlights_autocomplete"),
                             new RequireClickPickup({PickupType::Mana}, OB_CLICK_MANA_ORB)}),
            "repeat_highlights_autocomplete"),
        Tap("Require Resource Upgrade", "hud_resource_button", say(OB_RESOURCE_OLD),
            {{BattleComplete, "BAT_TUT_1A"}, After("Require Map Scroll")})}},
      {3,
       {Run("Require Pickup Click", {{BattleComplete, "BAT_TUT_1B"}, {InBattle, "BAT_TUT_1C"}},
            new OBMultiTask({new RequireClickPickup(powers, OB_CLICK_FRENZY_ORB, "clicked_pickup"),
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

// Of the older kind. The door of their gallery stands by the old maps.
std::vector<Lesson> Cards() {
  using Card = UnitInventoryItem;
  // Both unlocking steps end with this one name, and both upgrade reminders with the next. A
  // report reaches every listed step, so it is their conditions that keep a later step from taking
  // the report of an earlier one: the second of each pair waits, directly or through others, for
  // the first lesson.
  const char* unlocked = "unlock_gallery_click";
  const char* reminded = "hl_upgradeReminder_autocomplete";
  // Makes a new script at each call, since two steps can't share one: Run writes its step into the
  // script, and Reset of either step would cancel it for both.
  const auto unlock = [=] { return new HighlightGalleryCards(&Card::CanUnlock, {}, unlocked); };
  const auto upgrade = [](const char* reports) {
    return new HighlightGalleryCards(&Card::CanUpgrade, OB_GOTO_UPGRADE_1, reports);
  };
  // Without a text the button is highlighted and nothing is said, as in "Second Unlock Main
  // Screen". The step is done when the gallery button is used, so what follows in the gallery has
  // to be a step of its own.
  const auto goToGallery = [](const char* id, std::optional<LocKey> text, Conditions when) {
    return OnMainScreen(Tap(id, "hud_button_gallery", {.Delay = 0.5f, .Text = text}, std::move(when)));
  };
  const OBCondition onMaps{ViewingScreen, "MapChooserView"}, inGallery{ViewingScreen, "UnitGalleryView"};
  // Criteria in a list must all be met, so these two go into one LogicalOr. A player who leaves by
  // the back button has then completed the step just like one who upgrades.
  const Conditions upgradeOrLeave{{WidgetInteraction, "hud_button_unit_upgrade"},
                                  {WidgetInteraction, "hud_button_unitDetails_backButton"}};
  // The level of a lesson counts at registration, a level among the conditions while the step
  // waits. "Require Tap Unit" needs both: it is registered for a player of level 1 too, begins
  // when he has reached 2, and no longer begins once he is at 3. The reminders come in pairs, the
  // second with a higher count of battles: 2 and then 6 for upgrades, 2 and then 5 for unlocks.
  return {
      {1,
       {goToGallery("First Unlock Main Screen", OB_GOTO_RECRUIT_1, {onMaps, CanUnlockUnitMatching}),
        Run("Unlock Gallery Click", {After("First Unlock Main Screen"), inGallery}, unlock(), unlocked),
        OverDialogs(
            Tap("Highlight Recruit Button", "hud_button_unit_evolve", {}, {After("Unlock Gallery Click")}))}},
      {2,
       {OnMainScreen(Run("Require Tap Unit",
                         {onMaps,
                          {BattleComplete, "BAT_TUT_1B"},
                          {PlayerLevelAtLeast, 2},
                          {PlayerLevelAtMost, 2},
                          CanUpgradeUnitInArmyMatching},
                         upgrade("clicked_unit"), "clicked_unit")),
        OverDialogs(new OnboardStep(
            "Require Upgrade Unit", {After("Require Tap Unit"), {WidgetAvailable, "hud_button_unit_upgrade"}},
            new HighlightClickableUI("hud_button_unit_upgrade",
                                     {.Delay = 0.5f, .OrWidget = "hud_button_unitDetails_backButton"}),
            {{LogicalOr, upgradeOrLeave}}))}},
      {3,
       {goToGallery("Second Unlock Main Screen", {},
                    {onMaps, After("Highlight Recruit Button"), CanUnlockUnitMatching}),
        Run("Unlock 2 Gallery Click", {After("Second Unlock Main Screen"), inGallery}, unlock(), unlocked)}},
      {Always,
       {OnMainScreen(Run("First Evolve Main Screen", {onMaps, CanEvolveUnitMatching},
                         new HighlightGalleryCards(&Card::CanEvolve, OB_EVOLVE_1, "go_to_evolve"),
                         "go_to_evolve")),
        OverDialogs(Tap("Evolve Unit Dialog", "hud_button_unit_evolve", {},
                        {After("First Evolve Main Screen"), {ViewingDialog, "UnitDetailsDialog"}}))}},
      {Always,
       {OnMainScreen(Run("First Reveal Main Screen",
                         {inGallery, CanRevealUnitMatching, {StarLevelAtLeast, 10}}, Make("HighlightReveal"),
                         "highlight_reveal"))}},
      {10,
       {OnMainScreen(Run("Upgrade Reminder 1",
                         {onMaps, CanUpgradeUnitInArmyMatching, {BattlesSinceUpgraded, 2}}, upgrade(reminded),
                         reminded))}},
      {10,
       {OnMainScreen(
           Run("Upgrade Reminder 2",
               {After("Upgrade Reminder 1"), onMaps, CanUpgradeUnitInArmyMatching, {BattlesSinceUpgraded, 6}},
               upgrade(reminded), reminded))}},
      {10,
       {goToGallery("Unlock Reminder 1", OB_UNLOCK_REMINDER,
                    {onMaps, {BattlesSinceUnlockedWithUnlockable, 2}})}},
      {10,
       {goToGallery("Unlock Reminder 2", OB_UNLOCK_REMINDER,
                    {After("Unlock Reminder 1"), onMaps, {BattlesSinceUnlockedWithUnlockable, 5}})}},
  };
}

// Whoever is past the first gate knows what one is.
std::vector<Lesson> Gates() {
  const OBCondition onMaps{ViewingScreen, "MapChooserView"};
  // Read while the lessons are built, so the choice below holds until they are built again. A
  // player without a current gate is treated as one at the first.
  const GateSave* gate = PlayerData::Get().Record<MapTracking>().CurrentGate();
  const bool isFirst = !gate || gate->Number == 1;
  // At gate 2 "First Gate" isn't in the list, and a step that waited for it would have nothing to
  // wait for; the map screen is then enough.
  const Conditions later = isFirst ? Conditions{After("First Gate"), onMaps} : Conditions{onMaps};
  std::vector<Lesson> lessons{
      {Always,
       {Run("First Missed Objective", later, Make("FirstMissedObjective"), "first_missed_objective")}},
      {Always, {Run("First Gate Click", later, Make("FirstGateClick"), "first_gate_click")}}};
  if (isFirst)
    lessons.push_back({Always,
                       {Run("First Gate", {{BattleComplete, "BAT_TUT_1E"}, AllMapChestsCollected, onMaps},
                            Make("FirstGate"), "first_gate")}});
  return lessons;
}

// The chain from the main screen to the start button is one lesson: if its first step is done and
// its third hasn't begun when it is registered, it starts over from the main screen. The skip
// button is a lesson apart, which that reset doesn't touch.
std::vector<Lesson> Training() {
  return {
      {Always,
       {OnMainScreen(Tap("Highlight Training Button", "hud_button_train",
                         {.Delay = 0.2f, .Text = OB_TRAINING_1}, {{PlayerLevelAtLeast, 5}, CheckOnline})),
        OverDialogs(Tap("Highlight Training Unlock Button", "training_1_unlock", {.Delay = 0.2f},
                        {After("Highlight Training Button")})),
        OverDialogs(Tap("Highlight Assign Button", "training_1_assign", {.Delay = 0.5f},
                        {After("Highlight Training Unlock Button")})),
        OverDialogs(Tap("Highlight Training Start Button", "hud_squad_start",
                        {.Delay = 0.2f, .Text = OB_TRAINING_2, .Align = Top},
                        {After("Highlight Assign Button")}))}},
      {Always,
       {Run("Highlight Training Skip Button", {After("Highlight Training Start Button")},
            Make("TrainingSkip"), "training_1_skip")}},
  };
}

// "Army Intro" carries the tag of the main screen and may also show over dialogs, because its
// script starts from there and then works in the squad dialog. Without the second, ShouldBreak
// would turn true as soon as that dialog opened.
std::vector<Lesson> Others() {
  const OBCondition onMainScreen{ViewingScreen, "MainScreenView"}, manyCards{HasNumberOfUnits, 7};
  return {
      {Always,
       {OnMainScreen(Tap("Go To Quests", "hud_button_quests", {.Delay = 0.5f, .Text = OB_GOTO_QUEST},
                         {HasQuestTaskRewardToClaim})),
        OverDialogs(Tap("Quest Reward Highlight", "hud_button_claim_questreward", {},
                        {After("Go To Quests"), HasQuestTaskRewardToClaim}))}},
      {Always,
       {OnMainScreen(Run("Go To Second Squad",
                         {{ViewingScreen, "SquadPlatformsView"}, manyCards, {PlayerLevelAtLeast, 15}},
                         Make("RequireSwipeToSecondSquad"), "ui_mainscreen_scrollright"))}},
      {Always,
       {OnMainScreen(
           OverDialogs(Run("Army Intro", {onMainScreen, manyCards, {WidgetAvailable, "hud_button_army"}},
                           Make("ArmyScreenIntro"), "army_intro")))}},
  };
}

// These aren't part of the course.
std::vector<Lesson> OnOccasion() {
  // The hand stays as long as the button does.
  const auto invite = [](const char* id, const char* widget) {
    // The done name belongs to none of the widgets named here, so using the button doesn't
    // complete the step. Input isn't blocked, and the player is free to ignore the hand.
    return OnMainScreen(Run(id, {{WidgetAvailable, widget}},
                            new HighlightClickableUI(widget, {.Delay = 1, .BlocksInput = false}), "_NEVER_"));
  };
  // Passes done to the script and to the step alike, so that what the one reports is what the
  // other waits for.
  const auto explain = [](const char* id, const char* widget, LocKey text, const char* done) {
    return Run(id, {{WidgetAvailable, widget}}, new HighlightAndExplain(widget, text, done), done);
  };
  // RegisterOnboardingSteps leaves this list out and only Start goes through it. Start takes the
  // script by the step's Id, so conditions, tags and levels have no effect there.
  return {
      {Always,
       {OnMainScreen(Tap("First Merchant Main Screen", "hud_merchant_button",
                         {.Delay = 0.5f, .Text = OB_GOTO_MERCHANT}, {{CurrentGemsAtLeast, 25}}))}},
      {Always, {invite("Invite Players", "invite_friends")}},
      {Always, {invite("Gift Friends", "gift_friends")}},
      {Always, {explain("HighlightStar", "hud_star_icon", OB_HIGHLIGHT_STARS, "highlight_star")}},
      {Always, {explain("HighlightTimer", "training_1_timer", OB_TRAINING_4, "highlight_training_timer")}},
      {Always,
       {explain("HighlightEvolveAbility", "hud_button_unit_evolve", OB_EVOLVE_2, "highlight_ability")}},
      {Always, {Tap("FirstEvolveUnitDialog", "hud_button_unit_evolve", {.Text = OB_EVOLVE_1, .Align = Top})}},
  };
}

}  // namespace

void OnboardingScripts::RegisterOnboardingSteps() {
  // The steps below are new objects, which ResetSteps wouldn't recognise as those already listed;
  // without this a second call would list each lesson twice. Completed marks are kept elsewhere
  // and survive.
  OnboardManager::ClearSteps();
  const auto& benches = PlayerData::Get().Record<TrainTracking>().Slots;
  // Later news is tried on the last registered step first. If it would start two steps with the
  // same tag, the one from the later list gets its turn and the other waits.
  for (auto* lessons : {&FirstBattles, &Cards, &Gates, &Training, &Others}) {
    // A first bench whose unlocking has been seen means that the whole training course is left
    // out. With no benches at all it is registered.
    if (lessons == &Training && !benches.empty() && benches.front().SeenUnlock) continue;
    // At level 4, for instance, FirstBattles adds just its two lessons that go up to 5.
    for (const auto& [lastLevel, steps] : lessons())
      if (PlayerData::Get().PlayerLevel() <= lastLevel) OnboardManager::RegisterSteps(steps);
  }
}

bool OnboardingScripts::Start(const std::string& name) {
  // The class comes first and a step of that Id replaces it. "Go To Game" is found as a step;
  // "FirstGate" is found as a class, for the step is spelt "First Gate".
  Script script = Make(name);
  // The lists are built for the current player, so "First Gate" is found by its Id only while he
  // is at the first gate or has none. The steps are gone after the loop; the Pin keeps the chosen
  // script.
  for (auto* lessons : {&FirstBattles, &Cards, &Gates, &Training, &Others, &OnOccasion})
    for (const auto& [lastLevel, steps] : lessons())
      for (const Step& step : steps)
        if (step->Id == name) script = step->OnAvailable;
  if (script) OnboardManager::Start(script);
  // True means that a script was found and started, not that it has come to its end.
  return static_cast<bool>(script);
}

}  // namespace game
