#pragma once

#include <deque>
#include <functional>
#include <map>
#include <memory>
#include <span>
#include <string>

#include "base.pb.h"
#include "model/PlayerDataKey.h"
#include "server/Inhabitant.h"
#include "server/KeptRecords.h"

class BattleAcceptRewardResponse;
class Hero;

namespace game {
struct Price;
}

namespace server {

class Players;

// The server says no, with an error code that the game has a text for.
struct Refusal : engine::Exception {
  explicit Refusal(int code) : Exception("refused with code " + std::to_string(code)), Code(code) {}
  int Code;
};

// The codes of refusals that several features share.
enum : int {
  NotEnough = 3,
  SoldOut = 6,
  NotDone = 9,
  NoMoreToBuy = 12,
  NotReached = 27,
  NoMoreToday = 49,
  NotYet = 92,
  AlreadyTaken = 93,
  UnknownCode = 142,
  Gone = 178  // it is over, or there is no such thing or person
};

// The currencies as goods name them: {ResourceType, Diamonds, 30}.
enum Currency : int {
  Dust = static_cast<int>(game::PlayerDataKey::RelicExp),
  Gold = static_cast<int>(game::PlayerDataKey::Gold),
  Diamonds = static_cast<int>(game::PlayerDataKey::Diamond),
  Stamina = static_cast<int>(game::PlayerDataKey::Physical),
  ArenaTicket = static_cast<int>(game::PlayerDataKey::ArenaTicket)
};

// What the server knows of a player. It is kept in the save file.
class Player {
 public:
  // From what was saved, or from new-player.json.
  Player(Players& everybody, int64_t aid, const engine::Json& saved);

  int64_t Aid() const { return m_Aid; }
  int64_t Uid() const { return UidOf(m_Aid); }
  static int64_t UidOf(int64_t aid) { return FirstUid + aid; }
  // The first uid of a player. Smaller ones belong to scarecrows: opponents that no player stands for.
  static constexpr int64_t FirstUid = 10'000'000'000'000;

  Players& Everybody;
  const Inhabitant* const Person;  // none when it is a player
  std::string DeviceId;            // on which the player has begun
  std::string SignIn;              // by which he is known on every device; "" until he has one
  std::string Store;               // through which he has the game, as of the last login
  int Language = 1;                // by its number in the game, as of the last login
  bool IsConnected = false;
  bool IsOnline() const { return Person ? Person->IsAwake() : IsConnected; }

  // One record of each kind of message, empty at first: player.Kept<Init>().set_name("Ada"). A feature keeps
  // the message that its screen asks for, and answers with it.
  template <class Message>
  Message& Kept() {
    return m_Kept.Of<Message>();
  }

  // Whether a stage of the story is won: {chapter, area, stage}. True without one.
  bool HasWon(std::span<const int> stage);

  // Refuses when the player has no such card.
  ::Hero& FindHero(int64_t uuid);
  void RemoveHero(int64_t uuid);
  // By its number in the table; false for 0.
  bool HasSkin(int skin);

  // --- Goods, as design rows have them: [kind, id, number] ---
  // Takes a price, so many times, and enters it into the reply's list of costs; a reply without one is
  // followed by a push. Refuses when the player has less.
  void Pay(const std::vector<int>& price, google::protobuf::Message& reply, int times = 1);
  void Pay(const game::Price& price, google::protobuf::Message& reply, int times = 1);
  // Enters them into the reply's list of rewards. Gift.h has more.
  void Give(const std::vector<int>& goods, google::protobuf::Message& reply, int times = 1);
  // All that a row of the reward table holds, or several rows.
  void GiveReward(int rewardId, google::protobuf::Message& reply, int times = 1);
  void GiveRewards(std::span<const int> rewardIds, google::protobuf::Message& reply, int times = 1);
  // Gives what a battle has won and the player was shown, but has not taken yet.
  void TakePromised(google::protobuf::Message& reply);
  // Counts the experience that a command has given, once it has given everything else.
  void RiseInLevel();

  // Brings what time alone changes up to date: stamina, adverts, prices.
  void CatchUp();
  // How much stamina comes back at most. A guest card raises it.
  int StaminaLimit();
  int64_t GuestCardEnd();
  // What a guest card adds, by a row of the privileges; 0 without a card.
  int GuestBonus(int privilege);
  // Count how long the player is in the game, by the monotonic clock, which he can't set.
  void BeginToCountTime();
  void CountTime();

  // Orders for real money by their numbers: the product, or 0 once the player has it.
  std::map<std::string, int> Orders;
  // What the player has paid for, once. False when there is no such order.
  bool Deliver(const std::string& order);

  // The player as he is now, to go back to.
  struct Snapshot {
    KeptRecords::Snapshot Kept;
    size_t Pushes;
  };
  Snapshot Remember() const { return {m_Kept.Remember(), m_Pushes.size()}; }
  void GoBackTo(const Snapshot& before);

  // Sent after the answer to the present command, whoever gave that, or as soon as the player is there.
  void Push(std::string name, const google::protobuf::Message& message);
  // Something that the login tells anyway.
  void PushIfHere(std::string name, const google::protobuf::Message& message) {
    if (IsConnected) Push(std::move(name), message);
  }
  struct WaitingPush {
    std::string Name, Bytes;
  };
  // For a push that was on its way when its player left.
  void PushAgain(WaitingPush push) { m_Pushes.push_back(std::move(push)); }
  bool HasPushes() const { return !m_Pushes.empty(); }
  std::vector<WaitingPush> TakePushes() { return std::exchange(m_Pushes, {}); }

  // Every sign-in gives a new token, and with it the numbers of the commands start again.
  std::string NewToken();
  bool HasToken(const std::string& token) const;
  // Of a later sign-in.
  bool HasOtherToken(const std::string& token) const;
  void ForgetToken() { m_TokenHash.clear(); }

  // The game asks again when it has lost an answer. What was done once is not done again.
  const ::Response* FindAnswer(int seqId) const;
  void RememberAnswer(const ::Response& answer);

  engine::Json Save() const;

 private:
  void Rest();
  void RenewAdverts();
  void RenewPrices();

  int64_t m_Aid;
  std::string m_TokenHash;
  KeptRecords m_Kept;
  struct GivenAnswer {
    ::Response Answer;
    int64_t GivenAt;  // on the monotonic clock
  };
  std::deque<GivenAnswer> m_Answers;
  int64_t m_CountedAt = 0;  // on the monotonic clock
  std::vector<WaitingPush> m_Pushes;
};

}  // namespace server
