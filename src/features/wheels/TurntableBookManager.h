#pragma once

#include <vector>

#include "model/Price.h"
#include "model/RewardData.h"
#include "net/Command.h"
#include "protocol/Kept.h"
#include "protocol/MessageList.h"
#include "turntable.names.h"

namespace game {

struct TurntableRewardPrototype;

extern const Command<Nothing, TurntableInfoResponse> GetTurntableInfoCommand;
// Turns a wheel. The player has its prize when the reply comes; the wheel still has to turn until he sees it.
extern const Command<TurntableStartRequest, TurntableStartResponse> TurntableInfoDrawStarCommand;
// Fills it with new prizes.
extern const Command<TurntableRefreshRequest, TurntableRefreshResponse> TurntableInfoRefreshCommand;

// One of the ten places on a wheel.
struct TurntableSlot {
  RewardData Prize;
  bool IsEndless = false;
  int Left = 0;    // how often it can still be won, unless it is endless
  int Weight = 0;  // how likely it is, beside the other ones
  bool IsUsedUp() const { return !IsEndless && Left < 1; }
};

// The wheels as the server has filled them: PlayerData::Get().Record<TurntableBookManager>().
class TurntableBookManager {
 public:
  static constexpr int SlotCount = 10;

  const Messages<::TurntableInfo>& TurntableInfoList() const;
  // None when the server has no such wheel.
  const ::TurntableInfo* Find(int id) const;

  // --- What a wheel holds, here and on the server ---
  static const TurntableRewardPrototype& GetTurntableRewardPrototype(const ::TurntableInfo& wheel);
  // Counted from 1.
  static TurntableSlot SlotOf(const ::TurntableInfo& wheel, int slot);
  // That the next turn ends there.
  static float ChanceOf(const ::TurntableInfo& wheel, int slot);
  static Price TurnPrice(const ::TurntableInfo& wheel);
  static Refusal WhyNotTurn(const ::TurntableInfo& wheel);
  static bool CanRefresh(const ::TurntableInfo& wheel);
  static Price RefreshPrice(const ::TurntableInfo& wheel);

  // --- For the commands ---
  void OnSetData(const Messages<::TurntableInfo>& wheels);
  void OnRefreshed(const ::TurntableInfo& wheel);

 private:
  Kept<::TurntableInfoResponse> m_Wheels;
};

}  // namespace game
