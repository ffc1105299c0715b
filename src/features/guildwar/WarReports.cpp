#include "features/guildwar/WarReports.h"

#include "engine/core/Format.h"
#include "engine/core/Text.h"
#include "engine/text/Language.h"
#include "features/guildwar/GuildBattlePvPNoticePrototype.h"
#include "features/guildwar/GuildPvPManager.h"
#include "foundation/LoggerHelper.h"
#include "guild_pvp.pb.h"
#include "model/RewardData.h"
#include "model/RewardHandler.h"

namespace game {

namespace {

enum Kind { MovedIn = 1, Left, ThreeInARow, BattleWon, Paid, PaidAtTheEnd, Smokes, GatesShut };

std::string GuildName(const std::string& id) {
  const ::GuildPvpInfoResponse& round = GuildPvPManager::Get().Round();
  return (round.red().guildid() == engine::ParseNumber<int64_t>(id) ? round.red() : round.blue()).name();
}

std::string CityName(const std::string& id) {
  const GvGCityPrototype* city = GvGCityDatas.Find(engine::ParseNumber<int>(id));
  if (!city) throw engine::ArgumentError("there is no city " + id);
  return engine::Language::Text(city->Name);
}

// " GoldX100,GemX5."
std::string RewardNames(const ::GuildPvpRecord& report) {
  constexpr int first = 2;
  std::string names = " ";
  for (int i = first; i < report.param_size(); ++i) {
    std::vector<int> triple;
    for (const std::string& number : engine::Split(report.param(i), ","))
      triple.push_back(engine::ParseNumber<int>(number));
    if (triple.size() != 3) throw engine::ArgumentError("there is no reward " + report.param(i));
    const RewardData reward(triple);
    names += engine::Format("{0}X{1}{2}", engine::Language::Text(RewardHandler::LookOf(reward).Name),
                            reward.Count, i + 1 < report.param_size() ? "," : ".");
  }
  return names;
}

std::string Describe(const ::GuildPvpRecord& report) {
  const GuildBattlePvPNoticePrototype* notice = GuildBattlePvPNoticePrototypeDatas.Find(report.typeid_());
  const int kind = report.typeid_();
  const bool isAboutACity = kind == Smokes || kind == GatesShut;
  const bool hasSecond = kind >= MovedIn && kind <= PaidAtTheEnd;
  if (!notice || report.param_size() < (hasSecond ? 2 : 1)) return "";
  const bool namesSomebody = kind == ThreeInARow || kind == BattleWon;
  std::vector<engine::TextParameter> values = {
      {"Value0", isAboutACity ? CityName(report.param(0)) : GuildName(report.param(0))}};
  if (hasSecond) values.push_back({"Value1", namesSomebody ? report.param(1) : CityName(report.param(1))});
  if (kind == Paid || kind == PaidAtTheEnd) values.push_back({"Value2", RewardNames(report)});
  return engine::Language::Text(notice->Desc, values);
}

}  // namespace

std::string DescribeReport(const ::GuildPvpRecord& report) {
  try {
    return Describe(report);
  } catch (const engine::Exception& mistake) {
    LoggerHelper::Warning(engine::Format("war report {0}: {1}", report.uuid(), mistake.what()));
    return "";
  }
}

}  // namespace game
