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

// Fetches players' profiles from the lobby, for the profile screen or for the settings. Answers
// come in the order of the requests, so each goes where its request came from.
class VornLobbyManager : public engine::Tracked {
 public:
  engine::Event<bool> OnBusy;
  engine::Event<const std::string&> OnError;  // there is no profile to show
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
  // Where the last answer went. An answer that came after its time-out has taken the place of the
  // one that was meant, so that one follows it there.
  std::optional<Destination> m_Destination;
};

}  // namespace social
