#pragma once

#include <string>

#include "net/protocol/base/BaseRecords.h"
#include "net/protocol/item/UserInventory.h"
#include "net/protocol/player/Currency.h"
#include "net/protocol/player/UserData.h"

namespace net {

struct Mail : ZarnIUdpRakNetMessage {
  int32_t MailId = 0;
  std::string Title;
  std::string Message;
  int32_t ReceivedDate = 0;
  int32_t ExpiryDate = 0;  // seconds since 1970; 0: never
  List<Shared<UserItem>> RewardList;
  Shared<UserData> Sender;
  FIELDS(MailId, Title, Message, ReceivedDate, ExpiryDate, RewardList, Sender)
};

// This request starts like a response, with two zero bytes.
struct MailGetRequest : EmptyResponse {
  FIELDS(BASE(EmptyResponse))
};

struct MailGetResponse : EmptyResponse {
  List<Shared<Mail>> MailList;
  FIELDS(BASE(EmptyResponse), MailList)
};

// Opens mails and takes their attachments.
struct MailReadRequest : ZarnIUdpRakNetMessage {
  List<int32_t> ReadList;
  FIELDS(ReadList)
};

struct MailReadResponse : EmptyResponse {
  Shared<UserInventory> ReceivedUserInventory;
  List<Shared<Currency>> Currencies;
  FIELDS(BASE(EmptyResponse), ReceivedUserInventory, Currencies)
};

// Sends a mail with items from one of the player's inventories.
struct SendMailRequest : ZarnIUdpRakNetMessage {
  int32_t UserId = 0;
  std::string Message;
  bool IsShop = false;
  std::string InventoryType;
  int32_t ItemUID = 0;
  int32_t Quantity = 0;
  FIELDS(UserId, Message, IsShop, InventoryType, ItemUID, Quantity)
};

// Contains how many more mails the player can send.
struct SendMailResponse : EmptyResponse {
  int32_t SentLimit = 0;
  List<Shared<Currency>> Currencies;
  FIELDS(BASE(EmptyResponse), SentLimit, Currencies)
};

struct MailNotificationBroadcast : EmptyResponse {
  FIELDS(BASE(EmptyResponse))
};

}  // namespace net
