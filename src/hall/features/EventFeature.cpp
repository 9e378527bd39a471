/*
 * Adds the event screen to the hall and claims a side menu button for it. When the player picks a
 * calendar there, its number is handed to DailyLoginFeature, which opens it or reports that it is
 * over.
 */
#include "engine/reflect/Describe.h"
#include "hall/HallFeature.h"
#include "hall/features/DailyLoginFeature.h"
#include "hall/features/SideMenuFeature.h"
#include "ui/hall/events/VornLayerEvent.h"

namespace hall {
namespace {

// Opens the game's current events from the side menu.
class EventFeature : public HallFeature {
 public:
  void AddScreens(framework::ScreenSet& screens) override {
    screens.Add("CommunityHall/VornLayerEvent", framework::Hidden | framework::Covering,
                m_LayerEvent);
  }

  void Connect() override {
    Hall& hall = GetHall();
    m_LayerEvent->Init();
    // The feature is looked up once and captured by reference, so it must outlive the event
    // screen's callback.
    m_LayerEvent->OnOpenCalendar = [&calendars = hall.Get<DailyLoginFeature>()](auto calendar) {
      calendars.OpenCalendar(int32_t(calendar));
    };
    hall.Get<SideMenuFeature>().Menu().Claim(
        ui::MenuButton::Attenedent, {m_LayerEvent.Get(), &ui::VornLayerEvent::OpenEventLayer});
  }

 private:
  engine::Ref<ui::VornLayerEvent> m_LayerEvent;
};

REGISTER_CLASS(EventFeature, "Zarn.Vorn.Hall.EventFeature");

}  // namespace
}  // namespace hall
