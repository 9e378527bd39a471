/*
 * Takes and shares a screenshot in one routine: it clears an old popup away, waits for the frame
 * to end, shares the picture, reports to the analytics and shows the result in a popup.
 */
#include "ui/common/SharePicture.h"

#include "data/localize/LocalizeSystem.h"
#include "engine/core/Application.h"
#include "engine/core/Scene.h"
#include "engine/device/ShareScreenshot.h"
#include "engine/text/Format.h"
#include "framework/layers/RequestScreen.h"
#include "online/analytics/VornGameAnalytics.h"
#include "ui/common/VornLayerPopup.h"

namespace ui {

using data::LocalizeSystem;
using Popup = engine::Ref<VornLayerPopup>;

// The description is taken by value because it is used after the wait, when a caller's string
// might be gone.
engine::Routine SharePicture(std::string description) {
  // The answer to an earlier tap does not belong in the picture.
  if (const Popup popup = engine::FindFirst<VornLayerPopup>()) popup->DialogHide();
  co_await engine::EndOfFrame();
  // The path has no extension; the answer to the player adds ".png".
  const std::string file = engine::Application::Current().PersistentFolder() + "/screenshot";
  const bool isSaved = engine::ShareScreenshot(file, LocalizeSystem::Get("SHARE_MESSAGE"),
                                               LocalizeSystem::Get("SHARE_SUBJECT"));
  online::VornGameAnalytics::Share(description, "");
  const std::string answer = isSaved
                                 ? engine::Format(LocalizeSystem::Get("SHARE_SAVED"), file + ".png")
                                 : LocalizeSystem::Get("SHARE_FAILED");
  // The answer is copied into the callback, since this routine may have ended when the popup
  // arrives.
  framework::RequestScreen<VornLayerPopup>("Common/VornLayerPopup", framework::Hidden,
                                           [answer](Popup popup) {
                                             if (popup) popup->Show(answer, false);
                                           });
}

}  // namespace ui
