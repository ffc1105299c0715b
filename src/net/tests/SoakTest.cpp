#include <malloc.h>

#include <filesystem>
#include <iostream>

#include "buy.pb.h"
#include "foundation/LoggerHelper.h"
#include "init.pb.h"
#include "model/DataManager.h"
#include "model/PlayerData.h"
#include "net/SessionManager.h"
#include "server/Answer.h"
#include "testing/ServerTest.h"
#include "ui/TipDialog.h"

namespace game {

using engine::Nobody;

namespace {

// How often each sale was made, by its number: on the server, and here.
std::vector<char> done, applied;

// Each sale brings one piece of gold. As all replies do, this one tells the new total.
const Command<BuyGiftRequest, Resource> SellCommand("test.sell",
                                                    [](const BuyGiftRequest& request, const Resource& gold) {
                                                      ++applied[request.giftid()];
                                                      PlayerData::Get().SetPlayerDataByKey(gold);
                                                    });
const server::Answer sell(SellCommand,
                          [](server::Player& player, const BuyGiftRequest& request, Resource& reply) {
                            ++done[request.giftid()];
                            Resource& gold = *player.Kept<Init>().mutable_resource(0);
                            gold.set_count(gold.count() + 1);
                            reply = gold;
                          });

struct Resources {
  size_t HeapBytes = mallinfo2().uordblks;
  ptrdiff_t OpenFiles = std::distance(std::filesystem::directory_iterator("/proc/self/fd"), {});
};

class SoakTest : public ServerTest {
 protected:
  SoakTest() {
    LoggerHelper::Mask(LogLevel::DEBUG | LogLevel::INFO);
    LoggerHelper::Mask(LogLevel::ERROR);
  }
  ~SoakTest() override { LoggerHelper::Init(); }

  void Sell() {
    BuyGiftRequest request;
    request.set_giftid(Sent++);
    auto command = SellCommand.Send(request, {Nobody, [this](const Resource&) { ++Succeeded; }});
    command->FailCallBack = {Nobody, [this](const Error*) { ++Refused; }};
    command->GiveUpCallBack = {Nobody, [this] { ++GivenUp; }};
  }
  bool IsAllAnswered() const { return Succeeded + Refused + GivenUp == Sent; }

  // Each connection lasts for some 10 commands, if no answer goes wrong before. Every 50th time the server
  // restarts.
  void PlayBadly(int reconnects, int commands) {
    int lastLogin = Server.Logins + reconnects, lastCommand = Sent + commands;
    int mostFrames = 3000 * (reconnects + 1);  // for each of them more than a minute and a half
    for (int frame = 0; Server.Logins < lastLogin || Sent < lastCommand; ++frame) {
      if (frame > mostFrames) throw std::runtime_error("the game does not come back");
      if (Sent < lastCommand && frame % 3 == 0) Sell();
      ConnectedFrames = IsConnected() ? ConnectedFrames + 1 : 0;
      if (ConnectedFrames == 20) Server.Logins % 50 == 0 ? Server.Restart(0.5) : Server.Disconnect();
      Frame(0.033f);
    }
  }

  // What is in use while connected, and with nothing under way. The server has forgotten its answers.
  Resources Settle() {
    Play(250);
    PlayerOnServer->RememberAnswer({});
    EXPECT_TRUE(PlayUntil([] { return IsConnected(); }));
    Play(2);
    return {};
  }

  int Sent = 0, Succeeded = 0, Refused = 0, GivenUp = 0;
  int ConnectedFrames = 0;
};

// In full: SOAK=1 ./test net 'Soak*'
TEST_F(SoakTest, EverythingHappensOnce) {
  bool isFull = std::getenv("SOAK") != nullptr;
  done.assign(10'000, 0);
  applied.assign(10'000, 0);
  Login();
  TipDialog::Show("Error/3");  // the first refusal would load what tips look like
  Server.Misbehave = {.Delay = 0.02, .Cut = 0.005, .Repeat = 0.05, .Drop = 0.005, .Refuse = 0.02};

  PlayBadly(isFull ? 100 : 10, isFull ? 1000 : 100);
  // Long enough for the notice of it, whose pictures stay.
  Server.Restart(3);
  Play(2);
  Resources before = Settle();
  PlayBadly(isFull ? 900 : 40, isFull ? 9000 : 400);
  Server.Misbehave = {};
  for (int i = 0; !IsAllAnswered(); ++i) {
    ASSERT_LT(i, 100) << "some commands never end";
    PlayBadly(1, 0);
  }
  Resources after = Settle();

  // A command that lost its answer four times is given up, whether it was done or not; what it brought came
  // with the next login.
  EXPECT_LE(GivenUp, Sent / 100);
  EXPECT_EQ(std::ranges::count(applied, 1), Succeeded);
  EXPECT_EQ(std::ranges::count(applied, 0), Refused + GivenUp + std::ssize(applied) - Sent);
  int64_t sales = std::ranges::count(done, 1);
  EXPECT_EQ(std::ranges::count(done, 0) + sales, std::ssize(done));
  EXPECT_EQ(PlayerOnServer->Kept<Init>().resource(0).count(), 5000 + sales);
  EXPECT_EQ(PlayerData::Get().GetAmount(PlayerDataKey::Gold), 5000 + sales);
  EXPECT_EQ(after.OpenFiles, before.OpenFiles);
  EXPECT_LT(after.HeapBytes, before.HeapBytes + 200'000);
  std::cout << Server.Logins << " logins, " << Sent << " commands, " << Refused << " refused, " << GivenUp
            << " given up, heap " << before.HeapBytes / 1024 << " to " << after.HeapBytes / 1024 << " KiB, "
            << after.OpenFiles << " open files\n";
}

}  // namespace

}  // namespace game
