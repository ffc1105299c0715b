/*
 * Shows what a new star has changed by setting the card beside a copy that is computed with one
 * star less. OnInit puts the rewards aside, fills both halves and lets ShowSkill compare the two
 * unit prototypes. DoHide later passes the rewards on to their own dialog. The card must have its
 * new star already when it comes here.
 */
#include "features/heroes/UpgradeSuccessDialog.h"

#include "battle/sim/UnitPrototype.h"
#include "battle/view/FxVisual.h"
#include "engine/core/Class.h"
#include "engine/core/Format.h"
#include "engine/text/Localizer.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"
#include "features/heroes/SkillLessons.h"
#include "features/heroes/UnitSkillPrototype.h"
#include "model/HeroData.h"
#include "reward.pb.h"
#include "ui/DialogManager.h"
#include "ui/HeroIconItem.h"
#include "ui/RewardDialog.h"

namespace game {

void UpgradeSuccessDialog::OnInit(const std::shared_ptr<HeroData>& card, const ::RewardList& goldBack) {
  *m_GoldBack = goldBack;
  // Nothing remembers the earlier values, so they are worked out anew. Hero, level and skin stay
  // the same, so that the numbers differ by the star alone.
  auto before = HeroData::CreateALocalHeroDataByConfigId(
      {.HeroId = card->HeroId, .Level = card->Level, .Star = card->Star - 1, .WearSkin = card->WearSkin});
  Title->SetParameter("Value", std::to_string(card->Star));
  Description->SetTerm(card->UnitProto->UnitDescription);
  Before->SetData(*before);
  Now->SetData(*card);
  auto show = [](auto& label, int value) { label->SetText(engine::Format("{0:n0}", value)); };
  show(HealthBefore, before->HP());
  show(HealthNow, card->HP());
  show(ForceBefore, before->Attack());
  show(ForceNow, card->Attack());
  ShowSkill(*before, *card);
  Burst->Play("level-up", {0, -130});
}

void UpgradeSuccessDialog::ShowSkill(const HeroData& before, const HeroData& now) {
  Skill->SetActive(false);
  const UnitSkillPrototype& skills = UnitSkillDatas[now.UnitProto->BaseUnitId()];
  const auto &old = before.UnitProto->AttackDescription, &present = now.UnitProto->AttackDescription;
  // The lists may differ in length, and the shortest one ends the loop. If several skills changed,
  // the last of them stays on show.
  for (size_t i = 0; i < std::min({present.size(), skills.SkillNameList.size(), skills.SkillIconList.size()});
       ++i) {
    if (present[i] == "NULL" || (i < old.size() && old[i] == present[i])) continue;
    // Lessons up to the old star were known before. With lessons at stars 1, 3 and 5, a rise from
    // 2 to 3 shows 1 and then 2.
    auto known = std::ranges::count_if(SkillLessons(*now.UnitProto, i), [&](const UnitPrototype* lesson) {
      return lesson->Rarity <= before.Star;
    });
    SkillBefore->SetParameter("Value", std::to_string(known));
    SkillNow->SetParameter("Value", std::to_string(known + 1));
    Skill->SetActive(true);
    SkillName->SetTerm(skills.SkillNameList[i]);
    SkillIcon->SetSpriteName(skills.SkillIconList[i]);
  }
}

void UpgradeSuccessDialog::DoHide() {
  auto rewards = RewardManager::GetRewardData(*m_GoldBack);
  // Emptied once the rewards are converted, so that hiding the dialog again doesn't show them
  // twice.
  m_GoldBack->Clear();
  if (!rewards.empty())
    DialogManager::PopDialog<RewardDialog>()->SetData(std::move(rewards),
                                                      {.TitleTips = "Evolution/GoldBack"});
}

REGISTER(UpgradeSuccessDialog)

}  // namespace game
