/*
 * Sends a filled record of each message class through a bit stream and back, and compares the
 * bytes and the text of both ends. Fill and FillRecord call each other to walk through the members
 * by reflection, so a new record class is covered without a test of its own.
 */
#include <cstring>

#include "../WireBytes.h"
#include "engine/core/Application.h"
#include "engine/reflect/Enum.h"
#include "engine/text/DateTime.h"

namespace net {
namespace {

using engine::ValueKind;
using engine::ValueType;

void FillRecord(const engine::Class& recordClass, void* record, int depth);

// Sets a value that differs from the default and is small enough for every format.
void Fill(const ValueType& type, void* value, int depth) {
  // Copies the first type.Size bytes of the number, which are its low bytes on a little-endian
  // machine.
  const auto store = [&](int64_t number) { std::memcpy(value, &number, type.Size); };
  switch (type.Kind) {
    case ValueKind::Float:
      *static_cast<float*>(value) = 1.25f;
      break;
    case ValueKind::Text:
      *static_cast<std::string*>(value) = "text";
      break;
    case ValueKind::Date:
      *static_cast<engine::DateTime*>(value) = engine::DateTime::FromUnixSeconds(86400);
      break;
    case ValueKind::Enum:
      // Takes the second member, as the first is likely to be the default. An enum with a single
      // member throws here.
      store(type.Enum().Members().at(1).second);
      break;
    case ValueKind::Shared:
      type.Make(value);
      // Stops classes that contain themselves from recursing without end. An object at the limit
      // exists but keeps its default members.
      if (depth < 6) FillRecord(*type.GetClass(), type.At(value, 0), depth + 1);
      break;
    case ValueKind::List:
      type.Make(value);
      Fill(type.Element(), type.Append(value), depth);
      break;
    default:
      // The kinds up to UInt64 are plain numbers. Any other kind without a case fails here instead
      // of being overwritten with a number.
      ASSERT_LE(type.Kind, ValueKind::UInt64);
      store(1);
      break;
  }
}

void FillRecord(const engine::Class& recordClass, void* record, int depth) {
  for (const engine::Field& field : recordClass.Fields().Fields) {
    Fill(*field.Type, field.In(record), depth);
  }
}

TEST(EveryRecord, ComesThroughWithAllItsMembers) {
  engine::Application application;
  const engine::Application::Scope scope(application);
  const auto classes = engine::Class::Below(typeid(ZarnIUdpRakNetMessage));
  // Without this check an empty class list would let the loop pass untested.
  EXPECT_GT(classes.size(), 300u);
  for (const engine::Class* recordClass : classes) {
    const auto create = [&] {
      return std::static_pointer_cast<ZarnIUdpRakNetMessage>(recordClass->CreateRecord());
    };
    const auto sent = create(), received = create();
    FillRecord(*recordClass, sent.get(), 0);
    BitStream stream;
    sent->WriteToBitStream(stream);
    received->ReadBitStream(stream);
    EXPECT_TRUE(stream.HasEnded()) << recordClass->FullName();
    EXPECT_EQ(Written(*received), Hex(stream.Bytes())) << recordClass->FullName();
    // A member that both writing and reading leave out does not show in the bytes, but it does
    // here if ToText prints it.
    EXPECT_EQ(received->ToText(), sent->ToText());
  }
}

}  // namespace
}  // namespace net
