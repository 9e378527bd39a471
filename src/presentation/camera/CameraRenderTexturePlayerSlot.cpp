/*
 * Places the given model in a fixed pose below the slot and points the slot's camera at a new
 * texture, which the caller gets back.
 */
#include "presentation/camera/CameraRenderTexturePlayerSlot.h"

#include "engine/graphics/Camera.h"
#include "engine/reflect/Describe.h"

namespace presentation {

REGISTER_CLASS(CameraRenderTexturePlayerSlot, "Zarn.Vorn.Camera.CameraRenderTexturePlayerSlot");

engine::Shared<engine::Texture> CameraRenderTexturePlayerSlot::Init(engine::Object& model) {
  model.SetParent(m_Content, false);
  model.SetLocalScale(engine::Vector3::One);
  model.SetLocalPosition(engine::Vector3::Zero);
  model.SetLocalRotation({});
  model.SetLayer(engine::LayerIndex("SlotModel"), true);
  // The icon roots get their layer after the whole model has got SlotModel. In the other order,
  // the call for the model would overwrite theirs.
  for (const char* name : {"RootMinimap", "RootFullmap"}) {
    if (const auto icon = model.Find(name)) icon->SetLayer(engine::LayerIndex("SlotMap"), true);
  }
  m_Camera->Target = engine::New<engine::Texture>(int(m_TextureSize.x), int(m_TextureSize.y));
  model.SetActive(true);
  return m_Camera->Target;
}

}  // namespace presentation
