#pragma once

#include <string>

#include "net/protocol/base/BaseRecords.h"
#include "net/protocol/player/UserData.h"

namespace net {

// The login of a guest, who is identified only by the device. The other requests add their own
// members, which come before those of the device.
struct LoginRequest : ZarnIUdpRakNetMessage {
  std::string DeviceId;
  std::string DeviceName;
  std::string DeviceBrand;
  std::string DeviceModel;
  std::string DeviceOS;
  std::string DevicePlatform;
  // DeviceId is secret, because it is enough to log in as the device's guest.
  FIELDS(AS(Wire::Secret, DeviceId), DeviceName, DeviceBrand, DeviceModel, DeviceOS, DevicePlatform)
};

struct FacebookLoginRequest : LoginRequest {
  std::string Token;
  FIELDS(AS(Wire::Secret, Token), BASE(LoginRequest))
};

struct GoogleLoginRequest : LoginRequest {
  std::string Token;
  FIELDS(AS(Wire::Secret, Token), BASE(LoginRequest))
};

struct PasswordLoginRequest : LoginRequest {
  std::string Id;
  std::string Password;
  FIELDS(Id, AS(Wire::Secret, Password), BASE(LoginRequest))
};

// The address of the lobby, and the token for joining it.
struct LoginResponse : EmptyResponse {
  std::string Ip;
  uint16_t Port = 0;
  std::string Token;
  int32_t Timestamp = 0;  // the server's time in seconds since 1970
  FIELDS(BASE(EmptyResponse), Ip, Port, AS(Wire::Secret, Token), Timestamp)
};

struct FacebookLoginResponse : LoginResponse {
  FIELDS(BASE(LoginResponse))
};

struct GoogleLoginResponse : LoginResponse {
  FIELDS(BASE(LoginResponse))
};

// The position in the queue of a full login server. This record has no success flag.
struct QueueingResponse : ZarnIUdpRakNetMessage {
  int32_t QueuePosition = 0;
  int32_t EstimateTime = 0;
  FIELDS(QueuePosition, EstimateTime)
};

struct LoginTokenRequest : ZarnIUdpRakNetMessage {
  std::string AccessToken;
  FIELDS(AS(Wire::Secret, AccessToken))
};

// The account. At the first login it has no character yet.
struct LoginTokenResponse : EmptyResponse {
  bool IsFirstSetup = false;
  Shared<UserData> Data;
  int32_t OnboardingIndex = 0;
  FIELDS(BASE(EmptyResponse), IsFirstSetup, Data, OnboardingIndex)
};

struct BindSocialAccountRequest : ZarnIUdpRakNetMessage {
  uint8_t SocialType = 0;
  std::string Token;
  FIELDS(SocialType, AS(Wire::Secret, Token))
};

// All linked accounts after the change.
struct BindSocialAccountResponse : EmptyResponse {
  List<Shared<UserSocialLink>> SocialLink;
  FIELDS(BASE(EmptyResponse), SocialLink)
};

struct UnbindSocialAccountRequest : ZarnIUdpRakNetMessage {
  uint8_t SocialType = 0;
  FIELDS(SocialType)
};

struct UnbindSocialAccountResponse : EmptyResponse {
  List<Shared<UserSocialLink>> SocialLink;
  FIELDS(BASE(EmptyResponse), SocialLink)
};

}  // namespace net
