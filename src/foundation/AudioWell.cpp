#include "foundation/AudioWell.h"

#include "engine/core/Class.h"
#include "foundation/RandomUtil.h"

namespace game {

const AudioWellEntry* AudioWell::PickEntry() {
  if (Entries.size() < 2) return Entries.empty() ? nullptr : &Entries.front();
  const AudioWellEntry* picked = nullptr;
  int total = 0;
  for (const AudioWellEntry& entry : Entries) {
    int newTotal = total + (NeverRepeats && &entry == m_LastPicked ? 0 : entry.RandomWeight);
    if (RandomUtil::NextDouble() * newTotal >= total) picked = &entry;
    total = newTotal;
  }
  return m_LastPicked = picked;
}

REGISTER(AudioWell)

}  // namespace game
