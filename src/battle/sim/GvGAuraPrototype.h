/*
 * Describes a row of GvGAuraDatas, whose members are filled from the named columns when it is
 * constructed.
 */
#pragma once

#include "data/Table.h"
#include "engine/io/Row.h"

namespace game {

struct GvGAuraPrototype : engine::Row {
  int ID = Read("id");
  int Type = Read("Type");
  std::vector<int> Params = Read("Params");
  std::string Desc = Read("Desc");
  std::string Icon = Read("icon");
};

extern Table<GvGAuraPrototype> GvGAuraDatas;

}  // namespace game
