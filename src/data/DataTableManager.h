#pragma once

#include <string>
#include <vector>

namespace game {

// Fills the design tables. Each is a Table that the header of its rows declares: data/ItemPrototype.h has
// ItemDatas.
class DataTableManager {
 public:
  // When the data bundle is there. A faulty row is an error in the log: its table ends there, the others are
  // complete. Tables without a document are empty.
  static void LoadConfigData();
  // Reads again the tables that may change while the game runs. Rows that their documents lack now stay.
  static void ReloadConfigData();

  // Gifts of the server whose claim is not confirmed yet. They outlast the run.
  static std::vector<std::string> GetPendingClaimCalls();
  static void SavePendingClaimCalls(const std::vector<std::string>& claimIds);
};

}  // namespace game
