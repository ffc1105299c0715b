/*
 * Runs the reveal of a card as two clips: SetDataByUUID fills the widgets and starts the knocks,
 * OpenDoor starts Enters. A tap before the end jumps there through ShowAll, and a later one goes
 * on through GoOn. Since GoOn may ask CallNext to put another card into the same dialog,
 * SetDataByUUID first clears what the card before left behind. The close callback waits until
 * DoHide.
 */
#include "features/draws/NewHeroGetDialog.h"

#include "battle/sim/BattleId.h"
#include "battle/sim/UnitPrototype.h"
#include "battle/view/UIAnimatedSkeletonWidget.h"
#include "engine/audio/AudioClip.h"
#include "engine/core/Class.h"
#include "engine/core/Clock.h"
#include "engine/text/Language.h"
#include "engine/text/Localizer.h"
#include "engine/tween/ClipPlayer.h"
#include "engine/ui/Sprite.h"
#include "features/squad/BattleSquad.h"
#include "foundation/AudioManager.h"
#include "foundation/TransformExtensions.h"
#include "model/FormationData.h"
#include "model/HeroData.h"
#include "model/PlayerData.h"
#include "model/PlayerSquads.h"
#include "ui/AbstractUIView.h"
#include "ui/GameStateManager.h"
#include "ui/HeroIconItem.h"
#include "ui/StarComponent.h"
#include "ui/TipDialog.h"
#include "ui/UIUtils.h"
#include "ui/UnitPreview.h"

