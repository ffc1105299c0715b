#pragma once

#include "engine/ui/Widgets.h"
#include "protocol/Kept.h"
#include "ui/AbstractDialog.h"

class RewardList;

namespace game {

class FxVisual;
class HeroIconItem;
struct HeroData;

// A card has got another star: what it was, and what it is now.
class UpgradeSuccessDialog final : public AbstractDialog {
 public:
  // The player has the rewards already. He sees them when he closes this.
  void OnInit(const std::shared_ptr<HeroData>& card, const ::RewardList& goldBack);

  engine::Ref<engine::Localizer> Title, Description;
  engine::Ref<HeroIconItem> Before, Now;
  engine::Ref<engine::ui::Label> HealthBefore, HealthNow, ForceBefore, ForceNow;
  engine::Ref<engine::SceneObject> Skill;  // one that this star brings, or improves
  engine::Ref<engine::Localizer> SkillName, SkillBefore, SkillNow;
  engine::Ref<engine::ui::Sprite> SkillIcon;
  engine::Ref<FxVisual> Burst;  // around the card
  FIELDS(AbstractDialog, Title, Description, Before, Now, HealthBefore, HealthNow, ForceBefore, ForceNow,
         Skill, SkillName, SkillBefore, SkillNow, SkillIcon, Burst)

  void DoHide() override;

 private:
  void ShowSkill(const HeroData& before, const HeroData& now);

  Kept<::RewardList> m_GoldBack;
};

}  // namespace game
