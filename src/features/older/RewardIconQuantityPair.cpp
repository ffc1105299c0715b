/*
 * Shows a reward as an icon with its amount, and can count the amount up to a multiplied one. Init
 * has to come first: it picks the icon, sets the unit's tags and stores the amount and both
 * multipliers, which PlayAnimAndUpdateReward reads later. Both write the text through Show, which
 * centres the pair anew.
 */
#include "features/older/RewardIconQuantityPair.h"

#include "battle/sim/UnitPrototype.h"
#include "engine/core/Class.h"
#include "engine/core/Clock.h"
#include "engine/core/Format.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"
#include "features/older/TagUI.h"
#include "foundation/TransformExtensions.h"
#include "settings/LocKey.h"
#include "startup/GameManager.h"

namespace game {

namespace {

constexpr double HoldSeconds = 1, CountSeconds = 1;

std::string IconOf(const std::string& rewardType, const std::string& rewardArg) {
  static const std::map<std::string, std::string> icons = {
      {"xp", "icon-experience"},  {"vp", "icon-arena"},    {"gold", "icon-gold"},
      {"energy", "icon-stamina"}, {"card", "icon-heroes"}, {"chest", "item-crate"}};
  // A prefix test, so longer types that begin with "gem" get this icon too.
  if (rewardType.starts_with("gem")) return "icon-gems";
  if (rewardType == "unit") {
    const UnitPrototype* unit = Units.Find(rewardArg);
    return unit ? unit->HeadIcon : "";
  }
  auto found = icons.find(rewardType);
  return found == icons.end() ? "" : found->second;
}

}  // namespace

void RewardIconQuantityPair::Init(const std::string& rewardType, int64_t rewardAmount,
                                  const std::string& rewardArg, float multiplier, float displayMultiplier) {
  m_RewardAmount = rewardAmount;
  m_Multiplier = multiplier;
  m_DisplayMultiplier = displayMultiplier;
  Icon->SetSpriteName(IconOf(rewardType, rewardArg));
  // Null for other types and for an unknown unit id; both tags then get an empty name.
  const UnitPrototype* unit = rewardType == "unit" ? Units.Find(rewardArg) : nullptr;
  Race->SetCurrentTag(unit ? engine::NameOf(unit->Race) : "");
  Quality->SetCurrentTag(unit ? engine::NameOf(static_cast<UnitQualityLevels>(unit->Quality)) : "");
  bool isFilledUp = rewardType == "energy" && rewardAmount < 0;
  Show(isFilledUp ? GameManager::GetText(LocKey::UI_LEVEL_UP_DIALOG_MAX_ENERGY)
                  : engine::ToText(displayMultiplier * static_cast<double>(rewardAmount), "n0"));
}

void RewardIconQuantityPair::Show(const std::string& quantity) {
  QuantityLabel->SetText(quantity);
  // The text is set before this because its width moves the icon. With centred pivots, an icon of
  // 40, a text of 60 and a space of 20 put the text at 30 and the icon at -40, so the pair spans
  // -60 to 60.
  TransformExtensions::SetLocalX(QuantityLabel->Host(), (Icon->Width() + AutoArrangeSpace) / 2);
  TransformExtensions::SetLocalX(Icon->Host(), -(QuantityLabel->Width() + AutoArrangeSpace) / 2);
}

engine::Routine RewardIconQuantityPair::PlayAnimAndUpdateReward() {
  // With equal multipliers there is nothing to count, and the text of Init stays.
  if (m_Multiplier == m_DisplayMultiplier) co_return;
  double amount = static_cast<double>(m_RewardAmount);
  double countsFrom = engine::Clock::GameTime() + HoldSeconds;
  for (double factor = 0; factor < 1; co_await engine::NextFrame()) {
    // Below 0 during the first second, so the clamp holds the displayed amount. For 150 counting
    // from 1 to 2 times, 1.5 seconds in gives factor 0.5 and shows 225. The loop ends after factor
    // 1 has been shown, so the last text is the exact total.
    factor = std::clamp((engine::Clock::GameTime() - countsFrom) / CountSeconds, 0., 1.);
    Show(engine::ToText(amount * std::lerp(m_DisplayMultiplier, m_Multiplier, factor), "n0"));
  }
}

REGISTER(RewardIconQuantityPair)

}  // namespace game
