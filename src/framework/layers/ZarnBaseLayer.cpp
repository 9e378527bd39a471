/*
 * Supplies the default behaviour of a scene controller: camera lookup, start-up and shut-down
 * routines that each wait one frame, canvas scaling and clean-up. OnCreate fits the canvas to the
 * screen size kept in ZarnFrameWorkStatic, and OnDestroy destroys the objects collected in
 * m_Instances.
 */
#include "framework/layers/ZarnBaseLayer.h"

#include "engine/graphics/Camera.h"
#include "engine/reflect/Describe.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/CanvasScaler.h"
#include "framework/core/ZarnFrameWorkStatic.h"

namespace framework {

using engine::Camera;
using engine::Ref;

REGISTER_RECORD(ZarnLayerInfo);
REGISTER_CLASS(ZarnBaseLayer, "Zarn.Core.Layer.ZarnBaseLayer");

Ref<Camera> ZarnBaseLayer::GetCamera(int index) const {
  const auto& cameras = m_LayerInfo.PriorityCam;
  // With two cameras, 0 and 1 are valid, while -1 and 2 give none.
  return index >= 0 && index < int(cameras.size()) ? cameras[std::size_t(index)] : nullptr;
}

Ref<Camera> ZarnBaseLayer::GetCamera(std::string_view name) const {
  for (const Ref<Camera>& camera : m_LayerInfo.PriorityCam) {
    // An entry may be empty, so it is tested before its name is read.
    if (camera && camera->GetObject().Name() == name) return camera;
  }
  return nullptr;
}

engine::Routine ZarnBaseLayer::Initialize() {
  co_await engine::NextFrame();
}

engine::Routine ZarnBaseLayer::Shutdown() {
  co_await engine::NextFrame();
}

void ZarnBaseLayer::OnCreate() {
  const Ref<engine::Canvas> canvas = m_LayerInfo.Canvas;
  const auto scaler = canvas ? canvas->GetObject().GetComponent<engine::CanvasScaler>() : nullptr;
  if (!scaler) return;
  const ZarnFrameWorkStatic& state = ZarnFrameWorkStatic::Current();
  scaler->ReferenceResolution = {float(state.ScreenWidth), float(state.ScreenHeight)};
}

void ZarnBaseLayer::OnDestroy() {
  // The list is emptied before the loop, so nothing that Destroy triggers can change what is being
  // iterated.
  for (const Ref<engine::Object>& instance : std::exchange(m_Instances, {})) {
    if (instance) instance->Destroy();
  }
}

}  // namespace framework
