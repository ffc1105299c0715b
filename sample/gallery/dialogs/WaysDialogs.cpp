#include "features/waysdown/RougeLikeAllBuffDialog.h"
#include "features/waysdown/RougeLikeBuffInfoDialog.h"
#include "features/waysdown/RougeLikeBuyLifeDialog.h"
#include "features/waysdown/RougeLikeDataManager.h"
#include "features/waysdown/RougeLikeMainDialog.h"
#include "features/waysdown/RougeLikeRecordDialog.h"
#include "features/waysdown/RougeLikeRecords.h"
#include "features/waysdown/RougeLikeSeleteBuffDialog.h"
#include "features/waysdown/RougeNpcPrototype.h"
#include "foundation/TimeUtils.h"
#include "gallery/DialogSample.h"
#include "reward.pb.h"
#include "rouge.pb.h"

namespace gallery {

using namespace game;

constexpr int WaysDown = RougeLikeDataManager::WaysDown;

// The second page, in the middle of it.
void BeOnTheWay() {
  constexpr int page = 102;
  constexpr int64_t days = 3 * 86'400'000;
  RougeInfoResponse ways;
  ways.set_level(12);
  ways.set_hp(2);
  ways.set_nextresettime(TimeUtils::GetServerTimeMS() + days);
  ways.mutable_coordinates()->set_mapid(page);
  RougeMap& map = RougeMapOf(ways, page);
  for (const RougeNpcPrototype& npc : RougeNpcPrototypeDatas)
    if (npc.MapId == page) map.add_event()->set_npcid(npc.Id);
  for (auto [x, y] : {std::pair(0, 2), std::pair(0, 4), std::pair(1, 4)}) {
    ways.mutable_coordinates()->set_x(x);
    ways.mutable_coordinates()->set_y(y);
    Unfold(ways.coordinates(), map);
  }
  for (int id : {1, 2, 31, 15, 1, 5, 3}) {
    BattleBuffInfo& blessing = *ways.add_buff();
    blessing.set_buffid(id);
    blessing.set_buffcount(1);
  }
  RougeLikeDataManager::Of(WaysDown).OnSetAllRougeInfo(ways);
}

const DialogSample<RougeLikeMainDialog> map([](RougeLikeMainDialog& dialog) {
  BeOnTheWay();
  dialog.OnInit(WaysDown);
});
const DialogSample<RougeLikeSeleteBuffDialog> choice([](RougeLikeSeleteBuffDialog& dialog) {
  BeOnTheWay();
  dialog.OnInit(WaysDown, {1, 31, 11}, 10204);
});
const DialogSample<RougeLikeAllBuffDialog> blessings([](RougeLikeAllBuffDialog& dialog) {
  BeOnTheWay();
  dialog.OnInit(WaysDown);
});
const DialogSample<RougeLikeBuffInfoDialog> blessing([](RougeLikeBuffInfoDialog& dialog) {
  dialog.OnInit(15);
});
const DialogSample<RougeLikeBuyLifeDialog> candles([](RougeLikeBuyLifeDialog& dialog) {
  BeOnTheWay();
  dialog.OnInit(WaysDown);
});
const DialogSample<RougeLikeRecordDialog> records([](RougeLikeRecordDialog& dialog) {
  RougeLikeRecords::Forget();
  RewardList found;
  for (auto [type, id, count] : {std::tuple(1, 2, 2000), std::tuple(1, 1007, 60), std::tuple(2, 2015, 3),
                                 std::tuple(2, 4001, 1), std::tuple(2, 2003, 1), std::tuple(1, 3, 30)}) {
    Reward& reward = *found.add_reward();
    reward.set_type(static_cast<::ERewardType>(type));
    reward.set_id(id);
    reward.set_rewardcount(count);
  }
  RougeLikeRecords::AddRewards(found);
  google::protobuf::RepeatedField<int> done;
  for (int npc : {10102, 10106, 10101}) done.Add(npc);
  RougeLikeRecords::AddEvents(done);
  dialog.OnInit();
});

}  // namespace gallery
