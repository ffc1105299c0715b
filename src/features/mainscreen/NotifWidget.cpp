#include "features/mainscreen/NotifWidget.h"

#include "data/GameConfig.h"
#include "engine/core/Class.h"
#include "engine/ui/Label.h"
#include "model/PlayerData.h"
#include "ui/FeatureDoor.h"
#include "ui/RedPointSystem.h"
#include "ui/UnLockBtnItemComponent.h"

namespace game {

bool NotifWidget::StandsFor(RedPointFunctionBranch news) const {
  return std::ranges::count(Get<RedPointNode>()->Branches, news) > 0;
}

bool NotifWidget::IsTypeEnabled(bool isHard) const {
  const GameConfig& config = GameConfig::Get();
  const PlayerData& player = PlayerData::Get();
  const float level = static_cast<float>(player.PlayerLevel()) + player.PlayerLevelProgress();
  if (level < (isHard ? config.HardNotifLevelRequirement : config.SoftNotifLevelRequirement)) return false;

  const auto type = engine::FindEnum<NotifType>(Type);
  if (!type) return true;
  const auto& enabled = isHard ? config.EnabledHardNotif : config.EnabledSoftNotif;
  const auto place = static_cast<size_t>(*type);
  const auto& levels = config.SpecificNotifLevelRequirement;
  return std::ranges::any_of(enabled,
                             [type](auto& name) { return engine::FindEnum<NotifType>(name) == type; }) &&
         (place >= levels.size() || level >= levels[place]);
}

void NotifWidget::SetNotifsActive(NotifVoice voice) {
  HardNotif->SetActive(voice == NotifVoice::Loud);
  GiftNotif->SetActive(voice == NotifVoice::Gift && IsTypeEnabled(true));
  SoftNotif->SetActive(voice == NotifVoice::New && IsTypeEnabled(false));
}

void NotifVoices::Refresh() {
  const NotifWidget* loudest = FindLoudest();
  const NotifWidget* gift = loudest ? nullptr : FindGift();
  for (NotifWidget* mark : Host()->GetAllInTree<NotifWidget>())
    mark->SetNotifsActive(mark == loudest ? NotifVoice::Loud
                          : mark == gift  ? NotifVoice::Gift
                                          : NotifVoice::New);
}

std::string NotifVoices::LoudPlace() const {
  const NotifWidget* loudest = FindLoudest();
  const auto* button = loudest ? loudest->Host()->FindInParents<UnLockBtnItemComponent>() : nullptr;
  return button ? button->Text->Text() : "";
}

// The first mark that fits and may speak up at the player's level, or none.
template <class Condition>
static NotifWidget* FindMark(const engine::SceneObject& screen, Condition fits) {
  for (NotifWidget* mark : screen.GetAllInTree<NotifWidget>())
    if (fits(*mark) && mark->IsTypeEnabled(true)) return mark;
  return nullptr;
}

static NotifWidget* FindMarkOf(const engine::SceneObject& screen,
                               const std::vector<RedPointFunctionBranch>& kinds) {
  for (RedPointFunctionBranch news : kinds) {
    if (!RedPointSystem::Holds(news)) continue;
    if (auto* mark = FindMark(screen, [news](const auto& each) { return each.StandsFor(news); })) return mark;
  }
  return nullptr;
}

NotifWidget* NotifVoices::FindLoudest() const {
  return FindMarkOf(*Host(), Loud);
}

NotifWidget* NotifVoices::FindGift() const {
  if (auto* mark = FindMarkOf(*Host(), Gifts)) return mark;
  return FindMark(*Host(), [this](const NotifWidget& mark) {
    const std::string& feature = mark.Get<RedPointNode>()->Feature;
    return std::ranges::count(FeaturesWithGifts, feature) > 0 && FeatureDoor::HasNews(feature);
  });
}

REGISTER(NotifWidget)
REGISTER(NotifVoices)

}  // namespace game
