#include "data/DesignTable.h"
#include "features/events/ActivityPrototype.h"
#include "features/events/ActivitySevenDayPreviewPrototype.h"
#include "features/events/ActivitySevenDayPrototype.h"
#include "features/events/FlowerLevelPrototype.h"
#include "features/events/FlowerPKPrototype.h"
#include "features/events/FlowerTimesPrototype.h"
#include "features/events/LevelPassPrototype.h"
#include "features/events/OfflineHeroPrototype.h"
#include "features/events/OfflineRewardPrototype.h"
#include "features/events/OfflineShipPrototype.h"
#include "features/events/RoulettePrototype.h"
#include "features/events/ServeCodePrototype.h"
#include "features/events/ServeNewRewardPrototype.h"
#include "features/events/ServeOldRewardPrototype.h"
#include "features/events/ServeTaskPrototype.h"
#include "features/events/SevenDayBoxPrototype.h"
#include "features/events/SevenDayPreviewPrototype.h"
#include "features/events/SevenDayPrototype.h"
#include "features/events/SevendayRewardPrototype.h"
#include "features/events/SignInPrototype.h"
#include "features/events/StoryPassPrototype.h"
#include "features/events/TreePrototype.h"
#include "features/events/WarTokenPrototype.h"

namespace game {

DESIGN_TABLE(ActivityPrototypeDatas, "td_activity_data", Id, Refuse)
DESIGN_TABLE(ActivitySevenDayDatas, "td_activity_7day_data", Id, Refuse)
DESIGN_TABLE(ActivitySevenDayPreviewDatas, "td_activity_7day_preview_data", Id, Refuse)
DESIGN_TABLE(FlowerLevelDatas, "td_flower_reward_data", Id, Replace)
DESIGN_TABLE(FlowerPKDatas, "td_flower_pk_reward_data", Id, Replace)
DESIGN_TABLE(FlowerTimesDatas, "td_flower_count_reward_data", Id, Replace)
DESIGN_TABLE(LevelPassDatas, "td_growth_reward_data", Id, Refuse)
DESIGN_TABLE(OfflineHeroDatas, "td_offline_hero_data", Id, Refuse)
DESIGN_TABLE(OfflineRewardDatas, "td_offline_reward_data", Id, Refuse)
DESIGN_TABLE(OfflineShipDatas, "td_offline_ship_data", Id, Refuse)
DESIGN_TABLE(RoulettePrototypeDatas, "td_roulette_data", Id, Refuse)
DESIGN_TABLE(ServeCodePrototypeDatas, "td_serve_code_data", TypeId, Refuse)
DESIGN_TABLE(ServeNewRewardPrototypeDatas, "td_serve_new_reward_data", Id, Refuse)
DESIGN_TABLE(ServeOldRewardPrototypeDatas, "td_serve_old_reward_data", Id, Refuse)
DESIGN_TABLE(ServeTaskPrototypeDatas, "td_serve_task_data", Id, Refuse)
DESIGN_TABLE(SevenDayBoxDatas, "td_weekly_reward_box_data", Id, Refuse)
DESIGN_TABLE(SevenDayDatas, "td_weekly_reward_data", Id, Refuse)
DESIGN_TABLE(SevenDayPreviewDatas, "td_weekly_reward_preview_data", Id, Refuse)
DESIGN_TABLE(SevendayRewardDatas, "td_sevenday_reward_data", Id, Refuse)
DESIGN_TABLE(SignInDatas, "td_sign_data", Id, Refuse)
DESIGN_TABLE(StoryPassDatas, "td_story_pass_data", Id, Refuse)
DESIGN_TABLE(TreePrototypeDatas, "td_tree_data", Id, Refuse)
DESIGN_TABLE(WarTokenDatas, "td_battle_pass_data", Id, Refuse)

const OfflineHeroPrototype* FindOfflineHeroPrototype(int heroId, int star) {
  if (heroId == 0 || star == 0) return nullptr;
  return OfflineHeroDatas.FindFirst(
      [&](const OfflineHeroPrototype& hero) { return hero.HeroId == heroId && hero.HeroStar == star; });
}

std::vector<const WarTokenPrototype*> FindWarTokenPrototypeList(int stage) {
  if (stage == 0) return {};
  return WarTokenDatas.FindAll([&](const WarTokenPrototype& level) { return level.Stage == stage; });
}

std::vector<const SignInPrototype*> FindSignInPrototypeListFromRound(int round) {
  if (round == 0) return {};
  return SignInDatas.FindAll([&](const SignInPrototype& day) { return day.Round == round; });
}

}  // namespace game
