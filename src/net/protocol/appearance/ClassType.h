#pragma once

#include "engine/reflect/Enum.h"

namespace net {

// The job classes of the school's departments, with the numbers used in tables and messages. The
// first classes of each department come first, and then the advanced ones. Screens show these
// names.
ENUM(ClassType, int32_t, None, Fencer = 1, Conjurer = 2, Healer = 3, Marksman = 4, Freshman = 5,
     Monster = 7, Trickster = 14, Trader = 15, Champion = 24, Guardian = 25, Sharpshooter = 26,
     Trapper = 27, Herald = 28, Infiltrator = 29, Saboteur = 30, Tinkerer = 31, Broker = 32,
     Chaplain = 33, Warden = 34, Elementalist = 35, Illusionist = 36);

}  // namespace net
