/*
 * Lists what the current toll round brings beside what the next one will, both computed by
 * TollRate::Of, and colours a rate of the next round as a gain where it beats the present one.
 * Both lists are built anew from the player's record on each refresh, so the dialog keeps no
 * state.
 */
#include "features/toll/OnHookRewardInfoDialog.h"

#include "engine/core/Class.h"
#include "engine/scene/Style.h"
#include "engine/text/Localizer.h"
#include "engine/ui/Label.h"
#include "engine/ui/Layout.h"
#include "engine/ui/Sprite.h"
#include "features/toll/PlayerOfflineReward.h"
#include "features/toll/TollRate.h"
#include "model/PlayerData.h"

namespace game {

namespace {

class OnHookRewardInfoDialogLine final : public engine::Component {
 public:
  engine::Ref<engine::ui::Sprite> Icon;
  engine::Ref<engine::Localizer> Text;
  FIELDS(Component, Icon, Text)

  void SetData(const TollRate& rate, bool isBetter) {
    Icon->SetSpriteName(rate.Icon);
    Text->SetTerm(rate.Term);
    Text->SetParameter("Value", rate.Value);
    Text->Get<engine::ui::Label>()->SetColor(*engine::Style::FindColor(isBetter ? "Gain" : "OnPaper"));
  }
};

REGISTER(OnHookRewardInfoDialogLine)

}  // namespace

void OnHookRewardInfoDialog::Refresh() {
  const auto& toll = PlayerData::Get().Record<PlayerOfflineReward>();
  if (!toll.IsLoaded) return;
  const auto now = TollRate::Of(*toll.Round);
  Now->Show(now, LineTemplate,
            [](OnHookRewardInfoDialogLine& line, const TollRate& rate) { line.SetData(rate, false); });
  // In the last round this list stays empty, which also switches LastRound on below.
  const auto next = toll.NextRound ? TollRate::Of(*toll.NextRound) : std::vector<TollRate>();
  Next->Show(next, LineTemplate, [&now](OnHookRewardInfoDialogLine& line, const TollRate& rate) {
    // Rates are matched by term and not by place, as the lists can differ in length. A term that
    // this round lacks counts as better. Worth is compared because Value is only text: a find
    // every 2 hours is worth -2 and one every 1.5 hours -1.5, so the shorter wait wins.
    const auto before = std::ranges::find(now, rate.Term, &TollRate::Term);
    line.SetData(rate, before == now.end() || rate.Worth > before->Worth);
  });
  LastRound->SetActive(next.empty());
}

REGISTER(OnHookRewardInfoDialog)

}  // namespace game
