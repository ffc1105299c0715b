#include "features/familymatters/RaceMainActivityDialog.h"

#include "battle/modes/BattleMode.h"
#include "battle/sim/UnitEnums.h"
#include "camp.pb.h"
#include "engine/core/Class.h"
#include "engine/core/Format.h"
#include "engine/text/Localizer.h"
#include "engine/ui/Label.h"
#include "engine/ui/Layout.h"
#include "engine/ui/Sprite.h"
#include "features/familymatters/PlayerCamps.h"
#include "features/familymatters/RaceActivityBattleLevelDialog.h"
#include "model/PlayerData.h"
#include "ui/Countdown.h"
#include "ui/DialogManager.h"
#include "ui/UIUtils.h"

namespace game {

namespace {

// A family on its picture.
class RaceMainActivityDialogRaceInfo final : public engine::Component {
 public:
  engine::Ref<engine::ui::Sprite> Picture, RaceIcon;
  engine::Ref<engine::Localizer> Name, Floor;
  engine::Ref<engine::SceneObject> Lock, Open;
  engine::Ref<Countdown> OpensIn;
  engine::Ref<engine::ui::Label> BattlesLeft;
  FIELDS(Component, Picture, RaceIcon, Name, Floor, Lock, Open, OpensIn, BattlesLeft)

  void SetData(const ::CampInfo& camp) {
    m_Camp = camp.campid();
    const Race race = PlayerCamps::RaceOfCamp(m_Camp);
    Picture->SetSpriteName("family-" + engine::NameOf(race));
    const engine::Color dusk(0.6f, 0.6f, 0.6f);
    Picture->SetColor(camp.isopen() ? engine::Color() : dusk);
    RaceIcon->SetSpriteName(UIUtils::GetRaceIconBayRce(race));
    Name->SetTerm(UIUtils::GetTermByRace(race));
    Lock->SetActive(!camp.isopen());
    Open->SetActive(camp.isopen());
    const int64_t opensAt = PlayerData::Get().Record<PlayerCamps>().OpensAt(m_Camp);
    OpensIn->Host()->SetActive(!camp.isopen() && opensAt > 0);
    OpensIn->ShowUntil(opensAt);
    Floor->SetParameter("floor", engine::ToText(std::min(camp.camplevel(), PlayerCamps::TopCampFloor())));
    BattlesLeft->SetText(BattleMode::Of(BattleType::CampChallenge).Note({BattleType::CampChallenge, m_Camp}));
  }

  void OnClick() {
    const ::CampInfo* camp = PlayerData::Get().Record<PlayerCamps>().FindCamp(m_Camp);
    if (camp && camp->isopen()) DialogManager::PopDialog<RaceActivityBattleLevelDialog>()->OnInit(m_Camp);
  }
  METHODS(Component, OnClick)

 private:
  int m_Camp = 0;
};

REGISTER(RaceMainActivityDialogRaceInfo)

}  // namespace

void RaceMainActivityDialog::Refresh() {
  const auto& today = PlayerData::Get().Record<PlayerCamps>().CampActivityData;
  if (!today) return;
  std::vector<::CampInfo> families(today->campinfo().begin(), today->campinfo().end());
  std::ranges::stable_sort(families, {},
                           [](const auto& camp) { return PlayerCamps::RaceOfCamp(camp.campid()); });
  Families->Show(
      families, FamilyTemplate,
      [](RaceMainActivityDialogRaceInfo& family, const ::CampInfo& camp) { family.SetData(camp); });
}

REGISTER(RaceMainActivityDialog)

}  // namespace game
