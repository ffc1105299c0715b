/*
 * Shows the squad, the battles left and the buttons for one battle, and leads on to fighting,
 * sweeping or editing the squad. SetBattle keeps the id and asks for a refresh; Refresh then fills
 * the widgets from the squad, the traits of the battle type and WhyNotFight. Until a battle has
 * been set, the type is BattleInvalid and Refresh returns at once.
 */
#include "features/challenges/ChallengeEntry.h"

#include "battle/modes/BattleCommands.h"
#include "battle/modes/BattleMode.h"
#include "battle/sim/UnitPrototype.h"
#include "engine/core/Class.h"
#include "engine/core/Format.h"
#include "engine/text/Localizer.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "engine/ui/Layout.h"
#include "engine/ui/Sprite.h"
#include "features/challenges/MeantFor.h"
#include "features/squad/BattleSquad.h"
#include "features/squad/EditSquadView.h"
#include "features/squad/SquadPlaces.h"
#include "model/FormationData.h"
#include "model/HeroData.h"
#include "ui/BaseItemCell.h"
#include "ui/DialogManager.h"

namespace game {

namespace {

// A card of the squad, or the place for one.
class ChallengeEntryMember final : public engine::Component {
 public:
  engine::Ref<engine::ui::Sprite> Frame, Portrait;
  engine::Ref<engine::SceneObject> Plus, Shield;
  engine::Ref<engine::ui::Label> Level;
  FIELDS(Component, Frame, Portrait, Plus, Shield, Level)

  void SetData(const HeroData* card) {
    Plus->SetActive(!card);
    Portrait->Host()->SetActive(card);
    Shield->SetActive(card);
    Frame->SetSpriteName(card ? BaseItemCell::FrameOf(card->UnitProto->Quality) : "frame-item-empty");
    // The portrait and the level are hidden for an empty place, and there is no card to read them
    // from.
    if (!card) return;
    Portrait->SetSpriteName(card->HeroIcon());
    Level->SetText(engine::ToText(card->Level));
  }
};

REGISTER(ChallengeEntryMember)

}  // namespace

void ChallengeEntry::SetBattle(const BattleId& battle) {
  m_Battle = battle;
  RefreshSoon();
}

void ChallengeEntry::Refresh() {
  if (m_Battle.Type == BattleType::BattleInvalid) return;
  constexpr int places = 6;
  Squad->Show(InPlaces(BattleSquad::Of(m_Battle).AllMembers(), places), MemberTemplate,
              [](ChallengeEntryMember& member, const auto& card) { member.SetData(card.get()); });
  ShowMeantFor(*MeantFor, m_Battle);
  const BattleMode::Traits& mode = BattleMode::Of(m_Battle.Type);
  BattlesLeft->SetText(mode.Note(m_Battle));
  ApplyStyle(*BattleButton, WhyNotFight(m_Battle).ButtonStyle("button-main"));
  // Without a CanSweep in the mode, the button stays as the template has it.
  if (mode.CanSweep) SweepButton->SetActive(mode.CanSweep(m_Battle));
}

void ChallengeEntry::OnPlay() {
  const FormationData& squad = BattleSquad::Of(m_Battle);
  // Asked before WhyNotFight, so that a player without a squad gets to the editor.
  if (squad.AllMembers().empty()) return OnSquad();
  // A reason that has been told ends it here; the battle starts only without one.
  if (WhyNotFight(m_Battle, squad).Tell()) return;
  StartBattle(m_Battle, squad.MemberUuids());
}

void ChallengeEntry::OnSquad() {
  DialogManager::ForceDialog<EditSquadView>()->OnInit(m_Battle, 1);
}

void ChallengeEntry::OnSweep() {
  // Only the type goes along, not the chapter or area of m_Battle.
  SweepBattle({m_Battle.Type});
}

REGISTER(ChallengeEntry)

}  // namespace game
