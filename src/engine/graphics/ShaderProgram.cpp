/*
 * Compiles a vertex and a fragment shader, links them into one program and looks up its uniforms
 * and blocks by name. Errors surface in the constructor, with the driver's log in the message.
 */
#include "engine/graphics/ShaderProgram.h"

#include <GLES3/gl3.h>

#include <stdexcept>

namespace engine {
namespace {

// The version line must come before everything else, so this is passed as the first part of each
// source. Fragment shaders have no default precision for float.
constexpr const char* Header = "#version 300 es\nprecision highp float;\nprecision highp int;\n";

void AttachShader(GLuint program, GLenum kind, const std::string& source) {
  const GLuint shader = glCreateShader(kind);
  const char* parts[] = {Header, source.c_str()};
  glShaderSource(shader, 2, parts, nullptr);
  glCompileShader(shader);
  GLint isCompiled = 0;
  glGetShaderiv(shader, GL_COMPILE_STATUS, &isCompiled);
  if (!isCompiled) {
    char text[1024] = "";
    glGetShaderInfoLog(shader, sizeof text, nullptr, text);
    // Nothing else owns the shader yet, so it is deleted by hand before the exception.
    glDeleteShader(shader);
    throw std::runtime_error(std::string("a shader does not compile: ") + text);
  }
  glAttachShader(program, shader);
  // The program keeps an attached shader alive, so this only marks it for deletion.
  glDeleteShader(shader);
}

}  // namespace

ShaderProgram::ShaderProgram(const std::string& vertexSource, const std::string& fragmentSource) {
  AttachShader(m_Program.Id(), GL_VERTEX_SHADER, vertexSource);
  AttachShader(m_Program.Id(), GL_FRAGMENT_SHADER, fragmentSource);
  glLinkProgram(m_Program.Id());
  GLint isLinked = 0;
  glGetProgramiv(m_Program.Id(), GL_LINK_STATUS, &isLinked);
  if (isLinked) return;
  char text[1024] = "";
  glGetProgramInfoLog(m_Program.Id(), sizeof text, nullptr, text);
  throw std::runtime_error(std::string("a shader does not link: ") + text);
}

void ShaderProgram::Use() const {
  glUseProgram(m_Program.Id());
}

int ShaderProgram::Uniform(const char* name) const {
  return glGetUniformLocation(m_Program.Id(), name);
}

void ShaderProgram::UseBlock(const char* name, unsigned place) const {
  const GLuint block = glGetUniformBlockIndex(m_Program.Id(), name);
  if (block != GL_INVALID_INDEX) glUniformBlockBinding(m_Program.Id(), block, place);
}

}  // namespace engine
