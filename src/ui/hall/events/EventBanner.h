#pragma once

#include <string>

#include "engine/core/Callback.h"
#include "engine/core/Component.h"
#include "engine/reflect/Fields.h"
#include "engine/reflect/Shared.h"

namespace data {
struct Event;
}
namespace engine {
class Button;
class Label;
class RawImage;
class Texture;
}  // namespace engine

namespace ui {

// One event with its picture and text. A tap opens its destination.
class EventBannerObject : public engine::Component {
 public:
  engine::Ref<engine::RawImage> BannerImage;
  engine::Ref<engine::Button> GoButton;
  engine::Ref<engine::Label> EventTitle;
  engine::Ref<engine::Label> EventDescription;
  FIELDS(BannerImage, GoButton, EventTitle, EventDescription)

  // The picture may be none. The callback is not called for an event without a destination.
  void Show(const data::Event& event, engine::Shared<engine::Texture> picture,
            engine::Callback<const std::string&> onGo);
};

// The three places for events.
class EventBanner : public engine::Component {
 public:
  engine::Ref<EventBannerObject> LeftBanner, MidBanner, RightBanner;
  FIELDS(LeftBanner, MidBanner, RightBanner)
};

// Buttons for the three login calendars, side by side.
class EventLoginRewardWindow : public engine::Component {
 public:
  engine::Ref<engine::Button> NewUserGoButton, WeeklyGoButton, MonthlyGoButton;
  FIELDS(NewUserGoButton, WeeklyGoButton, MonthlyGoButton)

  // Each call replaces the previous action of the button.
  void SetNewUserButtonCallback(engine::Callback<> callback);
  void SetWeeklyButtonCallback(engine::Callback<> callback);
  void SetMonthlyButtonCallback(engine::Callback<> callback);
};

}  // namespace ui
