#include "foundation/TimeManager.h"
#include "init.pb.h"
#include "model/DataManager.h"
#include "model/PlayerData.h"
#include "net/PlayerCommands.h"
#include "net/SessionManager.h"
#include "player.pb.h"
#include "testing/ServerTest.h"

namespace game {

namespace {

class SessionTest : public ServerTest {
 protected:
  void Rename(const std::string& name) {
    ModifyNameRequest request;
    request.set_playername(name);
    ModifyNameCommand.Send(request, [this, name] { Renamed += name + " "; });
  }
  std::string Renamed;
};

TEST_F(SessionTest, EntersTheGame) {
  Login();
  const PlayerData& player = *DataManager::Instance()->NativePlayerData();
  EXPECT_EQ(player.Uuid, Player->Kept<Init>().uid());
  EXPECT_EQ(player.GetAmount(PlayerDataKey::Gold), 5000);
  Rename("Ada");
  EXPECT_TRUE(PlayUntil([&] { return Renamed == "Ada "; }));
  EXPECT_EQ(Player->Kept<Init>().name(), "Ada");
}

}  // namespace

}  // namespace game