namespace game {

namespace {

// The knocks follow the beat of the screen's music. Screens without any, as after a battle, get knocks
// without a wait.
bool HasMusic() {
  const AbstractUIView* view = GameStateManager::GetCurrentView();
  return view && view->MenuMusic();
}

FormationData& CurrentSquad() {
  // Squads are numbered from 1 here, so index 0 asks for squad 1.
  return BattleSquad::Of({BattleType::Story},
                         PlayerData::Get().Record<PlayerSquads>().CurrentPlayerSquadIndex + 1);
}

// Whether the squad has room for the card, so that no other one has to leave, and can be saved with it.
bool IsWantedInSquad(const HeroData& card) {
  const FormationData& squad = CurrentSquad();
  // ContainsUnit answers -1 for a card that is not in the squad. A squad without a tower takes
  // nothing but a tower, as it could not be saved otherwise.
  return squad.ContainsUnit(card.Uuid) == -1 && squad.HasRoomFor(card) && (squad.Tower() || card.IsTower()) &&
         !BattleSquad::WhyNotSave({BattleType::Story});
}

bool IsFirstOfKind(const HeroData& card) {
  // The card is in HeroDic already, so the strict comparison keeps it from counting against
  // itself. Of two with Uuids 7 and 9, 7 is the first of its kind and 9 is not, even when both
  // came in one draw.
  return std::ranges::none_of(PlayerData::Get().HeroDic(), [&](const auto& owned) {
    return owned.second->UnitProto->IntBaseUnitId == card.UnitProto->IntBaseUnitId && owned.first < card.Uuid;
  });
}

}  // namespace

void NewHeroGetDialog::SetDataByUUID(int64_t heroUUID) {
  m_HasShownSkill = false;
  for (const auto& place : {Figure, VictimFigure}) TransformExtensions::DestroyAllChildren(place);
  Motion->Stop();
  Motion->Play(HasMusic() ? "KnocksToMusic" : "Knocks");
  // Applies the first pose now, before the next frame can show the old one.
  Motion->Sample();
  m_Hero = PlayerData::Get().GetPlayerHero(heroUUID);
  // Without a hero ToSquad stays hidden, and OnToSquad relies on that when it reads m_Hero.
  const bool isWanted = m_Hero && IsWantedInSquad(*m_Hero);
  ToSquad->SetActive(isWanted);
  ComeIn->SetActive(!isWanted);
  if (!m_Hero) return;
  const UnitPrototype& unit = *m_Hero->UnitProto;
  Portrait->SetSpriteName(HeroIconItem::LargePortraitOf(*m_Hero));
  RaceIcon->SetSpriteName(unit.RaceIcon());
  HeroName->SetTerm(unit.LocKey);
  HeroDes->SetTerm(unit.UnitDescription);
  Rarity->SetTerm(UIUtils::GetRarityKey(unit.Quality));
  Stars->SetData(m_Hero->Star);
  NewTag->SetActive(IsFirstOfKind(*m_Hero));
  RarityLight->SetColor(engine::Color(unit.QualityLook().QualityFontColor));
}

// The screen's own music follows, also when the dialog closes before.
void NewHeroGetDialog::PlayKnockMusic() {
  // Needs a current view; HasMusic has found one when KnocksToMusic is chosen.
  AudioManager::Instance()->PauseMusic();
  AudioManager::Instance()->PlayMusic(KnockMusic, false);
  AudioManager::Instance()->QueueMusic(GameStateManager::GetCurrentView()->MenuMusic(), true);
}

void NewHeroGetDialog::OpenDoor() {
  // Counted from the opening, not from the knocks: a door that opens at 10.0 can be closed from
  // 10.5 with the default DelayTime.
  m_MayCloseAt = engine::Clock::RealTime() + DelayTime;
  Motion->Stop();
  Motion->Play("Enters");
  Motion->Sample();
  OnEntered();
}

void NewHeroGetDialog::ShowAll() {
  // During the knocks Enters is not playing yet, so the door has to open first; that also tells
  // OnEntered and starts the delay.
  if (!Motion->IsPlaying("Enters")) OpenDoor();
  Motion->Find("Enters")->SetFraction(1);
  Motion->Sample();
  ShowSkill();
}

// --- What he can do ---

void NewHeroGetDialog::ShowSkill() {
  // The exchange comes last, so the flag is set only for a hero with a figure. It lets both the
  // clip and ShowAll call this without adding the previews twice.
  if (!m_Hero || m_Hero->IsTower() || std::exchange(m_HasShownSkill, true)) return;
  AddUnitPreview(Figure, *m_Hero->UnitProto, m_Hero->NowWearSkinName());
  AddUnitPreview(VictimFigure, Units[Victim]);
  auto* figure = Figure->Get<UIAnimatedSkeletonWidget>();
  // The attack stands in when Skill_01 can't be played.
  if (!figure->Play("Skill_01")) figure->Play("Attack_01");
}

void NewHeroGetDialog::ShowVictim() {
  // For a tower ShowSkill adds no victim, so there may be none to find.
  if (auto* victim = VictimFigure->Find<UIAnimatedSkeletonWidget>()) victim->Play("Knockback_01");
}

// --- Onwards ---

bool NewHeroGetDialog::MayClose() const {
  // After ShowAll the fraction is 1 at once, and only the delay stops a double tap from closing
  // the dialog.
  return Motion->Find("Enters")->Fraction() >= 1 && engine::Clock::RealTime() >= m_MayCloseAt;
}

void NewHeroGetDialog::GoOn() {
  if (!CallNext || !CallNext()) DestroyDialog();
}

void NewHeroGetDialog::OnBackClick() {
  if (MayClose())
    GoOn();
  else
    ShowAll();
}

void NewHeroGetDialog::OnToSquad() {
  if (!MayClose()) return ShowAll();
  CurrentSquad().AddUnitFromArmy(m_Hero->Uuid);
  // The name is taken now, because GoOn may change m_Hero or destroy the dialog before the squad
  // is saved. For the same reason the callback belongs to Nobody.
  auto tell = [name = engine::Language::Text(m_Hero->UnitProto->LocKey)] {
    TipDialog::Show("Draw/Reveal/ComesAlong", {{"Name", name}});
  };
  BattleSquad::Save({BattleType::Story}, {engine::Nobody, tell});
  GoOn();
}

void NewHeroGetDialog::DoHide() {
  // Emptied before the call, so that hiding again can't run it twice.
  if (auto closed = std::exchange(m_closeCB, nullptr)) closed();
}

REGISTER(NewHeroGetDialog)

}  // namespace game
