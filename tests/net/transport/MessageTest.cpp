/*
 * Pins down the bytes of each field format and the way unusual input is read. Small records with
 * one field of a given type or Wire form are written and compared with hexadecimal text, or read
 * from it. The table covers both directions for regular messages. The later tests cover limits,
 * input that other programs may send, and input whose announced size or depth is far larger than
 * its content.
 */
#include "net/transport/Message.h"

#include <gtest/gtest.h>

#include <cmath>

#include "../WireBytes.h"
#include "engine/reflect/Describe.h"
#include "engine/text/DateTime.h"
#include "net/protocol/base/BaseRecords.h"

namespace net {
namespace {

// Green fits the single byte in which an enum is normally written. Blue does not, and the table
// writes it by name.
ENUM(Colour, int32_t, Red, Green = 7, Blue = 300);

template <class T>
struct One : ZarnIUdpRakNetMessage {
  // Starts at the default of its type, so a record made without an argument holds none for a
  // Shared or an Array list.
  T Value{};
  One() = default;
  explicit One(T value) : Value(std::move(value)) {}
  FIELDS(Value)
};

// Like One, but the field is written in the given form instead of the default one of its type.
template <class T, Wire Form>
struct OneAs : ZarnIUdpRakNetMessage {
  T Value{};
  OneAs() = default;
  explicit OneAs(T value) : Value(std::move(value)) {}
  FIELDS(AS(Form, Value))
};

// The three flags share one byte with A in the lowest bit, and Last starts at the next whole byte.
struct Flags : ZarnIUdpRakNetMessage {
  bool A = false, B = false, C = false;
  uint8_t Last = 0;
  FIELDS(AS(Wire::Flag, A), AS(Wire::Flag, B), AS(Wire::Flag, C), Last)
};

// Can contain itself, so each byte 01 in the input opens a further level.
struct Chain : ZarnIUdpRakNetMessage {
  Shared<Chain> Next;
  FIELDS(Next)
};

REGISTER_RECORD(One<int32_t>);
REGISTER_RECORD(One<int16_t>);
REGISTER_RECORD(One<uint16_t>);
REGISTER_RECORD(One<uint8_t>);
REGISTER_RECORD(One<bool>);
REGISTER_RECORD(One<float>);
REGISTER_RECORD(One<std::string>);
REGISTER_RECORD(One<Colour>);
REGISTER_RECORD(One<Shared<Error>>);
REGISTER_RECORD(One<List<Shared<Error>>>);
REGISTER_RECORD(One<List<int32_t>>);
REGISTER_RECORD(One<List<uint16_t>>);
REGISTER_RECORD(One<List<bool>>);
REGISTER_RECORD(One<List<std::string>>);
using NamedColour = OneAs<Colour, Wire::Name>;
using IntArray = OneAs<List<int32_t>, Wire::Array>;
using FloatArray = OneAs<List<float>, Wire::Array>;
using NeverNone = OneAs<List<int32_t>, Wire::NeverNone>;
using Hundredths = OneAs<float, Wire::Hundredths>;
using SignedHundredths = OneAs<float, Wire::SignedHundredths>;
using Seconds = OneAs<engine::DateTime, Wire::Seconds>;
// The aliases are needed because the preprocessor would take the comma between template arguments
// for one between macro arguments.
REGISTER_RECORD(NamedColour);
REGISTER_RECORD(IntArray);
REGISTER_RECORD(FloatArray);
REGISTER_RECORD(NeverNone);
REGISTER_RECORD(Hundredths);
REGISTER_RECORD(SignedHundredths);
REGISTER_RECORD(Seconds);
REGISTER_RECORD(Flags);
REGISTER_RECORD(Chain);

// The status is widened with its sign: -1 fills four bytes with FF in the table.
Shared<Error> MakeError(int16_t status, const char* text) {
  return Shared<Error>::New(status, text);
}

// Checks the bytes of each format. Reading and writing them must give the same bytes again.
TEST(MessageTest, EveryFormatHasTheExpectedBytes) {
  // A Shared or a list starts with 01, or with 00 for none. A list then has its count in two
  // bytes: the errors {2, none} give 01, 00 02, then 01 with the first error, then 00. An empty
  // list is written like none in the default form, but as 01 00 00 in the Array form. Text is
  // preceded by its length in bytes, so "é" counts 2. Hundredths turn 2.555 into 255, which is 00
  // FF, and -0.5 into -50, which is FF CE; the unsigned form writes 0 for negative numbers and
  // NAN.
  const WireCase cases[] = {
      {std::make_shared<One<int32_t>>(1), "00 00 00 01"},
      {std::make_shared<One<int32_t>>(-2), "FF FF FF FE"},
      {std::make_shared<One<int32_t>>(INT32_MIN), "80 00 00 00"},
      {std::make_shared<One<int16_t>>(int16_t(-300)), "FE D4"},
      {std::make_shared<One<uint16_t>>(uint16_t(40000)), "9C 40"},
      {std::make_shared<One<uint8_t>>(uint8_t(200)), "C8"},
      {std::make_shared<One<bool>>(true), "01"},
      {std::make_shared<One<float>>(-1.5f), "BF C0 00 00"},
      {std::make_shared<One<std::string>>("\u00e9"), "00 02 C3 A9"},
      {std::make_shared<One<std::string>>(""), "00 00"},
      {std::make_shared<One<Colour>>(Colour::Green), "07"},
      {std::make_shared<NamedColour>(Colour::Blue), "00 04 42 6C 75 65"},
      {std::make_shared<One<Shared<Error>>>(), "00"},
      {std::make_shared<One<Shared<Error>>>(MakeError(-1, "a")), "01 FF FF FF FF 00 01 61"},
      {std::make_shared<One<List<Shared<Error>>>>(List<Shared<Error>>{MakeError(2, ""), nullptr}),
       "01 00 02 01 00 00 00 02 00 00 00"},
      {std::make_shared<One<List<int32_t>>>(List<int32_t>::New()), "00"},
      {std::make_shared<One<List<int32_t>>>(List<int32_t>{1, -1}),
       "01 00 02 00 00 00 01 FF FF FF FF"},
      {std::make_shared<One<List<uint16_t>>>(List<uint16_t>{258}), "01 00 01 01 02"},
      {std::make_shared<One<List<bool>>>(List<bool>{true, false}), "01 00 02 01 00"},
      {std::make_shared<One<List<std::string>>>(List<std::string>{"", "a"}),
       "01 00 02 00 00 00 01 61"},
      {std::make_shared<IntArray>(), "00"},
      {std::make_shared<IntArray>(List<int32_t>::New()), "01 00 00"},
      {std::make_shared<FloatArray>(List<float>{1}), "01 00 01 3F 80 00 00"},
      {std::make_shared<Hundredths>(2.555f), "00 FF"},
      {std::make_shared<Hundredths>(-1.0f), "00 00"},
      {std::make_shared<Hundredths>(NAN), "00 00"},
      {std::make_shared<SignedHundredths>(-0.5f), "FF CE"},
      {std::make_shared<Seconds>(engine::DateTime::FromUnixSeconds(1000)), "00 00 03 E8"},
      {std::make_shared<EmptyRequest>(), ""},
      {std::make_shared<EmptyResponse>(true, nullptr), "01 00"},
      {std::make_shared<EmptyResponse>(false, MakeError(1001, "")), "00 01 00 00 03 E9 00 00"},
  };
  for (const WireCase& wanted : cases) Expect(wanted);
}

TEST(MessageTest, HundredthsStayWithinTheirBits) {
  BitStream stream;
  // Both values exceed 16 bits and must stop at the nearest limit, 65535 and -32768, instead of
  // wrapping around.
  Hundredths(1e9f).WriteToBitStream(stream);
  SignedHundredths(-1e9f).WriteToBitStream(stream);
  EXPECT_EQ(Hex(stream.Bytes()), "FF FF 80 00");
}

TEST(MessageTest, ReadsUnusualMessagesOfOtherPrograms) {
  EXPECT_TRUE(Read<One<bool>>("02").Value);
  // A message that ends early is no error: the fields that were not reached keep their defaults.
  EXPECT_EQ(Read<EmptyResponse>("").ToText(), "EmptyResponse{Success = false, ErrorData = none}");
  EXPECT_EQ(Read<EmptyResponse>("00 02 00 00 00 05").Status(), 5);
  // The text announces 3 bytes but only 2 follow, so it is dropped as a whole.
  EXPECT_EQ(Read<Error>("00 00 00 05 00 03 61 62").Message, "");
  // For a single record or a default list any first byte but 0 means that a value follows. The
  // Array form differs: below, its 02 is read as none.
  EXPECT_EQ(Read<One<List<int32_t>>>("05 00 01 00 00 00 09").Value[0], 9);
  EXPECT_FALSE(Read<One<List<int32_t>>>("00").Value);
  // The count FF FF gives an empty list here, whereas the Array form rejects it with an exception.
  EXPECT_TRUE(Read<One<List<int32_t>>>("01 FF FF").Value.IsEmpty());
  EXPECT_TRUE(Read<NeverNone>("00").Value.IsEmpty());
  EXPECT_FALSE(Read<IntArray>("02 00 01 00 00 00 09").Value);
  EXPECT_THROW(Read<IntArray>("01 FF FF"), MalformedMessage);
  // An unknown name gives Red, the value 0.
  EXPECT_EQ(Read<NamedColour>("00 01 78").Value, Colour::Red);

  // Inside a list 02 means none and takes up just that byte, so the second error starts right
  // behind it and ends without its text.
  const auto errors = Read<One<List<Shared<Error>>>>("01 00 02 02 01 00 00 00 07").Value;
  EXPECT_EQ(errors.Count(), 2);
  EXPECT_FALSE(errors[0]);
  EXPECT_EQ(errors[1]->Status, 7);

  // FE is 11111110 in binary: the lowest bit leaves A false, the next two set B and C, and the
  // other five are ignored.
  const Flags flags = Read<Flags>("FE 09");
  EXPECT_TRUE(!flags.A && flags.B && flags.C && flags.Last == 9);
}

TEST(MessageTest, AFewBytesCannotTakeMuchMemoryOrStack) {
  // The count promises 32767 numbers but none follow, so the list must stay empty.
  EXPECT_EQ(Read<One<List<int32_t>>>("01 7F FF").Value.Count(), 0);
  // Each byte would open one more level of Chain. Reading has to give up with an exception long
  // before 100000 nested calls use up the stack.
  std::vector<uint8_t> deep(100000, 1);
  BitStream stream(deep);
  Chain chain;
  EXPECT_THROW(chain.ReadBitStream(stream), MalformedMessage);
}

}  // namespace
}  // namespace net
