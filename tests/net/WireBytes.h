#pragma once

#include <gtest/gtest.h>

#include <cstdio>
#include <memory>
#include <string>
#include <vector>

#include "engine/reflect/Class.h"
#include "net/transport/Message.h"

namespace net {

// Returns a text such as "00 02 C3 A9".
inline std::string Hex(std::span<const uint8_t> bytes) {
  std::string text;
  char digits[4];
  for (uint8_t byte : bytes) {
    std::snprintf(digits, sizeof(digits), "%02X ", byte);
    text += digits;
  }
  if (!text.empty()) text.pop_back();
  return text;
}

// Converts a text to bytes. It contains 'characters' and hexadecimal digits, with spaces in any
// place, such as "0003 'Ann' 00000007".
inline std::vector<uint8_t> Bytes(const std::string& text) {
  std::vector<uint8_t> bytes;
  for (std::size_t i = 0; i < text.size(); ++i) {
    if (text[i] == ' ') continue;
    if (text[i] == '\'') {
      while (text.at(++i) != '\'') bytes.push_back(uint8_t(text[i]));
    } else {
      bytes.push_back(uint8_t(std::stoi(text.substr(i++, 2), nullptr, 16)));
    }
  }
  return bytes;
}

inline std::string Written(const ZarnIUdpRakNetMessage& record) {
  BitStream stream;
  record.WriteToBitStream(stream);
  return Hex(stream.Bytes());
}

// A record, and the bytes that it must be sent as.
struct WireCase {
  std::shared_ptr<ZarnIUdpRakNetMessage> Record;
  std::string Text;
};

template <class T, class Fill>
std::shared_ptr<ZarnIUdpRakNetMessage> Filled(Fill fill) {
  auto record = std::make_shared<T>();
  fill(*record);
  return record;
}

// Checks that the record is written as these bytes, and that reading and writing them gives the
// same bytes again.
inline void Expect(const WireCase& wanted) {
  const ZarnIUdpRakNetMessage& record = *wanted.Record;
  const std::vector<uint8_t> bytes = Bytes(wanted.Text);
  EXPECT_EQ(Written(record), Hex(bytes)) << record.ToText();
  const engine::Class* recordClass = engine::Class::Of(typeid(record));
  const auto read = std::static_pointer_cast<ZarnIUdpRakNetMessage>(recordClass->CreateRecord());
  BitStream stream(bytes);
  read->ReadBitStream(stream);
  EXPECT_TRUE(stream.HasEnded()) << record.ToText();
  EXPECT_EQ(Written(*read), Hex(bytes)) << record.ToText();
}

// Reads a record from bytes that another program may have sent.
template <class T>
T Read(const std::string& text) {
  BitStream stream(Bytes(text));
  T record;
  record.ReadBitStream(stream);
  return record;
}

}  // namespace net
