#pragma once

#include <string>

#include "net/protocol/base/BaseRecords.h"
#include "net/protocol/player/UserData.h"

namespace net {

// Who wants in: a guest by the device, the others by what they add, which stands before the device.
struct LoginRequest : ZarnIUdpRakNetMessage {
  std::string DeviceId;
  std::string DeviceName;
  std::string DeviceBrand;
  std::string DeviceModel;
  std::string DeviceOS;
  std::string DevicePlatform;
  // The device's id alone lets its guest in.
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

// Where the lobby is and the token that opens it.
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

// The place in the queue of a full login server. It has no success flag.
struct QueueingResponse : ZarnIUdpRakNetMessage {
  int32_t QueuePosition = 0;
  int32_t EstimateTime = 0;
  FIELDS(QueuePosition, EstimateTime)
};

struct LoginTokenRequest : ZarnIUdpRakNetMessage {
  std::string AccessToken;
  FIELDS(AS(Wire::Secret, AccessToken))
};

// The account; without a character yet where it is the first set-up.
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

// All links of the account after the change.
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
