#pragma once

#include <string>
#include <vector>

namespace boot {

// Applies the battle server's options for ports, build mode and the addresses of other servers,
// such as "-serverport 7777 -environment qa". Omitted options keep their configured values. Throws
// an error that names the option if a value is invalid.
void FollowServerCommandLine(const std::vector<std::string>& arguments);

}  // namespace boot
