/*
 * Creates device resources and delays their deletion, so that handles can be destroyed without
 * calling the device. A destructor only puts the id into a shared bin, and FreeDropped later
 * deletes the bin's contents. The constructor and FreeDropped call OpenGL and need its context to
 * be current.
 */
#include "engine/graphics/DeviceHandle.h"

#include <GLES3/gl3.h>

#include <mutex>
#include <utility>
#include <vector>

#include "engine/core/Application.h"

namespace engine {

struct DeviceHandle::Bin {
  // Guards Dropped, which destructors fill. Freeing is touched by FreeDropped alone and needs no
  // lock.
  std::mutex Lock;
  std::vector<std::pair<DeviceKind, GLuint>> Dropped;
  std::vector<std::pair<DeviceKind, GLuint>> Freeing;
};

DeviceHandle::DeviceHandle(DeviceKind kind) : m_Kind(kind) {
  std::shared_ptr<Bin>& bin = Local<std::shared_ptr<Bin>>();
  if (!bin) bin = std::make_shared<Bin>();
  // Shared ownership keeps the bin and its lock alive for as long as a handle may still drop into
  // it.
  m_Bin = bin;
  switch (kind) {
    case DeviceKind::Texture:
      glGenTextures(1, &m_Id);
      break;
    case DeviceKind::Buffer:
      glGenBuffers(1, &m_Id);
      break;
    case DeviceKind::VertexArray:
      glGenVertexArrays(1, &m_Id);
      break;
    case DeviceKind::FrameBuffer:
      glGenFramebuffers(1, &m_Id);
      break;
    case DeviceKind::RenderBuffer:
      glGenRenderbuffers(1, &m_Id);
      break;
    case DeviceKind::Program:
      m_Id = glCreateProgram();
      break;
  }
}

DeviceHandle::~DeviceHandle() {
  // Empty and moved-from handles have no bin, so this must come before the lock.
  if (m_Id == 0) return;
  std::lock_guard lock(m_Bin->Lock);
  m_Bin->Dropped.emplace_back(m_Kind, m_Id);
}

DeviceHandle& DeviceHandle::operator=(DeviceHandle&& other) noexcept {
  // The former resource passes to the other handle and is dropped when that one is destroyed.
  std::swap(m_Id, other.m_Id);
  std::swap(m_Kind, other.m_Kind);
  std::swap(m_Bin, other.m_Bin);
  return *this;
}

void DeviceHandle::FreeDropped() {
  const std::shared_ptr<Bin>& bin = Local<std::shared_ptr<Bin>>();
  if (!bin) return;
  {
    std::lock_guard lock(bin->Lock);
    // Freeing is empty here, so Dropped starts anew, and the lock is not held during the device
    // calls.
    bin->Dropped.swap(bin->Freeing);
  }
  for (const auto& [kind, id] : bin->Freeing) {
    switch (kind) {
      case DeviceKind::Texture:
        glDeleteTextures(1, &id);
        break;
      case DeviceKind::Buffer:
        glDeleteBuffers(1, &id);
        break;
      case DeviceKind::VertexArray:
        glDeleteVertexArrays(1, &id);
        break;
      case DeviceKind::FrameBuffer:
        glDeleteFramebuffers(1, &id);
        break;
      case DeviceKind::RenderBuffer:
        glDeleteRenderbuffers(1, &id);
        break;
      case DeviceKind::Program:
        glDeleteProgram(id);
        break;
    }
  }
  bin->Freeing.clear();
}

}  // namespace engine
