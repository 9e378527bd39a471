#pragma once

#include <string>

#include "engine/reflect/Dict.h"
#include "engine/reflect/Enum.h"
#include "engine/reflect/Fields.h"
#include "engine/reflect/List.h"
#include "engine/reflect/Shared.h"
#include "net/transport/BitStream.h"

namespace net {

using engine::Dict;
using engine::List;
using engine::New;
using engine::Shared;

// The format in which a member is sent, if it differs from the default: AS(Wire::Byte, Kind).
// By default, bool, 8-bit integers and enumerations are a byte, 16-bit integers a short, and 32-bit
// integers an int. float and std::string have their own formats. Shared<Record> starts with a
// presence byte. List<...> has a presence byte, the count and the elements, and an empty list is
// sent as none.
enum class Wire {
  Plain,
  Byte,  // lowest 8 bits of a number or enumeration
  Short,
  UShort,
  Int,
  Name,         // name of an enumeration's member
  NameOrEmpty,  // like Name, but an empty text for -1
  Seconds,      // a DateTime as seconds since 1970
  Hundredths,   // a float in hundredths, as a 16-bit integer
  SignedHundredths,
  Flag,       // consecutive bools share a byte; the first one is bit 0
  Array,      // an empty list is not sent as none
  NeverNone,  // none is read as an empty list
  Secret,     // a text that must not be logged
};

// Base of all records that are sent. FIELDS lists the members in the order in which they are sent.
// Records with a special layout override both operations. Use single inheritance and a default
// constructor, and write REGISTER_RECORD in the .cpp.
struct ZarnIUdpRakNetMessage {
  virtual ~ZarnIUdpRakNetMessage() = default;
  virtual BitStream& WriteToBitStream(BitStream& stream) const;
  virtual void ReadBitStream(BitStream& stream);

  // The members for log lines.
  std::string ToText() const;

 protected:
  // Write and read only the listed members, for records that override the operations.
  void WriteFields(BitStream& stream) const;
  void ReadFields(BitStream& stream);
};

// Copies the list and each of its records. None stays none.
template <class T>
List<Shared<T>> CopyElements(const List<Shared<T>>& records) {
  if (!records) return nullptr;
  auto copies = List<Shared<T>>::New();
  for (const Shared<T>& record : records) copies.Add(record.Clone());
  return copies;
}

}  // namespace net
