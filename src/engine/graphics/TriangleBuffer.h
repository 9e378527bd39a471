#pragma once

#include <cstddef>
#include <cstdint>
#include <initializer_list>
#include <vector>

#include "engine/graphics/DeviceHandle.h"

namespace engine {

// Triangles on the graphics device: vertices of one kind, and the corners that they join.
class TriangleBuffer {
 public:
  enum class Kind : uint8_t { Floats, ByteParts, ShortParts, Shorts };  // parts: all bits are 1.0
  // One member of a vertex, and where the shaders look for it.
  struct Member {
    unsigned Place;
    int Count;
    Kind Type;
    std::size_t Offset;
  };

  TriangleBuffer(std::size_t vertexSize, std::initializer_list<Member> members);

  // Also selects it.
  template <class Vertex>
  void Fill(const std::vector<Vertex>& vertices, const std::vector<uint32_t>& corners) {
    Fill(vertices.data(), vertices.size() * sizeof(Vertex), corners);
  }
  void Select() const;
  // Of the selected buffer, some corners, several times over.
  static void Draw(uint32_t firstCorner, uint32_t count, std::size_t times = 1);

 private:
  void Fill(const void* vertices, std::size_t size, const std::vector<uint32_t>& corners);

  DeviceHandle m_Layout{DeviceKind::VertexArray};
  DeviceHandle m_Vertices{DeviceKind::Buffer};
  DeviceHandle m_Corners{DeviceKind::Buffer};
};

// How what is drawn mixes with what is there, as far as its alpha says. The alpha that remains
// tells how much is covered, for cameras that draw to a texture.
void SelectMixing(bool isAdditive);

}  // namespace engine
