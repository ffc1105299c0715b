#pragma once

namespace engine {

// Computes with four numbers at once. It may lie over any four floats that stand side by side.
using Four = float __attribute__((vector_size(16), aligned(4), may_alias));

}  // namespace engine
