/*
 * Declares the screen for one advertisement, whose parts are switched separately by its owner. The
 * owner calls Init to empty it, sets the content, and moves AdsRect to the place to cover.
 */
#pragma once

#include "engine/graphics/Texture.h"
#include "framework/layers/ZarnBaseDialog.h"

namespace engine {
class AspectRatioFitter;
class Button;
class Image;
class Label;
class RectTransform;
class SoftMask;
}  // namespace engine

namespace ui {

// An advertisement: a picture over a part of another screen, or over everything.
class VornLayerAds : public framework::ZarnBaseDialog {
 public:
  engine::Callback<> OnCloseAds;  // the player has closed it

  void Init();
  // Calls OnCloseAds, unlike DialogHide, so an owner that closes the advertisement itself can use
  // DialogHide to avoid the report.
  void Close();

  engine::RectTransform& AdsRect() const;
  void SetAds(const engine::Shared<engine::Sprite>& picture, const std::string& text);
  void SetIsFullAds(bool isFullAds);
  void SetIsLoading(bool isLoading);
  void SetIsActiveAdsImage(bool isActive);
  void SetIsActiveCloseButton(bool isActive);
  void SetIsActiveBackground(bool isActive);
  bool IsActiveLoadPanel() const;
  void SetIsActiveLoadPanel(bool isActive);

  void OnCreate() override;
  void DialogShow() override;
  void DialogHide() override;

  FIELDS(BASE(ZarnBaseDialog), m_GroupLayer, m_AdsRect, m_AdsImage, m_AdsText, m_Mask,
         m_LoadingAnim, m_BlackPanel, m_Background, m_CloseButton)

 private:
  engine::Ref<engine::Object> m_GroupLayer;
  engine::Ref<engine::Object> m_AdsRect;
  // Its object also carries the AspectRatioFitter that SetAds adjusts.
  engine::Ref<engine::Image> m_AdsImage;
  // Needs a parent object, because SetAds shows and hides that.
  engine::Ref<engine::Label> m_AdsText;
  engine::Ref<engine::SoftMask> m_Mask;
  engine::Ref<engine::Object> m_LoadingAnim;
  // The panel behind IsActiveLoadPanel and SetIsActiveLoadPanel; Init does not touch it.
  engine::Ref<engine::Object> m_BlackPanel;
  engine::Ref<engine::Object> m_Background;
  engine::Ref<engine::Button> m_CloseButton;
};

}  // namespace ui
