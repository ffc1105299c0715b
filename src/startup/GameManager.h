#pragma once

#include <string>

#include "foundation/Singleton.h"

namespace game {

class DataTableManager;
class I18NManager;
enum class LocKey : int;

// The root of the managers: it brings up the event bus, the clocks and the sound. Features reach the design
// tables and the older texts through it.
class GameManager final : public Singleton<GameManager> {
 public:
  // Never none, also while the game reloads. The tables are empty before the data of the game is there.
  static game::DataTableManager* DataTableManager();
  static game::I18NManager* I18NManager();
  // "[key]" when there is no such text.
  static std::string GetText(const std::string& key);
  static std::string GetText(LocKey key);

  // From any thread: the action runs on the main thread, in the next frame.
  static void AddMainThreadAction(engine::Callback<> action);

  // Frees what nothing uses any more, once what ends in this frame is gone.
  static void RequestMemoryClear();

  // Reads the design tables from the data bundle.
  static void OnInitStaticDataTableManager();

  void OnCreate() override;
};

}  // namespace game
