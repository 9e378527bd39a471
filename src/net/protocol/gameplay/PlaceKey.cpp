/*
 * Draws the keys to places in a match, wraps them as party entries and reads or writes them in
 * battle server addresses. The sign bit ties these together: drawing sets it, and IsPlaceKey tests
 * it to tell an entry from a real party.
 */
#include "net/protocol/gameplay/PlaceKey.h"

#include <cstring>
#include <limits>

#include "engine/device/Cipher.h"
#include "engine/text/Strings.h"
#include "net/protocol/gameplay/PartyGameData.h"

namespace net {

PlaceKey DrawPlaceKey() {
  PlaceKey key = 0;
  std::memcpy(&key, engine::RandomBytes(sizeof key).data(), sizeof key);
  // Setting the sign bit leaves 31 random bits and rules out 0. For example, random bits of 5 give
  // -2147483643.
  return key | std::numeric_limits<PlaceKey>::min();  // negative, as EntryOfPlaceKey needs it
}

engine::Shared<PartyGameData> EntryOfPlaceKey(int32_t userId, PlaceKey key) {
  const auto entry = engine::New<PartyGameData>();
  entry->HostId = userId;
  entry->RoomId = key;
  // Makes an empty list in place of none, so that code which walks the members finds a list.
  entry->UserGameDataList = entry->UserGameDataList.New();
  return entry;
}

bool IsPlaceKey(const PartyGameData& entry) {
  // Both tests must hold: room 0 without members is no key, and neither is a negative room with
  // members.
  return entry.RoomId < 0 && entry.UserGameDataList.IsNoneOrEmpty();
}

BattleAddress BattleAddress::Parse(const std::string& text) {
  const std::size_t end = text.find('@');
  if (end == std::string::npos) return {text};
  // "-5@host" gives Host "host" and Key -5. If the part before the first @ is no number, Key
  // becomes 0 and the host is kept.
  return {text.substr(end + 1), engine::TryParseInt(text.substr(0, end)).value_or(0)};
}

std::string BattleAddress::ToText() const {
  // Key 0 leaves out the @ too, so Parse reads the text back as a host without a key.
  return Key == 0 ? Host : std::to_string(Key) + "@" + Host;
}

}  // namespace net
