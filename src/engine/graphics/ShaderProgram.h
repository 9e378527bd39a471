#pragma once

#include <string>

#include "engine/graphics/DeviceHandle.h"

namespace engine {

// A compiled pair of shaders. Sources come without a version line and share what stands in both.
class ShaderProgram {
 public:
  // Throws with the compiler's message where a source is wrong.
  ShaderProgram(const std::string& vertexSource, const std::string& fragmentSource);

  void Use() const;
  // -1 for a name that the program does not use; setting that is harmless.
  int Uniform(const char* name) const;
  // Reads the block of values from the buffer that is bound at a place.
  void UseBlock(const char* name, unsigned place) const;

 private:
  DeviceHandle m_Program{DeviceKind::Program};
};

}  // namespace engine
