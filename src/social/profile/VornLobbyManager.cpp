/*
 * Fetches user profiles from the lobby and raises the event of the screen that asked, either the
 * player profile or the game settings. The response is not asked which screen it is for, so a
 * queue of destinations is matched to the answers in the order of the requests. Initialize has to
 * run first; without a lobby manager, requests are ignored.
 */
#include "social/profile/VornLobbyManager.h"

#include "data/localize/LocalizeSystem.h"
#include "net/protocol/lobby/LobbyRecords.h"
#include "net/protocol/social/FriendRecords.h"
#include "online/requests/Requests.h"

namespace social {

using Ids = net::Lobby::MessageId;

void VornLobbyManager::Initialize() {
  m_LobbyManager = online::ManagerOf<net::Lobby::Manager>();
  if (!m_LobbyManager) return;
  m_LobbyManager->SetCallBack(Ids::GetUserProfileResponse, this,
                              &VornLobbyManager::OnGetUserProfileResponse);
}

void VornLobbyManager::GetUserProfile(int32_t userId) {
  SendGetUserProfileRequest(userId, Destination::PlayerProfile);
}

void VornLobbyManager::OpenGameSetting(int32_t userId) {
  SendGetUserProfileRequest(userId, Destination::GameSetting);
}

void VornLobbyManager::SendGetUserProfileRequest(int32_t userId, Destination destination) {
  if (!m_LobbyManager) return;
  // Requests that have timed out may never be answered. Their entries would misdirect later
  // answers.
  if (!m_Guard.IsWaiting(Ids::GetUserProfileRequest)) m_Destinations.clear();
  // Two requests, profile and then settings, leave two entries, and the first answer takes the
  // profile entry.
  m_Destinations.push_back(destination);
  m_Guard.Begin(Ids::GetUserProfileRequest);
  net::GetUserProfileRequest request;
  request.UserId = userId;
  m_LobbyManager->SendData(Ids::GetUserProfileRequest, request, net::LobbyChannel);
}

void VornLobbyManager::OnGetUserProfileResponse(
    const engine::Shared<net::GetUserProfileResponse>& response) {
  if (!m_Destinations.empty()) {
    // An answer that finds the queue empty goes to the last destination used. If there is none
    // yet, it is dropped below.
    m_Destination = m_Destinations.front();
    m_Destinations.pop_front();
  }
  if (!m_Destination) return;
  // The guard stays open until the last queued request is answered, so an earlier answer does not
  // end the wait for a later one.
  if (m_Destinations.empty()) m_Guard.End(Ids::GetUserProfileRequest);
  // Without a profile, the player gets the lobby's error text or, if there is none, a general
  // request to try again.
  if (!response->Profile) {
    OnError(response->ErrorData ? online::ErrorTextOf(*response)
                                : data::LocalizeSystem::Get("PLEASE_TRY_AGAIN"));
  } else if (m_Destination == Destination::PlayerProfile) {
    OnUserProfileResponse(*response->Profile);
  } else {
    OnUserProfileOpenGameSetting(*response->Profile);
  }
}

}  // namespace social
