#pragma once

#include <string>

#include "engine/graphics/DeviceHandle.h"

namespace engine {

// A compiled shader program. The sources have no version line.
class ShaderProgram {
 public:
  // Throws the compiler's message if a source is invalid.
  ShaderProgram(const std::string& vertexSource, const std::string& fragmentSource);

  void Use() const;
  // -1 if the program does not use the name. Setting -1 does nothing.
  int Uniform(const char* name) const;
  // Connects a block of values in the shader with the buffer at this binding point.
  void UseBlock(const char* name, unsigned place) const;

 private:
  DeviceHandle m_Program{DeviceKind::Program};
};

}  // namespace engine
