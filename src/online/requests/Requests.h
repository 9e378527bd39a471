#pragma once

#include <string>

#include "data/localize/ErrorMessageSystem.h"
#include "net/protocol/Managers.h"
#include "net/protocol/base/BaseRecords.h"
#include "net/transport/Channels.h"

namespace online {

using net::ClientModule;
using net::ManagerOf;

// Returns the localised message for a refused request.
inline std::string ErrorTextOf(const net::EmptyResponse& response) {
  return data::ErrorMessageSystem::I().Get(response.Status());
}

}  // namespace online
