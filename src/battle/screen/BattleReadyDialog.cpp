/*
 * Fills the dialog that comes before a battle and starts from it the fight, the sweep, an advert
 * or the squad editor. OnInit keeps the battle's id and draws what belongs to the battle itself:
 * tabs, enemies, conditions and time left. Refresh draws the parts that can change while the
 * dialog is open. Most sections ask BattleMode::Of for a hook of the battle's mode and hide
 * themselves where that hook is not set. Formation is looked up anew from the id and the chosen
 * tab, so both must be set before anything asks for the squad.
 */
#include "battle/screen/BattleReadyDialog.h"

#include "battle/modes/BattleCommands.h"
#include "battle/modes/BattleMode.h"
#include "battle/screen/BattleAdverts.h"
#include "battle/screen/BattleLoadingScreen.h"
#include "battle/sim/AbstractBattlePrototype.h"
#include "battle/sim/Stars.h"
#include "battle/sim/UnitPrototype.h"
#include "battle/sim/driver/BattleRules.h"
#include "battle/sim/driver/StageManager.h"
#include "engine/core/Class.h"
#include "engine/core/Format.h"
#include "engine/scene/Template.h"
#include "engine/skeleton/SkeletonAnimation.h"
#include "engine/text/Language.h"
#include "engine/text/Localizer.h"
#include "engine/tween/TweenPlacement.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "engine/ui/Layout.h"
#include "engine/ui/Sprite.h"
#include "features/campaign/BlockLevelButton.h"
#include "features/challenges/MeantFor.h"
#include "features/heroes/KnapsackUnitDetailsDialog.h"
#include "features/heroes/LevelUp.h"
#include "features/squad/BattleSquad.h"
#include "features/squad/EditSquadView.h"
#include "features/squad/SquadPlaces.h"
#include "foundation/TimeUtils.h"
#include "foundation/TransformExtensions.h"
#include "model/ChapterData.h"
#include "model/FormationData.h"
#include "model/HeroData.h"
#include "model/PlayerData.h"
#include "model/PlayerSquads.h"
#include "model/Price.h"
#include "model/RewardData.h"
#include "platform/AdTipsDialog.h"
#include "settings/SettingUtil.h"
#include "ui/BaseItemCell.h"
#include "ui/CostCell.h"
#include "ui/Countdown.h"
#include "ui/DialogManager.h"
#include "ui/ResTopItem.h"
#include "ui/TabStrip.h"
#include "ui/TipDialog.h"
#include "ui/UnitPreview.h"

namespace game {

namespace {

// One who will fight, with his level, stars, class and price below him. A tap opens his card.
class ReadyFighter final : public engine::Component {
 public:
  engine::Ref<engine::SceneObject> Figure;
  engine::Ref<engine::ui::Label> Level, Star, CostText;
  engine::Ref<engine::ui::Sprite> Class;
  engine::Ref<engine::SceneObject> Cost;     // of mana
  engine::Ref<engine::SceneObject> CanRise;  // the player could train him first
  FIELDS(Component, Figure, Level, Star, CostText, Class, Cost, CanRise)

  void SetData(const std::shared_ptr<HeroData>& hero) {
    // Compares pointers, not contents: the same card with a new level gets new labels below, but
    // its figure isn't built again and doesn't walk in a second time.
    const bool isNew = std::exchange(m_Hero, hero) != hero;
    Host()->SetActive(hero != nullptr);
    if (!hero) return;
    const std::string skin = hero->NowWearSkinName();
    constexpr float belowTheButtons = 2.05f;
    // The exchange has to come first. Behind a true isNew it would be skipped, m_Skin would keep
    // the old name, and the next call would build the figure again for nothing.
    if (std::exchange(m_Skin, skin) != skin || isNew)
      AddUnitPreview(Figure, *hero->UnitProto, skin, belowTheButtons);
    if (isNew && !hero->IsTower()) WalkIn();
    Level->SetText(std::to_string(hero->Level));
    Star->SetText(std::to_string(hero->Star));
    Star->Host()->Parent()->SetActive(hero->Star > 1);
    Class->SetSpriteName(hero->UnitProto->ClassIcon());
    Cost->SetActive(!hero->IsTower());
    CostText->SetText(std::to_string(hero->SpawnCost()));
    const LevelUp next(*hero);
    // An enemy's card can have a price too, so the mark needs the very object that the player's
    // own collection holds under this Uuid. Then there must be room below the cap and gold for at
    // least one level.
    CanRise->SetActive(PlayerData::Get().GetPlayerHero(hero->Uuid) == hero && !next.IsAtCap() &&
                       next.Affordable(1) > 0);
  }

