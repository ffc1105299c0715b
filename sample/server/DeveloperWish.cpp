#include "server/DeveloperWish.h"

#include "battle.pb.h"
#include "battle/sim/UnitPrototype.h"
#include "battle/sim/driver/BattleRules.h"
#include "engine/core/Format.h"
#include "engine/core/Text.h"
#include "features/tasks/TaskPrototype.h"
#include "init.pb.h"
#include "model/MainStoryPrototype.h"
#include "model/PrivilegeData.h"
#include "server/Player.h"
#include "task.pb.h"

namespace server {

namespace {

void Add(Player& player, const std::vector<int>& goods) {
  BattleAcceptRewardResponse unseen;
  player.Give(goods, unseen);
  // A price of 0 has the new amount pushed to the game.
  if (goods[0] == ResourceType) player.Pay({goods[0], goods[1], 0}, unseen);
}

// With all stars.
void WinStory(Player& player, int lastChapter) {
  auto& stages = *player.Kept<Init>().mutable_story();
  stages.Clear();
  player.Kept<Init>().set_curchapterid(std::min(lastChapter, game::StoryDatas.Size()));
  for (const game::MainStoryPrototype& chapter : game::StoryDatas)
    for (int area = 1; chapter.Id <= lastChapter && area <= chapter.AreaNum; ++area)
      for (int number = 1; game::BattleRules::FindRow({game::BattleType::Story, chapter.Id, area, number});
           ++number) {
        StoryInfo& stage = *stages.Add();
        stage.set_chapterid(chapter.Id);
        stage.set_areaindex(area);
        stage.set_stageindex(number);
        stage.set_iswin(true);
        for (int star = 0; star < 3; ++star) stage.add_star(1);
      }
  // What comes with the first chapter.
  player.Kept<Init>().add_buffinfo()->set_buffid(game::PrivilegeData::AutoPlay);
}

void AddAllHeroes(Player& player) {
  for (const game::UnitPrototype& unit : game::Units)
    if (unit.IsCollectable && unit.Id.ends_with("_01")) Add(player, {HeroType, unit.IntBaseUnitId, 1});
}

void FinishTask(Player& player, int id) {
  auto finish = [id](auto& tasks) {
    for (TaskInfo& task : tasks)
      if (task.taskid() == id) task.set_taskvalue(game::TaskDatas[id].Progress);
  };
  finish(*player.Kept<GetTaskInfoResponse>().mutable_taskinfo());
  finish(*player.Kept<HeroPromoteTaskResponse>().mutable_taskinfo());
}

}  // namespace

void Grant(Player& player, const std::string& type, const std::string& parameter) {
  std::vector<int> numbers;
  for (const std::string& number : engine::Split(parameter, ","))
    numbers.push_back(engine::ParseNumber<int>(number));
  if (type == "addRes" && numbers.size() == 3)
    Add(player, numbers);
  else if (type == "openStory")
    WinStory(player, numbers[0]);
  else if (type == "allHero")
    AddAllHeroes(player);
  else if (type == "task")
    FinishTask(player, numbers[0]);
  else
    throw engine::ArgumentError("nobody grants '" + type + "' of '" + parameter + "'");
}

}  // namespace server
