#pragma once

#include "engine/core/Callback.h"
#include "engine/core/Component.h"
#include "engine/reflect/Fields.h"

namespace engine {
class Image;
class Label;
}  // namespace engine

namespace ui {

class InteractivePureButton;
struct DataBanner;

// Shows one page of a banner. A template may omit the title and the caption.
class BannerBox : public engine::Component {
 public:
  void SetBanner(const DataBanner& data);
  void SetNativeSize();

  FIELDS(m_HeaderText, m_Image, m_CaptionText)

 private:
  engine::Ref<engine::Label> m_HeaderText;
  engine::Ref<engine::Image> m_Image;
  engine::Ref<engine::Label> m_CaptionText;
};

// A page of the screen guide with its own close button.
class ScreenGuideBox : public BannerBox {
 public:
  void SetOnPointerUp(engine::Callback<> callback);

  FIELDS(BASE(BannerBox), m_CloseButton)

 private:
  engine::Ref<InteractivePureButton> m_CloseButton;
};

// A page in the list of the handbook.
class ScreenGuideItem : public BannerBox {
 public:
  // Calls the action with the index when it is tapped.
  void Init(const DataBanner& data, int index, engine::Callback<int> action);
  void Clear();

  FIELDS(BASE(BannerBox), m_Button)

 private:
  engine::Ref<InteractivePureButton> m_Button;
};

}  // namespace ui
