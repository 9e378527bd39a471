/*
 * Turns the fields of a record into bytes and back by following its wire plan, whose steps give
 * the offset and the kind of each field. WriteFields and ReadFields must walk the same plan in the
 * same order, because the bytes carry neither names nor types. Lists go through WriteList and
 * ReadList element by element, and a nested record calls its own WriteToBitStream or
 * ReadBitStream. A change to how a kind is written needs the matching change in the reader.
 */
#include "net/transport/Message.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "engine/text/DateTime.h"
#include "net/transport/WirePlan.h"

namespace net {
namespace {

using engine::ValueType;
using Kind = WireStep::Kind;

// The size must be 1, 2, 4 or 8. An unsigned member comes out sign-extended: a uint8_t of 200
// loads as -56, whose low byte is 200 again.
int64_t LoadNumber(const void* value, std::size_t size) {
  // The low bits are the same for signed and unsigned numbers.
  switch (size) {
    case 1:
      return *static_cast<const int8_t*>(value);
    case 2:
      return *static_cast<const int16_t*>(value);
    case 4:
      return *static_cast<const int32_t*>(value);
    default:
      return *static_cast<const int64_t*>(value);
  }
}

void StoreNumber(void* value, std::size_t size, int64_t number) {
  switch (size) {
    case 1:
      *static_cast<int8_t*>(value) = int8_t(number);
      break;
    case 2:
      *static_cast<int16_t*>(value) = int16_t(number);
      break;
    case 4:
      *static_cast<int32_t*>(value) = int32_t(number);
      break;
    default:
      *static_cast<int64_t*>(value) = number;
      break;
  }
}

// Returns the number in hundredths, rounded towards zero and limited to the range.
int ToHundredths(float value, int least, int most) {
  // With the range 0 to 65535, 1.239 becomes 123, -1 becomes 0 and 700 becomes 65535. The negated
  // comparison below also catches NaN, which must not reach the conversion to int because its
  // result would be undefined.
  const float hundredths = std::trunc(value * 100.0f);
  if (!(hundredths > float(least))) return std::isnan(hundredths) ? 0 : least;
  return hundredths > float(most) ? most : int(hundredths);
}

const ZarnIUdpRakNetMessage* RecordAt(const ValueType& type, const void* value) {
  return static_cast<const ZarnIUdpRakNetMessage*>(type.At(const_cast<void*>(value), 0));
}

void WriteValue(BitStream& stream, Kind kind, const ValueType& type, const void* value) {
  switch (kind) {
    case Kind::Byte:
      stream.WriteByte(uint8_t(LoadNumber(value, type.Size)));
      break;
    case Kind::Boolean:
      stream.WriteBoolean(*static_cast<const bool*>(value));
      break;
    case Kind::Short:
      stream.WriteUshort(uint16_t(LoadNumber(value, type.Size)));
      break;
    case Kind::Int:
      stream.WriteInt(int32_t(LoadNumber(value, type.Size)));
      break;
    case Kind::Float:
      stream.WriteFloat(*static_cast<const float*>(value));
      break;
    case Kind::String:
    case Kind::Secret:
      stream.WriteString(*static_cast<const std::string*>(value));
      break;
    case Kind::Name:
    case Kind::NameOrEmpty: {
      const int64_t number = LoadNumber(value, type.Size);
      // NameOrEmpty writes an empty text for -1 even if the enum has a name for it. Other numbers
      // without a name also end up as an empty text.
      const bool isEmpty = kind == Kind::NameOrEmpty && number == -1;
      const std::string* name = isEmpty ? nullptr : type.Enum().NameOf(number);
      stream.WriteString(name ? *name : std::string());
      break;
    }
    case Kind::Seconds:
      stream.WriteInt(int32_t(static_cast<const engine::DateTime*>(value)->ToUnixSeconds()));
      break;
    case Kind::Hundredths:
      stream.WriteUshort(uint16_t(ToHundredths(*static_cast<const float*>(value), 0, 65535)));
      break;
    case Kind::SignedHundredths:
      stream.WriteShort(int16_t(ToHundredths(*static_cast<const float*>(value), -32768, 32767)));
      break;
    case Kind::Record: {
      const ZarnIUdpRakNetMessage* record = type.IsNone(value) ? nullptr : RecordAt(type, value);
      stream.WriteBoolean(record != nullptr);
      if (record != nullptr) record->WriteToBitStream(stream);
      break;
    }
    // WriteFields handles these itself, since several flags share a byte and a list needs its
    // whole step.
    case Kind::Flag:
    case Kind::List:
      break;
  }
}

// In a list, only the byte 1 announces a record. Elsewhere every byte but 0 does.
void ReadRecord(BitStream& stream, const ValueType& type, void* value, bool isInList) {
  const uint8_t presence = stream.ReadByte();
  if (isInList ? presence != 1 : presence == 0) {
    type.SetNone(value);
    return;
  }
  // Held during the whole read, so the depth also falls again when a nested read throws.
  BitStream::Nesting nesting(stream);
  stream.Allocate(type.Element().Size);
  type.Make(value);
  static_cast<ZarnIUdpRakNetMessage*>(type.At(value, 0))->ReadBitStream(stream);
}

void ReadValue(BitStream& stream, Kind kind, const ValueType& type, void* value, bool isInList) {
  switch (kind) {
    case Kind::Byte: {
      // The byte 200 becomes 200 in an int member, but -56 in an int8_t.
      const uint8_t byte = stream.ReadByte();
      // A byte on the wire is only sign-extended if the member is one byte large itself.
      StoreNumber(value, type.Size, type.Size == 1 ? int8_t(byte) : byte);
      break;
    }
    case Kind::Boolean:
      *static_cast<bool*>(value) = stream.ReadBoolean();
      break;
    case Kind::Short:
      // A uint16_t member gets its 40000 back because the low bits are kept. A wider member
      // receives the signed number, here -25536.
      StoreNumber(value, type.Size, stream.ReadShort());
      break;
    case Kind::Int:
      StoreNumber(value, type.Size, stream.ReadInt());
      break;
    case Kind::Float:
      *static_cast<float*>(value) = stream.ReadFloat();
      break;
    case Kind::String:
    case Kind::Secret:
      *static_cast<std::string*>(value) = stream.ReadString();
      break;
    case Kind::Name:
    case Kind::NameOrEmpty: {
      // An unknown name leaves the record's default value.
      const std::string name = stream.ReadString();
      for (const auto& [known, number] : type.Enum().Members()) {
        if (known == name) StoreNumber(value, type.Size, number);
      }
      break;
    }
    case Kind::Seconds:
      *static_cast<engine::DateTime*>(value) = engine::DateTime::FromUnixSeconds(stream.ReadInt());
      break;
    case Kind::Hundredths:
      *static_cast<float*>(value) = float(stream.ReadUshort()) / 100;
      break;
    case Kind::SignedHundredths:
      *static_cast<float*>(value) = float(stream.ReadShort()) / 100;
      break;
    case Kind::Record:
      ReadRecord(stream, type, value, isInList);
      break;
    case Kind::Flag:
    case Kind::List:
      break;
  }
}

void WriteList(BitStream& stream, const WireStep& step, const void* list) {
  const ValueType& type = *step.Member->Type;
  // The length travels as a signed 16-bit number, so elements after the first 32,767 are left out.
  const std::size_t count = std::min<std::size_t>(type.Count(list), 32767);
  // An array keeps the difference between none and empty: an empty one is written as the byte 1
  // and a length of 0. An empty list is a single 0 byte, which reads back as none unless the step
  // is IsNeverNone.
  const bool isPresent = step.IsArray ? !type.IsNone(list) : count > 0;
  stream.WriteBoolean(isPresent);
  if (!isPresent) return;
  stream.WriteShort(int16_t(count));
  const ValueType& element = type.Element();
  for (std::size_t i = 0; i < count; ++i) {
    WriteValue(stream, step.Element, element, type.At(const_cast<void*>(list), i));
  }
}

void ReadList(BitStream& stream, const WireStep& step, void* list) {
  const ValueType& type = *step.Member->Type;
  const uint8_t presence = stream.ReadByte();
  if (step.IsArray ? presence != 1 : presence == 0) {
    step.IsNeverNone ? type.Make(list) : type.SetNone(list);
    return;
  }
  // A negative length makes a list empty, as the loop below does not run, but it makes an array
  // invalid.
  const int count = stream.ReadShort();
  if (step.IsArray && count < 0) throw MalformedMessage("an array has a negative length");
  type.Make(list);
  const ValueType& element = type.Element();
  // The announced count may exceed the data that follows.
  for (int i = 0; i < count && !stream.HasEnded(); ++i) {
    // Counted one element at a time, before Append, so the memory grows with the data that is
    // really there and not with the announced count.
    stream.Allocate(element.Size);
    ReadValue(stream, step.Element, element, type.Append(list), true);
  }
}

}  // namespace

BitStream& ZarnIUdpRakNetMessage::WriteToBitStream(BitStream& stream) const {
  WriteFields(stream);
  return stream;
}

void ZarnIUdpRakNetMessage::ReadBitStream(BitStream& stream) {
  ReadFields(stream);
}

void ZarnIUdpRakNetMessage::WriteFields(BitStream& stream) const {
  // The offsets of the plan start at the complete object. The cast to void gives that address even
  // if this points to a base somewhere inside it.
  const char* record = static_cast<const char*>(dynamic_cast<const void*>(this));
  uint8_t flags = 0;
  for (const WireStep& step : WirePlanOf(*this)) {
    const void* value = record + step.Offset;
    if (step.What == Kind::List) {
      WriteList(stream, step, value);
    } else if (step.What == Kind::Flag) {
      // Collects neighbouring flags in one byte: true, false, true at bits 0 to 2 give 5. The last
      // flag of a group writes the byte and clears it, so that the next group starts from 0.
      flags |= uint8_t(*static_cast<const bool*>(value) << step.Bit);
      if (step.IsLastFlag) stream.WriteByte(std::exchange(flags, uint8_t(0)));
    } else {
      WriteValue(stream, step.What, *step.Member->Type, value);
    }
  }
}

void ZarnIUdpRakNetMessage::ReadFields(BitStream& stream) {
  char* record = static_cast<char*>(dynamic_cast<void*>(this));
  uint8_t flags = 0;
  for (const WireStep& step : WirePlanOf(*this)) {
    void* value = record + step.Offset;
    if (step.What == Kind::List) {
      ReadList(stream, step, value);
    } else if (step.What == Kind::Flag) {
      // A group starts at bit 0, and its other flags reuse the byte read there. A group that began
      // at another bit would get the byte of the group before it.
      if (step.Bit == 0) flags = stream.ReadByte();
      *static_cast<bool*>(value) = (flags >> step.Bit & 1) != 0;
    } else {
      ReadValue(stream, step.What, *step.Member->Type, value, false);
    }
  }
}

}  // namespace net
