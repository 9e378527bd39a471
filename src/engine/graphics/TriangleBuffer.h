#pragma once

#include <cstddef>
#include <cstdint>
#include <initializer_list>
#include <vector>

#include "engine/graphics/DeviceHandle.h"

namespace engine {

// Triangles on the graphics device: vertices of one type, and the indexes of their corners.
class TriangleBuffer {
 public:
  // In ByteParts and ShortParts, the highest value means 1.0.
  enum class Kind : uint8_t { Floats, ByteParts, ShortParts, Shorts };
  // One member of a vertex with its attribute location in the shaders.
  struct Member {
    unsigned Place;
    int Count;
    Kind Type;
    std::size_t Offset;
  };

  TriangleBuffer(std::size_t vertexSize, std::initializer_list<Member> members);

  // Uploads the triangles and selects the buffer.
  template <class Vertex>
  void Fill(const std::vector<Vertex>& vertices, const std::vector<uint32_t>& corners) {
    Fill(vertices.data(), vertices.size() * sizeof(Vertex), corners);
  }
  void Select() const;
  // Draws some of the triangles of the selected buffer, once or several times.
  static void Draw(uint32_t firstCorner, uint32_t count, std::size_t times = 1);

 private:
  void Fill(const void* vertices, std::size_t size, const std::vector<uint32_t>& corners);

  DeviceHandle m_Layout{DeviceKind::VertexArray};
  DeviceHandle m_Vertices{DeviceKind::Buffer};
  DeviceHandle m_Corners{DeviceKind::Buffer};
};

// Selects how new pixels are blended with existing ones, according to alpha. The resulting alpha is
// the covered share, for cameras that draw to a texture.
void SelectMixing(bool isAdditive);

}  // namespace engine
