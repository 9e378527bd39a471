#pragma once

#include <cstdint>
#include <string>

#include "engine/core/Component.h"
#include "engine/core/Ref.h"
#include "engine/reflect/Fields.h"
#include "engine/reflect/Shared.h"
#include "ui/widgets/Elements.h"

namespace engine {
class Camera;
class Image;
class Label;
class Object;
class Sprite;
}  // namespace engine

namespace ui {

// The name plate of a player on the podium. It follows two points above the player's slot.
class UIField : public engine::Component {
 public:
  int32_t UID = 0;
  engine::Ref<engine::Object> MvpEffect;

  void ShowPlayer(bool isMvp, const engine::Shared<engine::Sprite>& classSprite, int lvl,
                  const std::string& name, int32_t userId);
  void SetShown(bool isShown);
  void SetScreen();

  void OnLateUpdate() override { SetScreen(); }

  FIELDS(Camera, Root, Mvp, ClassIcon, Lvl, NameGroup, MvpWorldPoint, NameGroupPoint, MvpEffect)

 private:
  engine::Ref<engine::Camera> Camera;
  engine::Ref<engine::Object> Root;
  engine::Ref<engine::Object> Mvp;
  engine::Ref<engine::Image> ClassIcon;
  engine::Ref<engine::Label> Lvl;  // level and name
  engine::Ref<engine::Object> NameGroup;
  engine::Ref<engine::Object> MvpWorldPoint;
  engine::Ref<engine::Object> NameGroupPoint;
};

}  // namespace ui
