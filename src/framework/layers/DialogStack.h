#pragma once

#include <array>
#include <vector>

#include "framework/layers/ZarnBaseDialog.h"

namespace framework {

// Keeps the drawing order of the screens. They are grouped in bands, and the one raised last is in
// front of its band. One shared dimmer lies behind the foremost screen if that asks for it.
class DialogStack {
 public:
  using Dialogs = std::vector<engine::Ref<ZarnBaseDialog>>;

  // Makes the two canvases below the owner.
  void Build(engine::Object& owner);

  // Returns the canvas that holds a band.
  engine::Object& CanvasOf(ZarnDialogSort band) const;
  // Returns the screens of a band in the order in which they joined it.
  const Dialogs& In(ZarnDialogSort band) const { return m_Dialogs.at(std::size_t(band)); }
  // Returns the first screen of that type that is not being deleted, searching from the back band.
  engine::Ref<ZarnBaseDialog> Find(const std::string& type) const;

  // Puts the screen in front of the band that its info names.
  void Add(ZarnBaseDialog& dialog);
  void Raise(ZarnBaseDialog& dialog);
  // Moves the screen to the front of another band.
  void Move(ZarnBaseDialog& dialog, ZarnDialogSort band);
  // Removes the screen from its band's list without moving its object.
  void Remove(const ZarnBaseDialog& dialog);
  void Empty(ZarnDialogSort band) { m_Dialogs.at(std::size_t(band)).clear(); }

  void UpdateDimmer();
  void RestDimmer();
  bool IsDimmerBelow(const ZarnBaseDialog& dialog) const;

 private:
  void PutInFront(ZarnBaseDialog& dialog, ZarnDialogSort band);
  // Returns the foremost screen of the bands behind Font.
  ZarnBaseDialog* Foremost() const;

  engine::Ref<engine::Object> m_CanvasBack;
  engine::Ref<engine::Object> m_CanvasFront;
  engine::Ref<engine::Object> m_BG;
  // The dialogs of a band lie behind its marker.
  std::array<engine::Ref<engine::Object>, 3> m_Markers;
  std::array<Dialogs, std::size_t(ZarnDialogSort::Max)> m_Dialogs;
};

}  // namespace framework
