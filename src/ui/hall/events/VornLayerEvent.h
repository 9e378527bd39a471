#pragma once

#include <map>
#include <string>
#include <vector>

#include "framework/layers/ZarnBaseDialog.h"

namespace data {
struct Event;
}
namespace engine {
class Button;
class Texture;
}  // namespace engine

namespace ui {

class EventBanner;
class EventLoginRewardWindow;

// The login calendars, with the ids used in an event's destination.
enum class LoginCalendar { NewUser = 1, Weekly, Monthly };

// The current events of the game, three at a time. Their pictures are downloaded when the screen is
// first opened.
class VornLayerEvent : public framework::ZarnBaseDialog {
 public:
  engine::Callback<LoginCalendar> OnOpenCalendar;

  // Shows the events in the table that are active now.
  void Init();
  void OpenEventLayer();
  void CloseEventLayer();
  void LeftButtonClicked() { ChangeIndex(-1); }
  void RightButtonClicked() { ChangeIndex(1); }
  // For example "daily_login/id=2". Unknown destinations are ignored.
  void SetBannerDestination(const std::string& destination);

  FIELDS(BASE(ZarnBaseDialog), m_EventLayer, m_Banner, m_LoginRewards, m_LeftButton, m_RightButton,
         m_Spinner, m_NoEvents)
  OPERATIONS(&VornLayerEvent::CloseEventLayer, &VornLayerEvent::LeftButtonClicked,
             &VornLayerEvent::RightButtonClicked)

 private:
  engine::Routine DownloadAllBanner();
  void ShowEventLayer(bool isShown);
  void ChangeIndex(int32_t step);
  void UpdateBanner();

  engine::Ref<engine::Object> m_EventLayer;
  engine::Ref<EventBanner> m_Banner;
  engine::Ref<EventLoginRewardWindow> m_LoginRewards;
  engine::Ref<engine::Button> m_LeftButton;
  engine::Ref<engine::Button> m_RightButton;
  engine::Ref<engine::Object> m_Spinner;
  engine::Ref<engine::Object> m_NoEvents;
  // The two pictures of each event, by its id. The banners show only the first.
  std::map<int32_t, engine::Shared<engine::Texture>> m_Texture1Dict, m_Texture2Dict;
  std::vector<engine::Shared<data::Event>> m_EventList;
  bool m_IsDownloadedTexture = false;
  int32_t m_Index = 0;  // event on the left
};

}  // namespace ui
