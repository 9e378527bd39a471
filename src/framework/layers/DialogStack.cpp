/*
 * Orders dialogs by their position among the children of two canvases. Build has to run before a
 * dialog is added, because placing one needs the canvases and the marker that closes each band's
 * run of siblings. The lists in m_Dialogs only record who belongs to a band, while PutInFront sets
 * the sibling indices and Foremost compares them. A dialog that uses the dimmer then has it moved
 * to whichever dialog is foremost.
 */
#include "framework/layers/DialogStack.h"

#include <algorithm>

#include "engine/core/Layers.h"
#include "engine/core/Object.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/CanvasScaler.h"
#include "engine/ui/Image.h"
#include "engine/ui/RectTransform.h"
#include "framework/core/ZarnFrameWorkStatic.h"

namespace framework {

using engine::Object;
using engine::Ref;

namespace {

Ref<Object> MakeCanvas(Ref<Object> parent, std::string name, int sortingOrder) {
  const Ref<Object> object = Object::Create(std::move(name), parent);
  object->AddComponent<engine::Canvas>()->SortingOrder = sortingOrder;
  const ZarnFrameWorkStatic& state = ZarnFrameWorkStatic::Current();
  object->AddComponent<engine::CanvasScaler>()->ReferenceResolution = {float(state.ScreenWidth),
                                                                       float(state.ScreenHeight)};
  return object;
}

}  // namespace

void DialogStack::Build(Object& owner) {
  const Ref<Object> root = Object::Create("LayerRoot", &owner);
  m_CanvasBack = MakeCanvas(root, "CanvasBack", 0);
  m_CanvasFront = MakeCanvas(root, "CanvasFront", 1);
  const auto cover = [&](std::string name) {
    const Ref<Object> object = Object::Create(std::move(name), m_CanvasBack);
    engine::RectOf(*object).Stretch();
    return object;
  };
  m_BG = cover("BG");
  // Later siblings lie in front, so the markers must be created from the back band to the front
  // one. The values of these bands also index m_Markers, which has three places.
  for (ZarnDialogSort band : {ZarnDialogSort::Low, ZarnDialogSort::Medium, ZarnDialogSort::High}) {
    m_Markers[std::size_t(band)] = cover(engine::EnumText(band));
  }
  m_BG->AddComponent<engine::Image>()->Color = {0, 0, 0, 0.6f};
  m_BG->SetActive(false);
  root->SetLayer(engine::LayerIndex("UI"), true);
}

Object& DialogStack::CanvasOf(ZarnDialogSort band) const {
  return band == ZarnDialogSort::Font ? *m_CanvasFront : *m_CanvasBack;
}

Ref<ZarnBaseDialog> DialogStack::Find(const std::string& type) const {
  for (const Dialogs& band : m_Dialogs) {
    for (const Ref<ZarnBaseDialog>& dialog : band) {
      if (dialog && dialog->DialogType() == type && dialog->ID() != 0) return dialog;
    }
  }
  return nullptr;
}

void DialogStack::Add(ZarnBaseDialog& dialog) {
  const ZarnDialogSort band = dialog.DialogSort();
  m_Dialogs.at(std::size_t(band)).push_back(&dialog);
  PutInFront(dialog, band);
  if (band != ZarnDialogSort::Font && dialog.DialogInfo().UsingBG) UpdateDimmer();
}

void DialogStack::Raise(ZarnBaseDialog& dialog) {
  const ZarnDialogSort band = dialog.DialogSort();
  // A dialog that is alone in its band has nobody to overtake, and Font dialogs keep their order.
  if (band == ZarnDialogSort::Font || In(band).size() < 2) return;
  PutInFront(dialog, band);
  if (dialog.DialogInfo().UsingBG) UpdateDimmer();
}

void DialogStack::Move(ZarnBaseDialog& dialog, ZarnDialogSort band) {
  PutInFront(dialog, band);
  // At this point the screen is still listed in its old band.
  if (band != ZarnDialogSort::Font && dialog.DialogInfo().UsingBG) UpdateDimmer();
  // Remove finds the list through the dialog's current band, so it must run before the band
  // changes. Otherwise the old list would keep the dialog.
  Remove(dialog);
  dialog.m_DialogInfo.m_DialogSort = band;
  m_Dialogs.at(std::size_t(band)).push_back(&dialog);
}

void DialogStack::Remove(const ZarnBaseDialog& dialog) {
  Dialogs& band = m_Dialogs.at(std::size_t(dialog.DialogSort()));
  std::erase_if(band, [&](const Ref<ZarnBaseDialog>& other) { return other == &dialog; });
}

void DialogStack::PutInFront(ZarnBaseDialog& dialog, ZarnDialogSort band) {
  Object& object = dialog.GetObject();
  Object& canvas = CanvasOf(band);
  if (object.Parent() != &canvas) object.SetParent(&canvas, false);
  if (band == ZarnDialogSort::Font) {
    object.SetAsLastSibling();
    return;
  }
  // The index is read only now, because reparenting can shift the siblings. Taking out a dialog
  // that lies before the marker moves the marker down by one: with A at 1, B at 2 and the marker
  // at 3, raising A sets 2 and gives B, A, marker. A dialog at 5 takes 3 instead and pushes the
  // marker to 4.
  const int marker = m_Markers.at(std::size_t(band))->SiblingIndex();
  object.SetSiblingIndex(object.SiblingIndex() < marker ? marker - 1 : marker);
}

ZarnBaseDialog* DialogStack::Foremost() const {
  for (ZarnDialogSort band : {ZarnDialogSort::High, ZarnDialogSort::Medium, ZarnDialogSort::Low}) {
    ZarnBaseDialog* foremost = nullptr;
    for (const Ref<ZarnBaseDialog>& dialog : In(band)) {
      if (!dialog) continue;
      // The list keeps the order of joining, which Raise does not change, so only the sibling
      // index tells which dialog is in front.
      const bool isInFront = foremost == nullptr || dialog->GetObject().SiblingIndex() >
                                                        foremost->GetObject().SiblingIndex();
      if (isInFront) foremost = dialog.Get();
    }
    if (foremost != nullptr) return foremost;
  }
  return nullptr;
}

void DialogStack::UpdateDimmer() {
  ZarnBaseDialog* foremost = Foremost();
  if (foremost == nullptr || !foremost->DialogInfo().UsingBG) {
    RestDimmer();
  } else if (m_BG) {
    m_BG->SetParent(&foremost->GetObject(), false);
    // As the dialog's first child, the dimmer lies behind its content but in front of the dialogs
    // further back.
    m_BG->SetAsFirstSibling();
    m_BG->SetActive(true);
  }
}

void DialogStack::RestDimmer() {
  if (!m_BG) return;
  // Back on the canvas, the dimmer no longer hangs below a dialog that may be deleted.
  m_BG->SetParent(m_CanvasBack, false);
  m_BG->SetAsFirstSibling();
  m_BG->SetActive(false);
}

bool DialogStack::IsDimmerBelow(const ZarnBaseDialog& dialog) const {
  return m_BG && m_BG->Parent() == &dialog.GetObject();
}

}  // namespace framework
