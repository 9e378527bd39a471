#pragma once

#include <string>
#include <vector>

namespace boot {

// What the battle server's command line says about ports, build mode and the addresses of others:
// "-serverport 7777 -environment qa". What it leaves out stays as configured. Throws where a value
// cannot be used, and says which.
void FollowServerCommandLine(const std::vector<std::string>& arguments);

}  // namespace boot
