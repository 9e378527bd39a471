/*
 * Compares the checksums and Base64 with known results, because other programs must get the same
 * values from the same bytes. The CRC can be continued over several pieces, MD5 is tested where
 * its padding changes, and Base64 is tested in both directions.
 */
#include "engine/text/Hash.h"

#include <gtest/gtest.h>

#include "engine/text/Base64.h"

namespace engine {
namespace {

TEST(Hash, MatchesPublishedDigests) {
  EXPECT_EQ(Crc32("123456789"), 0xcbf43926u);
  EXPECT_EQ(Crc32(""), 0u);
  const std::string text = "The quick brown fox jumps over the lazy dog";
  EXPECT_EQ(Crc32(text), 0x414fa339u);
  // The second argument is the checksum of the text before, so two pieces give the same result as
  // the whole.
  EXPECT_EQ(Crc32(text.substr(13), Crc32(text.substr(0, 13))), 0x414fa339u);

  EXPECT_EQ(Md5(""), "d41d8cd98f00b204e9800998ecf8427e");
  EXPECT_EQ(Md5(text), "9e107d9d372bb6826bd81d3542a419d6");
  // Tests lengths around the size of a block.
  EXPECT_EQ(Md5(std::string(55, 'a')), "ef1772b6dff9a122358552954ad0df65");
  // MD5 adds at least one byte and an eight-byte length. 55 + 1 + 8 just fill a block of 64, so 56
  // bytes need a second block.
  EXPECT_EQ(Md5(std::string(56, 'a')), "3b0c8ac703f828b04c6c197006d17218");
  EXPECT_EQ(Md5(std::string(64, 'a')), "014842d480b571495a4a0363793f7367");
}

TEST(Base64, EncodesAndDecodes) {
  const struct {
    std::string_view bytes, text;
  } cases[] = {{"", ""},
               {"f", "Zg=="},
               {"fo", "Zm8="},
               {"foo", "Zm9v"},
               {"\xff\xfe\xfd", "//79"},
               {"foobar", "Zm9vYmFy"}};
  for (const auto& [bytes, text] : cases) {
    EXPECT_EQ(EncodeBase64(bytes), text);
    EXPECT_EQ(DecodeBase64(text), bytes);
  }
  // White space is skipped everywhere, even between the padding signs.
  EXPECT_EQ(DecodeBase64(" Zm9v\r\nYg = =\n"), "foob");
  // Missing padding, data after the padding and the "-" of the URL alphabet are errors.
  for (const char* text : {"Zg", "Zg=", "Z===", "Zg==Zg==", "Zm9-", "="}) {
    EXPECT_EQ(DecodeBase64(text), std::nullopt) << text;
  }
}

}  // namespace
}  // namespace engine
