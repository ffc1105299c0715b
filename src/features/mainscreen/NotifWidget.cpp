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
  const auto marks = Host()->GetAllInTree<NotifWidget>();
  const NotifWidget* loudest = FindLoudest(marks);
  for (NotifWidget* mark : marks)
    mark->SetNotifsActive(mark == loudest  ? NotifVoice::Loud
                          : HasGift(*mark) ? NotifVoice::Gift
                                           : NotifVoice::New);
}

std::string NotifVoices::LoudPlace() const {
  const NotifWidget* loudest = FindLoudest(Host()->GetAllInTree<NotifWidget>());
  const auto* button = loudest ? loudest->Host()->FindInParents<UnLockBtnItemComponent>() : nullptr;
  return button ? button->Text->Text() : "";
}

bool NotifVoices::HasGift(const NotifWidget& mark) const {
  const std::string& feature = mark.Get<RedPointNode>()->Feature;
  return std::ranges::any_of(Gifts,
                             [&mark](RedPointFunctionBranch news) {
                               return mark.StandsFor(news) && RedPointSystem::Holds(news);
                             }) ||
         (std::ranges::count(FeaturesWithGifts, feature) > 0 && FeatureDoor::HasNews(feature));
}

NotifWidget* NotifVoices::FindLoudest(const std::vector<NotifWidget*>& marks) const {
  for (RedPointFunctionBranch news : Loud) {
    if (!RedPointSystem::Holds(news)) continue;
    const auto mark = std::ranges::find_if(marks, [news](const NotifWidget* each) {
      return each->StandsFor(news) && each->IsTypeEnabled(true);
    });
    if (mark != marks.end()) return *mark;
  }
  return nullptr;
}

REGISTER(NotifWidget)
REGISTER(NotifVoices)

}  // namespace game
