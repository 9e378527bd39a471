#pragma once

#include <array>
#include <vector>

#include "framework/layers/ZarnBaseDialog.h"

namespace framework {

// How screens lie over each other: in bands, the last raised in front, with one shared dimmer below
// the foremost of them if that one wants it.
class DialogStack {
 public:
  using Dialogs = std::vector<engine::Ref<ZarnBaseDialog>>;

  // Makes the two canvases below the owner.
  void Build(engine::Object& owner);

  // The canvas that a band lies on.
  engine::Object& CanvasOf(ZarnDialogSort band) const;
  // In the order in which they have joined the band.
  const Dialogs& In(ZarnDialogSort band) const { return m_Dialogs.at(std::size_t(band)); }
  // The first one of that type that is not about to be deleted, the hindmost band first.
  engine::Ref<ZarnBaseDialog> Find(const std::string& type) const;

  // Joins the band that its info names, in front of all others there.
  void Add(ZarnBaseDialog& dialog);
  void Raise(ZarnBaseDialog& dialog);
  // In front of the new band.
  void Move(ZarnBaseDialog& dialog, ZarnDialogSort band);
  // Only from the list: its object stays where it is.
  void Remove(const ZarnBaseDialog& dialog);
  void Empty(ZarnDialogSort band) { m_Dialogs.at(std::size_t(band)).clear(); }

  void UpdateDimmer();
  void RestDimmer();
  bool IsDimmerBelow(const ZarnBaseDialog& dialog) const;

 private:
  void PutInFront(ZarnBaseDialog& dialog, ZarnDialogSort band);
  // The foremost of the foremost band behind Font.
  ZarnBaseDialog* Foremost() const;

  engine::Ref<engine::Object> m_CanvasBack;
  engine::Ref<engine::Object> m_CanvasFront;
  engine::Ref<engine::Object> m_BG;
  // The dialogs of a band lie behind its marker.
  std::array<engine::Ref<engine::Object>, 3> m_Markers;
  std::array<Dialogs, std::size_t(ZarnDialogSort::Max)> m_Dialogs;
};

}  // namespace framework
