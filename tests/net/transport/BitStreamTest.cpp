#include <gtest/gtest.h>
#include <raknet/BitStream.h>

// Phones, servers and other people's clients must agree on the order of bytes.
TEST(BitStream, WritesNumbersInNetworkByteOrder) {
  RakNet::BitStream stream;
  stream.Write<uint32_t>(0x01020304);
  stream.Write(1.0f);

  const std::string bytes(reinterpret_cast<const char*>(stream.GetData()),
                          stream.GetNumberOfBytesUsed());
  EXPECT_EQ(bytes, std::string("\x01\x02\x03\x04\x3f\x80\x00\x00", 8));
}
