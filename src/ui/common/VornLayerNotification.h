#pragma once

#include "engine/core/Object.h"
#include "engine/reflect/Fields.h"
#include "framework/core/ZarnSingleton.h"

namespace ui {

// A notification that any part of the program can show and hide.
class VornLayerNotification : public framework::ZarnSingleton<VornLayerNotification> {
 public:
  void EnableNotification(bool isOn) { NotificationPanel->SetActive(isOn); }

  FIELDS(NotificationPanel)

 private:
  engine::Ref<engine::Object> NotificationPanel;
};

}  // namespace ui
