#include "battle/actions/AiUtils.h"
#include "battle/actions/UnitAction.h"
#include "battle/sim/UnitPrototype.h"
#include "battle/sim/army/ArmyInstance.h"
#include "battle/sim/driver/StageManager.h"
#include "engine/core/Class.h"
#include "engine/core/Console.h"
#include "engine/core/Text.h"

namespace game {

namespace {

// In the script of a battle: groups of the army's own cards, which come at their time and cost nothing. The
// last group comes again and again.
//   "SendWaves": { "Waves": ["25 pepperer", "60 pepperer*2 mudrunner*2"] }
class SendWaves : public AbstractArmyAction {
 public:
  std::vector<std::string> Waves;  // seconds of the battle, and whom it brings
  Float AgainAfter = 35;
  // At 0 or more, the next group waits until the road has been empty of the army's units for so long.
  Float Politeness = -1;
  FIELDS(AbstractArmyAction, Waves, AgainAfter, Politeness)

  void OnEnter() override {
    m_Wave = 0;
    m_Coming.clear();
    m_NextWave = Waves.empty() ? std::numeric_limits<double>::infinity() : TimeOf(Waves[0]);
  }

  void OnUpdate() override {
    ArmyInstance* army = Army();
    if (!army) return;
    double now = Machine()->Time();
    if (Politeness >= 0 && !army->IsUnitAllDead()) m_NextWave = now + Politeness;
    if (now >= m_NextWave) BeginWave(*army, now);
    if (!m_Coming.empty() && now >= m_NextUnit) SendNext(*army, now);
  }

 private:
  static float TimeOf(const std::string& wave) { return std::strtof(wave.c_str(), nullptr); }

  void BeginWave(ArmyInstance& army, double now) {
    size_t present = std::min(m_Wave, Waves.size() - 1);
    std::vector<std::string> words = engine::Split(Waves[present], " ");
    for (size_t i = 1; i < words.size(); ++i) AddUnits(army, words[i]);
    ++m_Wave;
    m_NextWave = m_Wave < Waves.size() ? TimeOf(Waves[m_Wave]) : now + AgainAfter;
    ++StageManager::Instance()->CurWave;
  }

  // "mudrunner*2"
  void AddUnits(const ArmyInstance& army, const std::string& group) {
    std::vector<std::string> parts = engine::Split(group, "*");
    int count = parts.size() > 1 ? std::atoi(parts[1].c_str()) : 1;
    for (int index = 0; index <= army.SlotCount(); ++index) {
      const UnitPrototype* card = army.UnitPrototype(index);
      if (!card || AiUtils::GetUnitIdWithoutRarity(card->Id) != parts[0]) continue;
      m_Coming.insert(m_Coming.end(), static_cast<size_t>(count), index);
      return;
    }
    engine::Console::Mistake("a wave needs the card '" + parts[0] + "', which the army doesn't have");
  }

  // One behind the other.
  void SendNext(ArmyInstance& army, double now) {
    constexpr float gap = 0.25f;
    m_NextUnit = now + gap;
    army.SpawnUnitFree(m_Coming.front());
    m_Coming.erase(m_Coming.begin());
  }

  size_t m_Wave = 0;
  double m_NextWave = 0, m_NextUnit = 0;
  std::vector<int> m_Coming;  // places in the army
};
REGISTER(SendWaves)

}  // namespace

}  // namespace game