  void OnClick() { DialogManager::PopDialog<KnapsackUnitDetailsDialog>()->OnInit(m_Hero); }
  METHODS(Component, OnClick)

 private:
  // The figure walks in from the first place, which is the tower's.
  void WalkIn() {
    constexpr float speed = 800;
    // Both places are children of the same parent, so the difference is the distance between them.
    // Dividing it by the speed gives all figures the same pace: 400 units take half a second, 800
    // a whole one.
    const float way = Host()->LocalPosition().x - Host()->Parent()->Child(0)->LocalPosition().x;
    const engine::Vector3 place(0, Figure->LocalPosition().y, 0);
    Play("Walk_01");
    auto* walk = engine::TweenPosition::Begin(Figure, std::abs(way) / speed, place);
    // The figure's position is relative to its own place. With this place at x = 300 and the first
    // at -100 the way is 400, so the figure starts at -400, which is where the first place stands.
    walk->From = place - engine::Vector3(way, 0, 0);
    walk->ResetToStart();
    // Back to standing once it has arrived; otherwise it would go on walking on the spot.
    walk->OnFinished.Set({this, [this] { Play("Idle_01"); }});
  }
  void Play(const char* animation) {
    // Looked up at each call, since SetData can have put another figure here in the meantime.
    // Without a skeleton there is nothing to play.
    if (auto* figure = Figure->FindInTree<engine::SkeletonAnimation>()) figure->Play(0, animation, true);
  }

