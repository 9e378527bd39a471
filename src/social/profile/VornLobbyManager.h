#pragma once

#include <deque>
#include <optional>
#include <string>

#include "engine/reflect/Shared.h"
#include "online/requests/RequestGuard.h"

namespace net {
class ZarnUdpRakNetBaseClient;
struct GetUserProfileResponse;
struct UserProfile;
}  // namespace net

namespace social {

// Fetches players' profiles from the lobby, for the profile screen or for the settings. The answers
// arrive in the order of the requests, which tells where each one belongs.
class VornLobbyManager : public engine::Tracked {
 public:
  engine::Event<bool> OnBusy;
  engine::Event<const std::string&> OnError;  // the profile could not be fetched
  engine::Callback<const net::UserProfile&> OnUserProfileResponse;
  engine::Callback<const net::UserProfile&> OnUserProfileOpenGameSetting;

  void Initialize();
  void GetUserProfile(int32_t userId);
  void OpenGameSetting(int32_t userId);

 private:
  enum class Destination { PlayerProfile, GameSetting };

  void SendGetUserProfileRequest(int32_t userId, Destination destination);
  void OnGetUserProfileResponse(const engine::Shared<net::GetUserProfileResponse>& response);

  engine::Ref<net::ZarnUdpRakNetBaseClient> m_LobbyManager;
  online::RequestGuard m_Guard{OnBusy, OnError};
  std::deque<Destination> m_Destinations;
  // The destination of the last answer. If an answer arrives after its time-out, it is mistaken for
  // that of the next request. The real answer to that request must then go to the same destination.
  std::optional<Destination> m_Destination;
};

}  // namespace social
