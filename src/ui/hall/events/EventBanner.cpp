/*
 * Fills event banners and sets the actions of the login reward window's buttons. Both go through
 * Rebind, so they can be set again at any time.
 */
#include "ui/hall/events/EventBanner.h"

#include "data/tables/ProgressionTables.h"
#include "engine/reflect/Describe.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "engine/ui/RawImage.h"

namespace ui {
namespace {

// Without the Clear, a button that is set twice would run the old action as well as the new one.
// It also drops handlers added elsewhere.
void Rebind(engine::Button& button, engine::Callback<> callback) {
  button.OnClick.Clear();
  button.OnClick.Add(&button, [callback] { callback(); });
}

}  // namespace

REGISTER_CLASS(EventBannerObject, "Zarn.Vorn.Layer.Event.EventBannerObject");
REGISTER_CLASS(EventBanner, "Zarn.Vorn.Layer.Event.EventBanner");
REGISTER_CLASS(EventLoginRewardWindow, "Zarn.Vorn.Layer.Event.EventLoginRewardWindow");

void EventBannerObject::Show(const data::Event& event, engine::Shared<engine::Texture> picture,
                             engine::Callback<const std::string&> onGo) {
  // Must be read before the next line moves the picture away. Without a picture, the image is
  // disabled.
  BannerImage->SetEnabled(bool(picture));
  BannerImage->Texture = std::move(picture);
  EventTitle->Text = event.Title;
  EventDescription->Text = event.Description;
  // One that leads nowhere is news to read, and does not look like a button.
  GoButton->GetObject().SetActive(!event.Destination.empty());
  // The destination is copied, because the click can come after the event record is gone.
  Rebind(*GoButton, [onGo, destination = event.Destination] { onGo(destination); });
  GetObject().SetActive(true);
}

void EventLoginRewardWindow::SetNewUserButtonCallback(engine::Callback<> callback) {
  Rebind(*NewUserGoButton, callback);
}

void EventLoginRewardWindow::SetWeeklyButtonCallback(engine::Callback<> callback) {
  Rebind(*WeeklyGoButton, callback);
}

void EventLoginRewardWindow::SetMonthlyButtonCallback(engine::Callback<> callback) {
  Rebind(*MonthlyGoButton, callback);
}

}  // namespace ui
