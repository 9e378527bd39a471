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

// How a listed member travels where its type does not tell: AS(Wire::Byte, Kind).
//
// Without a form: bool and 8-bit integers as a byte, 16-bit ones as a short, 32-bit ones as an int,
// float, std::string, an enumeration as a byte, Shared<Record> with a presence byte, List<...> of
// those with a presence byte, a count and the elements; an empty list travels as none.
enum class Wire {
  Plain,
  Byte,  // the low 8 bits of a number or enumeration
  Short,
  UShort,
  Int,
  Name,         // an enumeration by its member's name
  NameOrEmpty,  // the same, but -1 as the empty text
  Seconds,      // a DateTime as seconds since 1970
  Hundredths,   // a float as its hundredths in 16 bits
  SignedHundredths,
  Flag,       // neighbouring bools share a byte, the first in bit 0
  Array,      // a list that keeps the difference between none and empty
  NeverNone,  // a list that reads as empty where none was sent
  Secret,     // a text that no log may show
};

// A record that travels. Its members are listed with FIELDS in the order of the wire; a record
// whose layout no list can tell overrides both operations. Records derive singly from this class,
// have a constructor without arguments, and their .cpp holds REGISTER_RECORD.
struct ZarnIUdpRakNetMessage {
  virtual ~ZarnIUdpRakNetMessage() = default;
  virtual BitStream& WriteToBitStream(BitStream& stream) const;
  virtual void ReadBitStream(BitStream& stream);

  // The listed members for a log line.
  std::string ToText() const;

 protected:
  // The listed members alone, for records that override the operations.
  void WriteFields(BitStream& stream) const;
  void ReadFields(BitStream& stream);
};

// A new list with a copy of each record; none stays none.
template <class T>
List<Shared<T>> CopyElements(const List<Shared<T>>& records) {
  if (!records) return nullptr;
  auto copies = List<Shared<T>>::New();
  for (const Shared<T>& record : records) copies.Add(record.Clone());
  return copies;
}

}  // namespace net
