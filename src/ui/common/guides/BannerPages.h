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

// Shows one page of a banner. A template may leave out the title and the caption.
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

// A page of the screen guide, which has a close button of its own.
class ScreenGuideBox : public BannerBox {
 public:
  void SetOnPointerUp(engine::Callback<> callback);

  FIELDS(BASE(BannerBox), m_CloseButton)

 private:
  engine::Ref<InteractivePureButton> m_CloseButton;
};

// A page as the handbook lists it.
class ScreenGuideItem : public BannerBox {
 public:
  // A tap calls the action with the index.
  void Init(const DataBanner& data, int index, engine::Callback<int> action);
  void Clear();

  FIELDS(BASE(BannerBox), m_Button)

 private:
  engine::Ref<InteractivePureButton> m_Button;
};

}  // namespace ui
