/*
 * Registers the records for logging in, waiting in the queue, and linking or unlinking social
 * accounts. Their members and the order of their fields are set in the header, so a new record
 * needs a line here too.
 */
#include "net/protocol/authentication/AuthenticationRecords.h"

#include "engine/reflect/Describe.h"

namespace net {

REGISTER_RECORD(LoginRequest);
REGISTER_RECORD(FacebookLoginRequest);
REGISTER_RECORD(GoogleLoginRequest);
REGISTER_RECORD(PasswordLoginRequest);
REGISTER_RECORD(LoginResponse);
REGISTER_RECORD(FacebookLoginResponse);
REGISTER_RECORD(GoogleLoginResponse);
REGISTER_RECORD(QueueingResponse);
REGISTER_RECORD(LoginTokenRequest);
REGISTER_RECORD(LoginTokenResponse);
REGISTER_RECORD(BindSocialAccountRequest);
REGISTER_RECORD(BindSocialAccountResponse);
REGISTER_RECORD(UnbindSocialAccountRequest);
REGISTER_RECORD(UnbindSocialAccountResponse);

}  // namespace net
