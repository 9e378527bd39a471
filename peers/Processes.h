#pragma once

#include <sys/types.h>

#include <cstdint>
#include <string>

namespace peer {

// Whether this process has opened the socket at this port of the machine. The protocol is "tcp" or
// "udp".
bool HasSocket(pid_t process, const std::string& protocol, uint16_t port);

// Whether the TCP connection from this port belongs to a battle server that was started by a
// supervisor, both from this program's folder.
bool BelongsToBattleServer(uint16_t port);

}  // namespace peer
