/*
 * Registers Light; its one field and its type need no other code.
 */
#include "engine/draw/Light.h"

#include "engine/core/Class.h"

namespace engine {

REGISTER(Light)

}  // namespace engine
