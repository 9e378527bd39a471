/*
 * Binds a TextStore to preferences.json in the persistent folder and shares one instance through
 * Local.
 */
#include "engine/device/Preferences.h"

#include "engine/core/Application.h"

namespace engine {

Preferences::Preferences()
    : TextStore(Application::Current().PersistentFolder() + "/preferences.json") {}

Preferences& Preferences::Current() {
  return Local<Preferences>();
}

}  // namespace engine
