#include "testing/GameTest.h"
namespace game {}
