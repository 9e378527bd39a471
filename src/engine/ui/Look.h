/*
 * Condenses a series of values into one 64-bit number, so that a change is found by comparing two
 * numbers. Each Add feeds Mix and returns the object for chaining; the order of the calls affects
 * the result.
 */
#pragma once

#include <bit>
#include <cstdint>
#include <cstring>
#include <string_view>
#include <type_traits>

#include "engine/math/Color.h"
#include "engine/math/Rect.h"
#include "engine/reflect/Shared.h"

namespace engine {

// A hash of everything that affects how something looks. Elements are drawn again only if it has
// changed.
class Look {
 public:
  uint64_t Value() const { return m_Value; }

  template <class T>
  requires std::is_integral_v<T> || std::is_enum_v<T> Look& Add(T value) {
    return Mix(uint64_t(value));
  }
  Look& Add(float value) { return Mix(std::bit_cast<uint32_t>(value)); }
  Look& Add(Vector2 v) { return Mix(std::bit_cast<uint64_t>(v)); }
  Look& Add(const Rect& rect) { return Add(rect.Min()).Add(rect.Size()); }
  Look& Add(const Color& color) {
    return Add(Vector2(color.r, color.g)).Add(Vector2(color.b, color.a));
  }
  // Only the address counts, so a change inside the same asset goes unnoticed.
  Look& Add(const void* thing) { return Mix(std::bit_cast<uint64_t>(thing)); }
  template <class T>
  Look& Add(const Shared<T>& asset) {
    return Add(static_cast<const void*>(asset.Get()));
  }
  Look& Add(std::string_view text) {
    // The length keeps texts apart that differ only in zero bytes at the end, because the rest is
    // padded with zeros. A text of 11 bytes mixes 11, one part of 8 bytes and the last 3.
    Mix(text.size());
    for (; text.size() >= 8; text.remove_prefix(8)) {
      uint64_t part;
      std::memcpy(&part, text.data(), 8);
      Mix(part);
    }
    uint64_t rest = 0;
    std::memcpy(&rest, text.data(), text.size());
    return Mix(rest);
  }

 private:
  Look& Mix(uint64_t value) {
    m_Value = (m_Value ^ value) * 0x9E3779B97F4A7C15u;
    // The multiplication carries differences only upwards; the shift brings them back to the low
    // bits.
    m_Value ^= m_Value >> 29;
    return *this;
  }

  uint64_t m_Value = 0x243F6A8885A308D3u;
};

}  // namespace engine
