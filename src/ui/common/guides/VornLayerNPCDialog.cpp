/*
 * Runs the dialog, the tip, the tooltips, the arrows and the frames of the overlay. The methods
 * that open something fill it first and show it last. For tooltips and focus points, an empty id
 * stands for the object in the template, and another id for a copy that is kept in a map until it
 * is closed. The object in the template is closed with false and used again, while a copy leaves
 * the map and is closed with true. Init comes first, because it loads the portraits and stores the
 * default position of the tip.
 */
#include "ui/common/guides/VornLayerNPCDialog.h"

#include "engine/content/Assets.h"
#include "engine/graphics/Texture.h"
#include "engine/reflect/Describe.h"
#include "engine/ui/RectTransform.h"

namespace ui {

using engine::Callback;
using engine::Object;
using engine::RectOf;
using engine::Ref;
using std::string;

REGISTER_RECORD(DataNPCDialog);
REGISTER_CLASS(AssetNPCDialog, "Zarn.Vorn.Layer.AssetNPCDialog");
REGISTER_CLASS(VornLayerNPCDialog, "Zarn.Vorn.Layer.VornLayerNPCDialog");

namespace {

constexpr const char* PATH_ASSET_NPC_DIALOG = "ScriptableObject/NPCDialog/AssetNPCDialog";
constexpr float TIME_PREVIEW_CHARACTER = 0.01f;

// The copy starts inactive, so that it is not seen before the caller has set its contents or its
// target.
template <class Part>
Ref<Part> CopyOf(Part& builtIn, const Ref<Object>& parent) {
  return Object::CopyInactive(&builtIn.GetObject(), parent)->template GetComponent<Part>();
}

}  // namespace

DataNPCDialog AssetNPCDialog::GetDataNPCDialog(NPCName npcName) const {
  // If a speaker has two rows, the first one counts.
  const auto row = std::ranges::find(m_DataNPCDialogs, npcName, &DataNPCDialog::NPCName);
  return row == m_DataNPCDialogs.end() ? DataNPCDialog() : *row;
}

void VornLayerNPCDialog::Init() {
  // Init can run many times, but an asset that was loaded is kept.
  if (!m_AssetNPCDialog) {
    m_AssetNPCDialog = engine::Assets::Current().Load<AssetNPCDialog>(PATH_ASSET_NPC_DIALOG);
  }
  m_NPCTipsDialogBox->Close();
  CloseNPCFullDialog();
  CloseToolTipsDialog("");
  CloseArrowFocus("");
  // CloseNPCTipsDialog, MakeWay and tips without a position of their own all return to this value.
  m_DefaultPositionNPCTips = RectOf(m_NPCTipsDialogBox->GetObject()).AnchoredPosition();
}

DataNPCDialog VornLayerNPCDialog::GetDataNPCDialog(NPCName npcName) const {
  // Without the asset, dialogs still open, but the speaker has no picture.
  return m_AssetNPCDialog ? m_AssetNPCDialog->GetDataNPCDialog(npcName) : DataNPCDialog();
}

void VornLayerNPCDialog::CallNPCFullDialog(const string& header, std::vector<string> dialogs,
                                           NPCName npcName, float timeSkip,
                                           Callback<> callbackFinish,
                                           Callback<int> callbackStartSentences) {
  NPCFullDialogBox& box = *m_NPCFullDialogBox;
  box.Init();
  box.SetHeaderText(header);
  box.Dialogs = std::move(dialogs);
  box.SetAvatar(GetDataNPCDialog(npcName).NPCSprite);
  box.CallbackFinish = std::move(callbackFinish);
  box.CallbackStartSentences = std::move(callbackStartSentences);
  box.TimePreviewCharacter = TIME_PREVIEW_CHARACTER;
  box.TimeSkipAuto = timeSkip;
  // Comes last, so that the box starts with the new texts, callbacks and times.
  box.Show();
}

void VornLayerNPCDialog::CallNPCTipsDialog(const string& header, const string& dialog,
                                           NPCName npcName, float timeClose,
                                           Callback<> callbackFinish, engine::Vector2 localPosition,
                                           Ref<engine::RectTransform> parent) {
  NPCTipsDialogBox& box = *m_NPCTipsDialogBox;
  box.Init();
  box.SetHeaderText(header);
  box.SetDialogText(dialog);
  box.SetIconAvatar(GetDataNPCDialog(npcName).NPCIcon);
  if (parent) box.GetObject().SetParent(&parent->GetObject(), false);
  const bool isAtHome = localPosition == engine::Vector2();
  // The position is relative to the parent, so it is set after the parent has changed.
  RectOf(box.GetObject()).SetAnchoredPosition(isAtHome ? m_DefaultPositionNPCTips : localPosition);
  box.CallbackFinish = std::move(callbackFinish);
  box.TimeDelayClose = timeClose;
  box.Show();
}

void VornLayerNPCDialog::CallToolTipsDialog(const string& header, const string& dialog,
                                            TypeArrowPoint arrowPoint, const FocusTarget& target,
                                            float timeClose, Callback<> callbackFinish,
                                            const string& keyId, bool interactable) {
  // This is a reference to the map entry itself. A new id creates an empty entry, which the next
  // line fills, and a known id gives the box that is already there.
  Ref<ToolTipsDialogBox>& box = keyId.empty() ? m_ToolTipsDialogBox : m_DialogToolTipsDict[keyId];
  if (!box) box = CopyOf(*m_ToolTipsDialogBox, m_FocusPointParent);
  box->Init();
  box->Interactable = interactable;
  box->SetHeaderText(header);
  box->SetDialogText(dialog);
  box->PointAt(arrowPoint, target);
  box->CallbackFinish = std::move(callbackFinish);
  box->TimeDelayClose = timeClose;
  // The box closes through the layer, so that a copy also loses its map entry. The id is captured
  // by value, because the parameter does not live as long as the callback.
  box->CallbackCloseAuto = [self = Ref(this), keyId] { self->CloseToolTipsDialog(keyId); };
  box->Show();
}

// If the id belongs to a focus point of another kind, the new one replaces it.
template <class Point>
Point& VornLayerNPCDialog::SetFocusPoint(Point& builtIn, const FocusTarget& target,
                                         const string& keyId) {
  Point* point = &builtIn;
  if (!keyId.empty()) {
    Ref<BaseFocusPoint>& known = m_FocusPointDict[keyId];
    // Arrows and frames share one map, so an entry with this id may be of the other class.
    if (!known || known->GetClass() != builtIn.GetClass()) {
      if (known) known->Close(true);
      known = CopyOf(builtIn, m_FocusPointParent);
    }
    // The cast is valid, because the entry either passed the class test or is a new copy of the
    // built-in point.
    point = static_cast<Point*>(&*known);
  }
  // An arrow that is used again may still be rotated by an earlier call with an angle.
  point->GetObject().SetLocalEulerAngles({});
  point->PointAt(target);
  point->Show();
  return *point;
}

void VornLayerNPCDialog::CallArrowFocus(TypeArrowPoint arrowPoint, const FocusTarget& target,
                                        const string& keyId) {
  SetFocusPoint(*m_ArrowFocus, target, keyId).SetArrow(arrowPoint);
}

void VornLayerNPCDialog::CallArrowFocus(float angle, const FocusTarget& target,
                                        const string& keyId) {
  ArrowFocus& arrow = SetFocusPoint(*m_ArrowFocus, target, keyId);
  arrow.SetArrow(TypeArrowPoint::Left);
  // Must follow SetFocusPoint, which resets the rotation. The angle is added to an arrow that
  // points to the left, so 0 leaves it that way.
  arrow.GetObject().SetLocalEulerAngles({0, 0, angle});
}

void VornLayerNPCDialog::CallHighlightFocus(const FocusTarget& target, const string& keyId) {
  SetFocusPoint(*m_HighlightFocus, target, keyId);
}

void VornLayerNPCDialog::MakeWay(bool isWindowOpen) {
  m_FocusPointParent->SetActive(!isWindowOpen);
  // Moves the tip to the other edge of the screen, at the same distance.
  engine::RectTransform& tip = RectOf(m_NPCTipsDialogBox->GetObject());
  // A height of 0 is the lower edge, and 1 is the upper edge.
  const engine::Vector2 edge(0.5f, isWindowOpen ? 0.0f : 1.0f);
  // The pivot tells at which edge the tip is. Without this test, a second call with the same value
  // would change the sign of the position again and move the tip past the edge.
  if (tip.Pivot() == edge) return;
  tip.SetAnchors(edge, edge);
  tip.SetPivot(edge);
  // The position is measured from the edge, so the same distance has the opposite sign on the
  // other side: -80 at the upper edge becomes 80 at the lower one.
  m_DefaultPositionNPCTips.y = -m_DefaultPositionNPCTips.y;
  tip.SetAnchoredPosition(m_DefaultPositionNPCTips);
}

void VornLayerNPCDialog::CloseNPCFullDialog() {
  m_NPCFullDialogBox->Close();
}

void VornLayerNPCDialog::CloseNPCTipsDialog() {
  // It was destroyed together with the screen that it was attached to.
  if (!m_NPCTipsDialogBox) return;
  Object& box = m_NPCTipsDialogBox->GetObject();
  // A tip that was attached to another parent comes back, so that it is not lost when that parent
  // is destroyed later.
  if (box.Parent() != m_DialogParent) box.SetParent(m_DialogParent, false);
  RectOf(box).SetAnchoredPosition(m_DefaultPositionNPCTips);
  m_NPCTipsDialogBox->Close();
}

// The entry is removed first, because the box's callback may use the id again.
void VornLayerNPCDialog::CloseToolTipsDialog(const string& keyId) {
  if (keyId.empty()) return m_ToolTipsDialogBox->Close(false);
  // For an unknown id the extracted entry is empty, so closing the same id twice does nothing.
  if (const auto entry = m_DialogToolTipsDict.extract(keyId)) entry.mapped()->Close(true);
}

void VornLayerNPCDialog::CloseToolTipsDialog() {
  CloseToolTipsDialog("");
  // The loop runs over the old map, while callbacks already see an empty one. They can open or
  // close tooltips without disturbing the loop.
  for (const auto& [keyId, box] : std::exchange(m_DialogToolTipsDict, {})) box->Close(true);
}

// With an id, the built-in point plays no part. CloseArrowFocus therefore also closes a frame that
// has this id, and CloseHighlightFocus an arrow.
void VornLayerNPCDialog::CloseFocusPoint(BaseFocusPoint& builtIn, const string& keyId) {
  if (keyId.empty()) return builtIn.Close(false);
  if (const auto entry = m_FocusPointDict.extract(keyId)) entry.mapped()->Close(true);
}

void VornLayerNPCDialog::CloseArrowFocus(const string& keyId) {
  CloseFocusPoint(*m_ArrowFocus, keyId);
}

void VornLayerNPCDialog::CloseHighlightFocus(const string& keyId) {
  CloseFocusPoint(*m_HighlightFocus, keyId);
}

void VornLayerNPCDialog::CloseFocusPoint() {
  CloseArrowFocus("");
  for (const auto& [keyId, point] : std::exchange(m_FocusPointDict, {})) point->Close(true);
}

void VornLayerNPCDialog::CloseAllDialog() {
  CloseNPCTipsDialog();
  CloseNPCFullDialog();
  CloseToolTipsDialog();
  CloseFocusPoint();
}

void VornLayerNPCDialog::DialogHide() {
  CloseAllDialog();
  ZarnBaseDialog::DialogHide();
}

void VornLayerNPCDialog::DialogDelete() {
  CloseAllDialog();
  ZarnBaseDialog::DialogDelete();
}

}  // namespace ui
