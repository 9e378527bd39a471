/*
 * Registers the mail itself, the request and response pairs for listing, reading and sending
 * mails, and the notification.
 */
#include "net/protocol/progression/MailRecords.h"

#include "engine/reflect/Describe.h"

namespace net {

REGISTER_RECORD(Mail);
REGISTER_RECORD(MailGetRequest);
REGISTER_RECORD(MailGetResponse);
REGISTER_RECORD(MailReadRequest);
REGISTER_RECORD(MailReadResponse);
REGISTER_RECORD(SendMailRequest);
REGISTER_RECORD(SendMailResponse);
REGISTER_RECORD(MailNotificationBroadcast);

}  // namespace net
