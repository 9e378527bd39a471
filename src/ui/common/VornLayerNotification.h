#pragma once

#include "engine/core/Object.h"
#include "engine/reflect/Fields.h"
#include "framework/core/ZarnSingleton.h"

namespace ui {

// A notice that any part of the program may switch on and off.
class VornLayerNotification : public framework::ZarnSingleton<VornLayerNotification> {
 public:
  void EnableNotification(bool isOn) { NotificationPanel->SetActive(isOn); }

  FIELDS(NotificationPanel)

 private:
  engine::Ref<engine::Object> NotificationPanel;
};

}  // namespace ui
