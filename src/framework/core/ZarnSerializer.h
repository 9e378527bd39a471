#pragma once

#include <memory>
#include <stdexcept>
#include <string>
#include <string_view>

#include "engine/reflect/Class.h"

namespace framework {

// Converts records to text and back. The text contains the class's name and every listed member, so
// that later versions can still read it. Missing members become zero, and unknown ones are skipped.
// Damaged text, or that of another class, throws std::runtime_error.
struct ZarnSerializer {
  template <class T>
  static std::string ObjectToByteArraySerialize(const T& record) {
    return Write(&record, typeid(T));
  }
  // The same as Base64.
  template <class T>
  static std::string ObjectToStringSerialize(const T& record) {
    return ToBase64(Write(&record, typeid(T)));
  }
  template <class T>
  static void DeserializeBytes(std::string_view bytes, T& record) {
    T read = T();
    Read(bytes, &read, typeid(T));
    record = std::move(read);
  }
  // False for an empty text. The record is then unchanged.
  template <class T>
  static bool Deserialize(std::string_view text, T& record) {
    if (text.empty()) return false;
    DeserializeBytes(FromBase64(text), record);
    return true;
  }

 private:
  static std::string Write(const void* record, const std::type_info& type);
  static void Read(std::string_view bytes, void* record, const std::type_info& type);
  static std::string ToBase64(std::string_view bytes);
  static std::string FromBase64(std::string_view text);
};

}  // namespace framework
