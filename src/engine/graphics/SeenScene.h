/*
 * Keeps plain lists of what is enabled, for the code that draws. Renderer enters itself in
 * OnEnable and leaves in OnDisable. The order matters: post-processing takes the last volume that
 * has an effect. The pointers own nothing, so an object has to be removed before it is destroyed.
 */
#pragma once

#include <vector>

namespace engine {

class Camera;
class Light;
class PostProcessVolume;
class Renderer;

// All enabled cameras, lights, renderers and volumes of the application, in the order in which they
// were enabled.
class SeenScene {
 public:
  static SeenScene& Current();

  void Add(Renderer& renderer) { m_Renderers.push_back(&renderer); }
  void Add(Camera& camera) { m_Cameras.push_back(&camera); }
  void Add(Light& light) { m_Lights.push_back(&light); }
  void Add(PostProcessVolume& volume) { m_Volumes.push_back(&volume); }
  void Remove(Renderer& renderer) { std::erase(m_Renderers, &renderer); }
  void Remove(Camera& camera) { std::erase(m_Cameras, &camera); }
  void Remove(Light& light) { std::erase(m_Lights, &light); }
  void Remove(PostProcessVolume& volume) { std::erase(m_Volumes, &volume); }

  // These refer to the lists themselves, so adding or removing entries while looping over them
  // invalidates the loop.
  const std::vector<Renderer*>& Renderers() const { return m_Renderers; }
  const std::vector<Camera*>& Cameras() const { return m_Cameras; }
  const std::vector<Light*>& Lights() const { return m_Lights; }
  const std::vector<PostProcessVolume*>& Volumes() const { return m_Volumes; }

 private:
  std::vector<Renderer*> m_Renderers;
  std::vector<Camera*> m_Cameras;
  std::vector<Light*> m_Lights;
  std::vector<PostProcessVolume*> m_Volumes;
};

}  // namespace engine