  std::shared_ptr<HeroData> m_Hero;
  std::string m_Skin;
};

void ShowTeam(const engine::SceneObject& places, const std::vector<std::shared_ptr<HeroData>>& cards,
              bool isHeroInvited = true) {
  // The number of places comes from the scene, so a team with more room needs only more children,
  // each with a ReadyFighter. A null in the result empties its place, because SetData hides it.
  auto fighters = InPlaces(cards, places.ChildCount(), isHeroInvited);
  for (size_t i = 0; i < fighters.size(); ++i)
    places.Child(static_cast<int>(i))->Get<ReadyFighter>()->SetData(fighters[i]);
}

}  // namespace

void BattleReadyDialog::OnInit(const BattleId& id) {
  // Comes first: the methods called below read the battle from here and not from a parameter.
  m_BattleId = id;
  const BattleMode::Traits& mode = BattleMode::Of(id.Type);
  Squads->Host()->SetActive(BattleSquad::IsMain(id));
  ShowTimeLeft(mode.RenewedAt ? mode.RenewedAt(id) : 0);
  // Tabs count from 1, the saved index from 0: a saved 2 chooses the third tab. OnSquad takes the
  // 1 off again. The tabs must be shown before Chosen is asked in the next step.
  Squads->Show(BattleSquad::MainTabs(), PlayerData::Get().Record<PlayerSquads>().CurrentPlayerSquadIndex + 1);
  if (BattleSquad::Of(id, Squads->Chosen()).ForgetWhoLeft()) TipDialog::Show("Battle/Ready/SomebodyLeft");
  const auto enemies = mode.Enemies(id);
  ShowTeam(*EnemyTeam, enemies);
  // A mode that names no enemies gets the stand for the unknown one in place of an empty team.
  Unknown->SetActive(enemies.empty());
  ShowConditions();
  RefreshSoon();
}

// Without other conditions: the time, if it decides.
void BattleReadyDialog::ShowConditions() {
  const BattleMode::Traits& mode = BattleMode::Of(m_BattleId.Type);
  // A battle that gives nothing and is not renewed either counts as practice, but only if the mode
  // has no words of its own; those go first.
  const bool isPractice = !mode.Rewards && !mode.RenewedAt;
  const char* conditions = isPractice && !mode.Conditions ? "Battle/Ready/Practice" : mode.Conditions;
  const AbstractBattlePrototype* row = StageManager::GetBattleConfigByBattleId(m_BattleId);
  // Infinity stands for no time limit, also where the stage has no row. A limit of 180 seconds
  // gives 3 minutes.
  const float minutes = row ? SecondsToWin(m_BattleId, *row) / 60 : std::numeric_limits<float>::infinity();
  Conditions->Host()->SetActive(conditions || !std::isinf(minutes));
  // The parameter goes in without a refresh, so that the text is put together once, by SetTerm,
  // with the new value already in it.
  Conditions->SetParameter("Value", engine::ToText(minutes), engine::Localizer::Refresh::Later);
  Conditions->SetTerm(conditions ? conditions : "Battle/Ready/InTime");
  constexpr float besideRewards = 72;
  TransformExtensions::SetLocalY(Conditions->Host(), conditions ? 0 : besideRewards);
}

// Below those of a card's page its counters would look out.
void BattleReadyDialog::DialogCheck(bool isOnTop) {
  AbstractDialog::DialogCheck(isOnTop);
  // Switches the parent because ShowPrices switches the counter's own node. With one node for
  // both, a refresh under another dialog would bring the counter back.
  Stamina->Host()->Parent()->SetActive(isOnTop);
}

void BattleReadyDialog::Refresh() {
  // Until OnInit has run there is no battle, and the sections below would ask for the mode of an
  // invalid one.
  if (m_BattleId.Type == BattleType::BattleInvalid) return;
  ShowStage();
  ShowRewards();
  ShowStars();
  ShowSweep();
  ShowPrices();
  ShowSquad();
  m_MaxAdBtn->SetActive(BattleAdverts::IsFullPotOffered(m_BattleId));
  m_GiftAdBtn->SetActive(BattleAdverts::IsMorePayOffered(m_BattleId));
}

void BattleReadyDialog::ShowStage() {
  const BattleMode::Traits& mode = BattleMode::Of(m_BattleId.Type);
  std::string title = mode.Title(m_BattleId);
  Title->SetTerm(title);
  // Above zero the number itself goes into the speech for a celebrated battle. Otherwise the
  // stage's own description is used, whose term is derived from the title.
  const int celebrated = mode.Help(m_BattleId);
  const std::string speech = celebrated > 0 ? "Battle/Ready/Celebrated" : title + "/Description";
  Speech->SetParameter("Value", std::to_string(celebrated), engine::Localizer::Refresh::Later);
  Speech->SetTerm(speech);
  Rule->SetTerm(title + "/Rule");
  // Not every title has a rule. Asking for the text first keeps an empty box, or a bare term, off
  // the screen.
  const bool hasRule = engine::Language::FindText(title + "/Rule");
  Rule->Host()->Parent()->SetActive(hasRule);
  constexpr int lastTalkativeChapter = 9;
  Speech->Host()->Parent()->SetActive(m_BattleId.ChapterId <= lastTalkativeChapter &&
                                      engine::Language::FindText(speech));
  // The speech has one height beside a rule and another where the rule's box is hidden.
  TransformExtensions::SetLocalY(Speech->Host()->Parent(), hasRule ? 231 : 339);
  ShowMeantFor(*MeantFor, m_BattleId);
  m_LevelLabel->Host()->Parent()->SetActive(mode.Note);
  if (mode.Note) m_LevelLabel->SetText(mode.Note(m_BattleId));
  // Without a row the picture stays as it is.
  if (const AbstractBattlePrototype* row = StageManager::GetBattleConfigByBattleId(m_BattleId))
    BattleLoadingScreen::ShowScenery(*Scenery, row->Stage);
}

void BattleReadyDialog::ShowRewards() {
  const auto rewards = BattleMode::Of(m_BattleId.Type).Rewards;
  m_RewardGrid->Host()->SetActive(rewards);
  if (rewards) BaseItemCell::ShowAll(*m_RewardGrid, rewards(m_BattleId));
}

void BattleReadyDialog::ShowStars() {
  const auto stars = BattleMode::Of(m_BattleId.Type).Stars;
  m_StarParentObj->SetActive(stars);
  // Stars and rewards share a row: the grid stands at 114 beside the stars and moves to -408 when
  // it has the row to itself.
  TransformExtensions::SetLocalX(m_RewardGrid->Host(), stars ? 114 : -408);
  const bool isBesideOthers = stars || BattleMode::Of(m_BattleId.Type).Rewards;
  TransformExtensions::SetLocalX(Conditions->Host(), isBesideOthers ? 246 : 0);
  if (stars) BlockLevelButton::ShowStars(*m_StarParentObj, stars(m_BattleId));
  m_StarParentObj->Find("InTime/Text")->Get<engine::Localizer>()->SetTerm(TimeGoalOf(m_BattleId));
}

bool BattleReadyDialog::CanSweep() const {
  // Two questions in one: whether the mode knows sweeps at all, and whether this battle may be
  // swept now. The button is shown on the first alone, the prices of a sweep only on both.
  const BattleMode::Traits& mode = BattleMode::Of(m_BattleId.Type);
  return mode.CanSweep && mode.CanSweep(m_BattleId);
}

// The button for a sweep. Until the battle is won it looks like driftwood, and a tap tells what is missing.
void BattleReadyDialog::ShowSweep() {
  m_SkipBattleBtn->SetActive(BattleMode::Of(m_BattleId.Type).CanSweep);
  // A refusal changes only the look of the button here; it isn't disabled, so that a tap can still
  // be answered.
  const Refusal whyNot = WhyNotSweep(m_BattleId);
  auto* sweep = m_SkipBattleBtn->Get<engine::ui::Button>();
  engine::ApplyStyle(*sweep, whyNot.ButtonStyle("button-normal"));
  engine::ApplyStyle(*sweep->Text, whyNot.ButtonStyle("Button46", "ButtonNotYet46"));
  SweepPrice->Host()->SetActive(CanSweep());
  SweepPrice->SetData(PriceOfSweep);
}

void BattleReadyDialog::ShowPrices() {
  // The type needs its namespace, because inside the class the name Price means the cell.
  const game::Price price = BattleMode::Of(m_BattleId.Type).Price(m_BattleId);
  const bool isFree = price.Amount == 0, isInStamina = price.IsIn(PlayerDataKey::Physical);
  Price->Host()->SetActive(!isFree);
  if (!isFree) Price->SetData(price);
  auto* wayOfSweep = m_SkipBattleBtn->Find("WayPrice")->Get<CostCell>();  // it is as long
  wayOfSweep->Host()->SetActive(CanSweep() && !isFree);
  if (!isFree) wayOfSweep->SetData(price);
  // A battle paid in stamina that can be swept shows both counters, stamina for the way and
  // tickets for the sweep. If it can't be swept, the tickets go. A battle paid in something else
  // uses the ticket counter for that.
  Stamina->Host()->SetActive(isInStamina);
  // Of what a sweep costs, else the battle.
  Tickets->Host()->SetActive(CanSweep() || (!isFree && !isInStamina));
  // Asks the node that was switched just above, so the condition stands in one place only.
  if (Tickets->Host()->IsActiveSelf()) Tickets->SetData(CanSweep() ? PriceOfSweep : price);
}

void BattleReadyDialog::ShowTimeLeft(int64_t renewedAt) {
  const bool isWaiting = TimeUtils::IsAhead(renewedAt);
  TimerLabel->Host()->SetActive(isWaiting);
  TransformExtensions::SetLocalY(TimerLabel->Host(), BattleMode::Of(m_BattleId.Type).Rewards ? -108 : 0);
  // The countdown hides its own label when the time has come; nothing else here looks at the clock
  // again.
  if (isWaiting) TimerLabel->ShowUntil(renewedAt, {this, [this] { TimerLabel->Host()->SetActive(false); }});
}

// --- Who comes along ---

const FormationData& BattleReadyDialog::Formation() const {
  return BattleSquad::Of(m_BattleId, Squads->Chosen());
}

// Draws all that hangs on the chosen squad, the style of the battle button and the purse included,
// so a change of tab needs no full Refresh.
void BattleReadyDialog::ShowSquad() {
  const FormationData& formation = Formation();
  // MyTeam has places for a squad of the usual size. A formation with room for more soldiers than
  // a default SquadRoom is drawn in MyCrowd, and only one of the two is visible.
  const bool isCrowd = formation.Room.Soldiers > SquadRoom().Soldiers;
  MyTeam->SetActive(!isCrowd);
  MyCrowd->SetActive(isCrowd);
  ShowTeam(isCrowd ? *MyCrowd : *MyTeam, formation.AllMembers(), formation.Room.Heroes > 0);
  m_FormationTipsObj->SetActive(!formation.Tower() && !formation.Hero());
  // The search through all cards stands last, so it runs only in story battles and only while the
  // setting is 1. Opening the editor from such a battle sets it to 0.
  m_RedPointTips->SetActive(m_BattleId.Type == BattleType::Story &&
                            SettingUtil::GetBattleReadyIsShowRedPoint() == 1 &&
                            std::ranges::any_of(PlayerData::Get().HeroDic().Values(), [&](const auto& card) {
                              return BattleSquad::IsBetter(*card, formation);
                            }));
  // Without anybody it leads to those who could come along.
  const Refusal whyNot =
      formation.AllMembers().empty() ? WhyNotFight(m_BattleId) : WhyNotFight(m_BattleId, formation);
  ApplyStyle(*Battle, whyNot.ButtonStyle("button-main"));
  ShowPurse();
}

static int HighestLevel(const std::vector<std::shared_ptr<HeroData>>& cards) {
  // Empty places are passed over, and nobody at all gives 0. So without known enemies no squad
  // counts as behind.
  int level = 0;
  for (const auto& card : cards)
    if (card) level = std::max(level, card->Level);
  return level;
}

int BattleReadyDialog::LevelOfEnemies() const {
  return HighestLevel(BattleMode::Of(m_BattleId.Type).Enemies(m_BattleId));
}

// Tells how many levels the player's gold would pay for, if his cards are below the enemy's.
void BattleReadyDialog::ShowPurse() {
  constexpr int worthTheWay = 3;
  // Compares only the highest levels: a squad with cards of 5 and 12 is not behind an enemy of 12.
  const bool isBehind = HighestLevel(Formation().AllMembers()) < LevelOfEnemies();
  std::vector<LevelUp::Pupil> pupils;
  for (const auto& card : Formation().AllMembers())
    pupils.push_back({LevelUp::PricesOf(*card->UnitProto), card->Level, LevelUp(*card).Cap()});
  // A number of its own to reckon with; the player's gold isn't touched by this trial.
  int64_t gold = PlayerData::Get().GetAmount(PlayerDataKey::Gold);
  const int levels = LevelUp::TrainEvenly(pupils, gold);
  auto stage = PlayerData::Get().GetLevelById(m_BattleId.ChapterId, m_BattleId.AreaId, m_BattleId.StageId);
  // A stage that the player has no record of counts as not won. With gold for 2 levels the hint
  // stays away, from 3 on it shows.
  Purse->Host()->Parent()->SetActive(m_BattleId.Type == BattleType::Story && !(stage && stage->IsWin) &&
                                     isBehind && levels >= worthTheWay);
  Purse->SetParameter("Value", std::to_string(levels));
}

// Opens the card for which the gold does most; the player can leaf through the others from there. In most
// battles that is the tower, until it is as high as the enemy; then the one with the lowest level.
void BattleReadyDialog::OnPurseClick() {
  auto cards = Formation().AllMembers();
  // The greatest tuple wins, compared from left to right: first who can rise at all, then a tower
  // below the enemy, then the lowest level, for which the sign is turned. With enemies at 12, a
  // tower of 10 goes before a soldier of 4; once the tower has 12, the soldier comes first, since
  // -4 is more than -12.
  auto order = [enemies = LevelOfEnemies()](const auto& card) {
    const bool isTowerBehind = card->IsTower() && card->Level < enemies;
    return std::tuple(!LevelUp::WhyNotRise(*card), isTowerBehind, -card->Level);
  };
  // Turned into an index here, before the list is moved into the dialog and iterators into it are
  // of no more use.
  const auto best = std::ranges::max_element(cards, {}, order) - cards.begin();
  DialogManager::PopDialog<KnapsackUnitDetailsDialog>()->OnInit(std::move(cards), static_cast<int>(best));
}

void BattleReadyDialog::OnSquad(int squad) {
  // Saved at once, so that the next OnInit opens with the same tab.
  PlayerData::Get().Record<PlayerSquads>().CurrentPlayerSquadIndex = squad - 1;
  ShowSquad();
}

void BattleReadyDialog::OnArrayingBtnClick() {
  auto editor = DialogManager::ForceDialog<EditSquadView>();
  editor->OnInit(m_BattleId, Squads->Chosen());
  // Takes the red point off the button, until his cards grow again.
  if (m_BattleId.Type == BattleType::Story) SettingUtil::SetBattleReadyIsShowRedPoint(0);
  // The squad that he has last looked at in the editor is the chosen one.
  editor->OnClose = {this, [this, editor] { Squads->Choose(editor->Squads->Chosen()); }};
}

// --- Into battle ---

void BattleReadyDialog::OnPlayBtnClick() {
  // The order matters: nobody in the squad leads to the editor, a refusal is told and ends the
  // tap, and only a battle that may start is held up by an offer. Each offer returns, so there is
  // at most one, with the full pot before the higher pay. Who declines goes straight into battle
  // through the callback.
  if (Formation().AllMembers().empty()) return OnArrayingBtnClick();
  if (WhyNotFight(m_BattleId, Formation()).Tell()) return;
  auto fight = engine::Bind<&BattleReadyDialog::OnStarBattle>(this);
  if (BattleAdverts::IsFullPotOffered(m_BattleId)) return OfferAdvert(BattleAdverts::FullPot, fight);
  if (BattleAdverts::IsMorePayOffered(m_BattleId)) return OfferAdvert(BattleAdverts::MorePay, fight);
  OnStarBattle();
}

void BattleReadyDialog::OnStarBattle() {
  StartBattle(m_BattleId, Formation().MemberUuids());
}

void BattleReadyDialog::OnMaxAdBtnClick() {
  OfferAdvert(BattleAdverts::FullPot);
}

void BattleReadyDialog::OnGiftBtnClick() {
  OfferAdvert(BattleAdverts::MorePay);
}

void BattleReadyDialog::OnHelped() {
  // Cleared as it is read, so that one offer can start one battle at most. Help asked for with the
  // advert buttons leaves it false, and the dialog stays open.
  if (std::exchange(m_IsOnTheWay, false)) OnStarBattle();
}

void BattleReadyDialog::OfferAdvert(int adId, engine::Callback<> declined) {
  // Whether there is a way to go on also tells where the offer came from: only OnPlayBtnClick
  // passes a callback. It has to be read before the callback is moved away below.
  m_IsOnTheWay = static_cast<bool>(declined);
  std::string stage =
      engine::Format("{0},{1},{2}", m_BattleId.ChapterId, m_BattleId.AreaId, m_BattleId.StageId);
  DialogManager::PopDialog<AdTipsDialog>()->OnInit(adId, stage, std::move(declined));
}

void BattleReadyDialog::OnSkipBattleBtnClick() {
  SweepBattle(m_BattleId, Formation().MemberUuids());
}

REGISTER(ReadyFighter)
REGISTER(BattleReadyDialog)

}  // namespace game
