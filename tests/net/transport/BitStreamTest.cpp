/*
 * Writes the same values with RakNet's stream and with the one tested here and wants identical
 * bytes. RakNet then reads ours back, which also proves that its reading side understands them.
 */
#include "net/transport/BitStream.h"

#include <gtest/gtest.h>
#include <raknet/BitStream.h>
#include <raknet/RakString.h>

namespace net {
namespace {

// Other programs use RakNet's own functions to write the same protocol.
TEST(BitStreamTest, WritesWhatRakNetWrites) {
  RakNet::BitStream theirs;
  theirs.Write(int16_t(-2));
  theirs.Write(uint16_t(40000));
  theirs.Write(-1234.5f);
  RakNet::RakString("\xC3\xA9").Serialize(&theirs);
  RakNet::RakString("").Serialize(&theirs);

  BitStream ours;
  ours.WriteShort(-2);
  ours.WriteUshort(40000);
  ours.WriteFloat(-1234.5f);
  ours.WriteString("\xC3\xA9");
  ours.WriteString("");
  const auto bytes = ours.Bytes();
  EXPECT_EQ(std::vector(theirs.GetData(), theirs.GetData() + theirs.GetNumberOfBytesUsed()),
            std::vector(bytes.begin(), bytes.end()));

  // The false makes the reader use the bytes where they are, without a copy, so ours must stay
  // unchanged meanwhile.
  RakNet::BitStream reader(const_cast<uint8_t*>(bytes.data()), unsigned(bytes.size()), false);
  int16_t number = 0;
  float fraction = 0;
  RakNet::RakString text;
  reader.Read(number);
  // Skips the unsigned 40000.
  reader.IgnoreBytes(2);
  reader.Read(fraction);
  text.Deserialize(&reader);
  EXPECT_EQ(number, -2);
  EXPECT_EQ(fraction, -1234.5f);
  EXPECT_STREQ(text.C_String(), "\xC3\xA9");
}

}  // namespace
}  // namespace net
