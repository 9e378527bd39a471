/*
 * Keeps vertices and corner indexes in device buffers, with a vertex array that remembers how to
 * read them. The constructor records the layout once, Fill replaces the content, and Draw uses
 * whichever buffer was selected last.
 */
#include "engine/graphics/TriangleBuffer.h"

#include <GLES3/gl3.h>

namespace engine {

TriangleBuffer::TriangleBuffer(std::size_t vertexSize, std::initializer_list<Member> members) {
  // Bound first, because the index buffer and the attributes are recorded in the bound vertex
  // array.
  glBindVertexArray(m_Layout.Id());
  glBindBuffer(GL_ARRAY_BUFFER, m_Vertices.Id());
  glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, m_Corners.Id());
  const GLsizei size = GLsizei(vertexSize);
  for (const Member& member : members) {
    const void* start = reinterpret_cast<const void*>(member.Offset);
    const GLenum type = member.Type == Kind::Floats      ? GL_FLOAT
                        : member.Type == Kind::ByteParts ? GL_UNSIGNED_BYTE
                                                         : GL_UNSIGNED_SHORT;
    glEnableVertexAttribArray(member.Place);
    // Shorts reach the shader as integers. Bytes and ShortParts are scaled, so a byte of 255
    // becomes 1.0.
    if (member.Type == Kind::Shorts) {
      glVertexAttribIPointer(member.Place, member.Count, type, size, start);
    } else {
      glVertexAttribPointer(member.Place, member.Count, type, type != GL_FLOAT, size, start);
    }
  }
}

void TriangleBuffer::Fill(const void* vertices, std::size_t size,
                          const std::vector<uint32_t>& corners) {
  // Brings back the index buffer too, but not GL_ARRAY_BUFFER, which needs its own binding.
  Select();
  glBindBuffer(GL_ARRAY_BUFFER, m_Vertices.Id());
  glBufferData(GL_ARRAY_BUFFER, GLsizeiptr(size), vertices, GL_DYNAMIC_DRAW);
  glBufferData(GL_ELEMENT_ARRAY_BUFFER, GLsizeiptr(corners.size() * sizeof(uint32_t)),
               corners.data(), GL_DYNAMIC_DRAW);
}

void TriangleBuffer::Select() const {
  glBindVertexArray(m_Layout.Id());
}

void TriangleBuffer::Draw(uint32_t firstCorner, uint32_t count, std::size_t times) {
  glDrawElementsInstanced(GL_TRIANGLES, GLsizei(count), GL_UNSIGNED_INT,
                          reinterpret_cast<const void*>(firstCorner * sizeof(uint32_t)),
                          GLsizei(times));
}

// Additive drawing leaves the stored alpha alone. Otherwise 0.5 over 0.5 gives 0.5 + 0.5 * 0.5 =
// 0.75.
void SelectMixing(bool isAdditive) {
  if (isAdditive) {
    glBlendFuncSeparate(GL_SRC_ALPHA, GL_ONE, GL_ZERO, GL_ONE);
  } else {
    glBlendFuncSeparate(GL_SRC_ALPHA, GL_ONE_MINUS_SRC_ALPHA, GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
  }
}

}  // namespace engine
