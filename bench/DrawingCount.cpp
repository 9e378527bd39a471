/*
 * Adds up draw calls and uploaded bytes by defining functions with the names of the library's own,
 * so that the program's calls arrive here first. They all add to one shared total and pass their
 * arguments on unchanged. Nothing resets the total: callers copy it before and after some work and
 * subtract.
 */
#include "DrawingCount.h"

#include <GLES3/gl3.h>
#include <dlfcn.h>

// These functions replace those of the graphics library, as far as our drawing uses them. They
// count, and then call the replaced function.

namespace {

bench::DrawingCount count;

template <class Function>
Function* Next(Function*, const char* name) {
  // RTLD_NEXT skips the definition in this program. A direct call would come back here and recurse
  // without end.
  return reinterpret_cast<Function*>(dlsym(RTLD_NEXT, name));
}
// The static limits the lookup to the first call of each function. The pointer argument only tells
// Next the type.
#define NEXT(function) static auto* const next = Next(&function, #function)

int64_t SizeOf(GLsizei width, GLsizei height, GLenum type, const void* pixels) {
  // Null pixels only reserve storage. Otherwise, 64 by 64 pixels count as 65536 bytes for floats
  // and 16384 for other types.
  return pixels == nullptr ? 0 : int64_t(width) * height * (type == GL_FLOAT ? 16 : 4);
}

}  // namespace

bench::DrawingCount bench::CountDrawing() {
  return count;
}

extern "C" {

void glDrawElementsInstanced(GLenum mode, GLsizei corners, GLenum type, const void* indices,
                             GLsizei times) {
  NEXT(glDrawElementsInstanced);
  ++count.Calls;
  next(mode, corners, type, indices, times);
}

void glDrawArrays(GLenum mode, GLint first, GLsizei corners) {
  NEXT(glDrawArrays);
  ++count.Calls;
  next(mode, first, corners);
}

void glBufferData(GLenum target, GLsizeiptr size, const void* data, GLenum usage) {
  NEXT(glBufferData);
  if (data != nullptr) count.Bytes += size;
  next(target, size, data, usage);
}

void glBufferSubData(GLenum target, GLintptr offset, GLsizeiptr size, const void* data) {
  NEXT(glBufferSubData);
  count.Bytes += size;
  next(target, offset, size, data);
}

void glTexImage2D(GLenum target, GLint level, GLint inner, GLsizei width, GLsizei height,
                  GLint border, GLenum format, GLenum type, const void* pixels) {
  NEXT(glTexImage2D);
  count.Bytes += SizeOf(width, height, type, pixels);
  next(target, level, inner, width, height, border, format, type, pixels);
}

void glTexSubImage2D(GLenum target, GLint level, GLint x, GLint y, GLsizei width, GLsizei height,
                     GLenum format, GLenum type, const void* pixels) {
  NEXT(glTexSubImage2D);
  count.Bytes += SizeOf(width, height, type, pixels);
  next(target, level, x, y, width, height, format, type, pixels);
}

}  // extern "C"
