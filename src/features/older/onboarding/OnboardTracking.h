#pragma once

#include <set>
#include <string>

namespace engine {
class Json;
}

namespace game {

// Which steps the player has gone through: PlayerData::Get().Record<OnboardTracking>(). It lasts as long as
// the game runs.
class OnboardTracking {
 public:
  bool IsStepComplete(const std::string& id) const { return m_Completed.contains(id); }
  void MarkStepComplete(const std::string& id) { m_Completed.insert(id); }
  void MarkStepIncomplete(const std::string& id) { m_Completed.erase(id); }

  // A step that has begun stays so, whoever plays next.
  static bool IsStepInProgress(const std::string& id);
  static void MarkStepInProgress(const std::string& id);

  bool IsLocalisationShown = false;  // he has been asked for his language

  engine::Json ToJson() const;
  static OnboardTracking FromJson(const engine::Json& saved);

 private:
  std::set<std::string> m_Completed;
};

}  // namespace game
