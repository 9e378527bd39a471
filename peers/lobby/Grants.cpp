/*
 * Turns a list of named parameters into a letter with goods for one player. Grant reads all
 * parameters first, then applies the rental time, and posts the letter as its last step, so a
 * parameter that is refused with an exception delivers nothing. The messages of these exceptions
 * are written for the person who typed the parameters.
 */
#include "Grants.h"

#include <algorithm>
#include <cctype>
#include <stdexcept>

#include "../Clock.h"
#include "Belongings.h"
#include "Mailbox.h"
#include "engine/text/Strings.h"

namespace peer {
namespace {

using engine::ToLower;
using Parameters = std::multimap<std::string, std::string>;

constexpr int32_t MostOfOneKind = 1'000'000;
constexpr int32_t MostPieces = 100;  // per grant, for items that do not stack
constexpr int32_t MostDays = 365;
constexpr int32_t SecondsOfADay = 24 * 3600;

// Maps the words allowed in a parameter to the object types of the profile. They are compared
// exactly, so a word in capitals is unknown.
const std::map<std::string, std::string> Kinds = {
    {"currency", "Currency"}, {"item", "Item"},        {"equipment", "Equipment"},
    {"reward", "Reward"},     {"look", "ObjectColor"}, {"package", "Package"}};

// Both limits are included. Zero, negative numbers and text that is not a number are refused with
// the same message.
int32_t Number(const std::string& name, const std::string& value, int32_t most) {
  const auto number = engine::TryParseInt(value);
  if (number && *number >= 1 && *number <= most) return *number;
  throw std::invalid_argument(name + " must be a number from 1 to " + std::to_string(most));
}

// A number comes first, because anybody can call himself like the number of somebody else.
int32_t PlayerNamed(const LobbyPeer& lobby, const std::string& name) {
  for (const auto& [userId, profile] : lobby.Profiles()) {
    if (profile.Uid() == name) return userId;
  }
  // Names match without regard to case. If several players fit, the first in the order of Profiles
  // is taken.
  for (const auto& [userId, profile] : lobby.Profiles()) {
    if (ToLower(profile.Name) == ToLower(name)) return userId;
  }
  throw std::invalid_argument("There is no player \"" + name +
                              "\". Use player=NAME, or the number that the settings show.");
}

Profile::Item GoodsNamed(const std::string& name, const std::string& amount) {
  // The first digit separates the kind from the id: item1101 becomes item and 1101. The character
  // is passed as unsigned, because isdigit is undefined for negative values.
  const auto digit = std::ranges::find_if(name, [](unsigned char c) { return std::isdigit(c); });
  const auto kind = Kinds.find(std::string(name.begin(), digit));
  const auto id = engine::TryParseInt(std::string(digit, name.end()));
  if (kind == Kinds.end() || !id) {
    throw std::invalid_argument("\"" + name +
                                "\" is unknown. Use player, days, and currency, item, equipment, "
                                "reward, look or package with an id, as in item1101=3.");
  }
  // Currency and items can be granted up to a million at once, other kinds only up to 100.
  const bool isStack = kind->second == "Currency" || kind->second == "Item";
  const auto goods =
      Goods(kind->second, *id, Number(name, amount, isStack ? MostOfOneKind : MostPieces));
  CheckGoods(goods);
  return goods;
}

}  // namespace

std::string Grant(LobbyPeer& lobby, const Parameters& parameters) {
  int32_t userId = 0;
  int32_t days = 0;
  Profile::Letter letter{.Title = "MAIL_GRANT_TITLE", .Message = "MAIL_GRANT"};
  // A multimap allows the same goods twice, which gives two entries in the letter. If player or
  // days is repeated, the last value counts.
  for (const auto& [name, value] : parameters) {
    if (name == "player") {
      userId = PlayerNamed(lobby, value);
    } else if (name == "days") {
      days = Number(name, value, MostDays);
    } else {
      letter.Gifts.push_back(GoodsNamed(name, value));
    }
  }
  // No player was named if the id is still 0.
  if (userId == 0 || letter.Gifts.empty()) {
    throw std::invalid_argument("Name a player and some goods, as in player=Anna&currency2=500");
  }
  for (Profile::Item& gift : letter.Gifts) {
    // Applied after all parameters are read, so their order does not matter. Other goods ignore
    // the days. With days=7, equipment ends 604800 seconds from now.
    const bool isRented = days > 0 && gift.ObjectType == "Equipment";
    if (isRented) gift.ExpireDate = int32_t(Clock::Now()) + days * SecondsOfADay;
  }
  // Must be read before the letter is moved away. It counts the entries, not the pieces:
  // item1101=3 is one.
  const std::size_t count = letter.Gifts.size();
  Post(lobby.ProfileOf(userId), std::move(letter));
  return "A letter with " + std::to_string(count) + " kinds of goods is on its way to " +
         lobby.Read(userId).Name;
}

}  // namespace peer
