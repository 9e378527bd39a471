/*
 * Runs a queue of requests that create, reorder and delete screens. The Command methods only
 * append; OnLateUpdate moves the next request into m_Running, sets m_CmdProcess and lets Run start
 * the matching work, and the flag stays set until that work ends. A live screen is recorded twice,
 * by ID in m_InstDialogs and by band in m_SortDialogs, and both must change together. Hiding,
 * showing and the back key bypass the queue and act at once on the screens already there.
 */
#include "framework/layers/ZarnDialogSystem.h"

#include <algorithm>
#include <functional>

#include "engine/content/Assets.h"
#include "engine/core/Guard.h"
#include "engine/core/Object.h"
#include "engine/core/Time.h"
#include "engine/reflect/Describe.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/RectTransform.h"
#include "framework/behaviours/BackKeyButton.h"
#include "framework/core/ZarnFrameConvert.h"
#include "framework/core/ZarnFramework.h"
#include "framework/layers/LoadTemplate.h"
#include "framework/resources/ZarnBaseResourceAccess.h"
#include "framework/resources/ZarnResourceSystem.h"

namespace framework {

using engine::Guard;
using engine::Object;
using engine::Ref;
using engine::Routine;

REGISTER_CLASS(ZarnDialogSystem, "Zarn.Core.Dialog.ZarnDialogSystem");

void ZarnDialogSystem::Init(engine::Shared<ZarnBaseConfig> config) {
  ZarnBaseSystem::Init(config);
  m_SystemName = "DialogSystem";
  m_SortDialogs.Build(GetObject());
  m_Loader = ZarnFramework::GetSystem<ZarnResourceSystem>()->Loader();
}

void ZarnDialogSystem::Shutdown() {
  StartRoutine(DeleteAll());
  ZarnBaseSystem::Shutdown();
}

void ZarnDialogSystem::SysRelease() {
  ZarnBaseSystem::SysRelease();
  m_VisibleDialogs.Clear();
}

void ZarnDialogSystem::CommandCreate(std::string type, bool isBundle, bool isShow,
                                     DialogCallback callback,
                                     engine::Callback<std::any> dialogCallback, bool isIdentity) {
  ZarnDialogCommand command;
  command.m_Cmd = isShow ? DialogCmd::CreateShow : DialogCmd::CreateHide;
  command.m_Type = std::move(type);
  command.m_IsBundle = isBundle;
  command.m_Callback = std::move(callback);
  command.m_DialogCallback = std::move(dialogCallback);
  command.m_IsIdentity = isIdentity;
  Command(std::move(command));
}

void ZarnDialogSystem::CommandDelete(uint64_t id) {
  ZarnDialogCommand command;
  command.m_Cmd = DialogCmd::Delete;
  command.m_ID = id;
  Command(std::move(command));
}

void ZarnDialogSystem::CommandDeletePriority(ZarnDialogSort priority) {
  ZarnDialogCommand command;
  command.m_Cmd = DialogCmd::DeletePriority;
  command.m_Sort = priority;
  Command(std::move(command));
}

void ZarnDialogSystem::CommandDeleteAll() {
  ZarnDialogCommand command;
  command.m_Cmd = DialogCmd::DeleteAll;
  Command(std::move(command));
}

void ZarnDialogSystem::CommandChangeSort(std::string type, ZarnDialogSort sort) {
  ZarnDialogCommand command;
  command.m_Cmd = DialogCmd::ChangeSort;
  command.m_Type = std::move(type);
  command.m_Sort = sort;
  Command(std::move(command));
}

void ZarnDialogSystem::OnLateUpdate() {
  // A command whose routine has failed must not block the queue.
  if (m_CmdProcess && !m_Process.IsRunning()) Complete(nullptr);
  if (m_CmdProcess || m_CmdQueue.empty()) return;
  // Set before Run, because ChangeSort and an unknown command complete inside it and clear the
  // flag; setting it afterwards would leave the queue marked as busy.
  m_CmdProcess = true;
  m_Running = std::move(m_CmdQueue.front());
  m_CmdQueue.pop_front();
  Run();
}

void ZarnDialogSystem::Run() {
  switch (m_Running.m_Cmd) {
    case DialogCmd::CreateShow:
    case DialogCmd::CreateHide:
      m_Process = StartRoutine(Create());
      break;
    case DialogCmd::Delete:
      m_Process = StartRoutine(Delete());
      break;
    case DialogCmd::DeletePriority:
      m_Process = StartRoutine(DeleteBand());
      break;
    case DialogCmd::DeleteAll:
      m_Process = StartRoutine(DeleteAll());
      break;
    case DialogCmd::ChangeSort:
      ChangeSort();
      break;
    default:
      Complete(nullptr);
  }
}

void ZarnDialogSystem::Complete(Ref<ZarnBaseDialog> dialog) {
  const DialogCallback callback = m_Running.m_Callback.Take();
  // An exception from the owner's callback must not skip the next line, or the queue would still
  // count as busy. During the callback IsFinishedAllLoading is still false.
  Guard([&] { callback(dialog); });
  m_CmdProcess = false;
}

Routine ZarnDialogSystem::Create() {
  const bool isShown = m_Running.m_Cmd == DialogCmd::CreateShow;
  Ref<ZarnBaseDialog> dialog;
  // A reused screen skips Make and Restore, so it keeps its ID and the result callback it was
  // first registered with.
  if (m_Running.m_IsIdentity) dialog = m_SortDialogs.Find(m_Running.m_Type);
  if (dialog) {
    m_SortDialogs.Raise(*dialog);
  } else {
    Ref<Object> model;
    co_await LoadAsset(m_Running.m_IsBundle, m_Running.m_Type,
                       [&model](Ref<Object> loaded) { model = loaded; });
    dialog = Make(model);
    if (dialog) co_await Restore(dialog);
  }
  // The owner receives the screen even if the screen's own code throws.
  if (dialog) Guard([&] { isShown ? dialog->DialogShow() : dialog->DialogHide(); });
  Complete(dialog);
}

Routine ZarnDialogSystem::Restore(Ref<ZarnBaseDialog> dialog) {
  // The screen stays invisible until its owner has filled it in.
  const Ref<engine::CanvasGroup> curtain = dialog->GetObject().AddComponent<engine::CanvasGroup>();
  curtain->Alpha = 0;
  curtain->TakesTouches = false;
  co_await dialog->Restore();
  // The screen, and the curtain with it, may have been destroyed during the wait.
  if (!curtain) co_return;
  curtain->SetEnabled(false);
  curtain->Destroy();
}

Ref<ZarnBaseDialog> ZarnDialogSystem::Make(Ref<Object> model) {
  // The band is read from the template, since the copy needs the band's canvas as its parent from
  // the start.
  const Ref<ZarnBaseDialog> original = model ? model->GetComponent<ZarnBaseDialog>() : nullptr;
  if (!original) return nullptr;
  const Ref<Object> object = Object::Copy(model, &m_SortDialogs.CanvasOf(original->DialogSort()));
  object->SetLocalRotation({});
  object->SetLocalScale({1, 1, 1});
  engine::RectOf(*object).Stretch();
  const Ref<ZarnBaseDialog> dialog = object->GetComponent<ZarnBaseDialog>();
  std::string& type = dialog->m_DialogInfo.m_DialogType;
  // FindType compares this text, so a template that omits it takes the path it was requested by.
  if (type.empty()) type = m_Running.m_Type;
  m_Running.m_ID = NewId();
  dialog->Registry(this, m_Running.m_ID, m_Running.m_DialogCallback);
  m_SortDialogs.Add(*dialog);
  m_InstDialogs.Add(m_Running.m_ID, dialog);
  return dialog;
}

// The ID comes from the local time in milliseconds. If the values for 12:00:00.500 and
// 12:00:00.501 are in use, a screen made at .500 gets the one for .502.
uint64_t ZarnDialogSystem::NewId() const {
  auto now = engine::DateTime::FromUnixMilliseconds(engine::Time::UnixMilliseconds()).ToLocal();
  while (m_InstDialogs.Find(ZarnFrameConvert::MSec_DateToInt(now))) now = now.AddMilliseconds(1);
  return ZarnFrameConvert::MSec_DateToInt(now);
}

Routine ZarnDialogSystem::Delete() {
  // Looked up before the entry is removed. An ID that is no longer known gives none, and the
  // command still completes.
  const Ref<ZarnBaseDialog> dialog = Find(m_Running.m_ID);
  m_InstDialogs.Remove(m_Running.m_ID);
  if (dialog) m_SortDialogs.Remove(*dialog);
  // Of several deletions in a row, only the last updates the dimmer and frees memory.
  const bool isLast = m_CmdQueue.empty() || m_CmdQueue.front().m_Cmd != DialogCmd::Delete;
  // The running command has left the queue already, so front is the next one. With just three
  // deletions queued, the first two see a Delete in front and the third finds the queue empty.
  if (isLast) {
    m_SortDialogs.UpdateDimmer();
  } else if (dialog && m_SortDialogs.IsDimmerBelow(*dialog)) {
    // UpdateDimmer waits for the last deletion, so an earlier one calls RestDimmer itself if the
    // dimmer lies below its screen.
    m_SortDialogs.RestDimmer();
  }
  co_await DestroyDialog(dialog);
  if (isLast) ClearMemory();
  Complete(nullptr);
}

Routine ZarnDialogSystem::DeleteBand() {
  const ZarnDialogSort band = m_Running.m_Sort;
  m_SortDialogs.Empty(band);
  m_SortDialogs.UpdateDimmer();
  // A copy, because the loop removes entries and waits between them, when the map may change.
  const auto all = m_InstDialogs;
  for (const auto& [id, dialog] : all) {
    if (!dialog || dialog->DialogSort() != band) continue;
    Guard([&] { dialog->DialogHide(); });
    m_InstDialogs.Remove(id);
    co_await DestroyDialog(dialog);
  }
  ClearMemory();
  Complete(nullptr);
}

Routine ZarnDialogSystem::DeleteAll() {
  m_SortDialogs.RestDimmer();
  // Fixed before the first hide, as handlers and the waits below may change m_InstDialogs.
  const Dialogs all = All();
  for (const Ref<ZarnBaseDialog>& dialog : all) Guard([&] { dialog->DialogHide(); });
  co_await engine::NextFrame();
  for (const Ref<ZarnBaseDialog>& dialog : all) co_await DestroyDialog(dialog);
  for (int band = 0; band < int(ZarnDialogSort::Max); ++band) {
    m_SortDialogs.Empty(ZarnDialogSort(band));
  }
  m_InstDialogs.Clear();
  ClearMemory();
  m_CmdProcess = false;
}

Routine ZarnDialogSystem::DestroyDialog(Ref<ZarnBaseDialog> dialog) {
  if (dialog) co_await dialog->Release();
  // Tested again, because the screen may have gone while Release was awaited.
  if (dialog) dialog->GetObject().Destroy();
}

void ZarnDialogSystem::ChangeSort() {
  const Ref<ZarnBaseDialog> dialog = m_SortDialogs.Find(m_Running.m_Type);
  if (dialog) m_SortDialogs.Move(*dialog, m_Running.m_Sort);
  // No routine is needed here: the command completes in the frame in which it was started, with
  // none if no screen of that type was found.
  Complete(dialog);
}

ZarnDialogSystem::Dialogs ZarnDialogSystem::All() const {
  Dialogs all;
  for (const auto& [id, dialog] : m_InstDialogs) {
    if (dialog) all.push_back(dialog);
  }
  return all;
}

Ref<ZarnBaseDialog> ZarnDialogSystem::Find(uint64_t guid) const {
  const Ref<ZarnBaseDialog>* known = m_InstDialogs.Find(guid);
  return known ? *known : nullptr;
}

ZarnDialogSystem::Dialogs ZarnDialogSystem::FindType(const std::string& findtype) const {
  Dialogs found = All();
  std::erase_if(found, [&](const auto& dialog) { return dialog->DialogType() != findtype; });
  return found;
}

Ref<ZarnBaseDialog> ZarnDialogSystem::FindTypeFirst(const std::string& findtype) const {
  const Dialogs found = FindType(findtype);
  return found.empty() ? nullptr : found.front();
}

void ZarnDialogSystem::HideSortLayer(ZarnDialogSort sortLayer) {
  // The band is copied, because DialogHide raises OnHide, whose handler may change the original.
  for (const Ref<ZarnBaseDialog>& dialog : Dialogs(m_SortDialogs.In(sortLayer))) {
    if (dialog && dialog->IsVisible()) dialog->DialogHide();
  }
}

void ZarnDialogSystem::DialogHideWithoutInputType(const std::string& type) {
  m_VisibleDialogs.Clear();
  for (ZarnDialogSort band : {ZarnDialogSort::Low, ZarnDialogSort::Medium, ZarnDialogSort::High}) {
    for (const Ref<ZarnBaseDialog>& dialog : Dialogs(m_SortDialogs.In(band))) {
      // Screens hidden already are not recorded, so ShowDialogInVisibleDialogs does not bring up
      // one that was hidden before this call.
      if (!dialog || !dialog->IsVisible() || dialog->DialogType() == type) continue;
      m_VisibleDialogs.Set(dialog->DialogType(), dialog);
      dialog->DialogHide();
    }
  }
}

void ZarnDialogSystem::ShowDialogInVisibleDialogs() {
  // The map is emptied first, so a screen that hides others while being shown starts a new record.
  for (const auto& [type, dialog] : std::exchange(m_VisibleDialogs, {})) {
    if (dialog) dialog->DialogShow();
  }
}

bool ZarnDialogSystem::EscapeDialog() {
  Dialogs reachable;  // the foremost first
  for (ZarnDialogSort band :
       {ZarnDialogSort::Font, ZarnDialogSort::High, ZarnDialogSort::Medium, ZarnDialogSort::Low}) {
    Dialogs visible = m_SortDialogs.In(band);
    std::erase_if(visible, [](const auto& dialog) {
      // After DialogDelete a screen has ID 0 but stays in its band until the command runs; it must
      // not take the key again.
      return !dialog || !dialog->IsVisible() || dialog->ID() == 0;
    });
    // The highest sibling index counts as the foremost: indices 2, 5, 3 become 5, 3, 2.
    std::ranges::sort(visible, std::greater(), [](const Ref<ZarnBaseDialog>& dialog) {
      return dialog->GetObject().SiblingIndex();
    });
    reachable.insert(reachable.end(), visible.begin(), visible.end());
  }
  const auto hasDimmer = [](const auto& dialog) { return dialog->DialogInfo().UsingBG; };
  const auto dimmer = std::ranges::find_if(reachable, hasDimmer);
  // The dimmed screen itself stays reachable. With A, B and C from front to back and UsingBG set
  // only on B, the + 1 keeps A and B and drops C.
  if (dimmer != reachable.end()) reachable.erase(dimmer + 1, reachable.end());

  for (const Ref<ZarnBaseDialog>& dialog : reachable) {
    // A screen's own button is tried before isReceiveEscapeKey, so if the button takes the key,
    // DialogDelete is not called here.
    if (BackKeyButton::PressIn(dialog->GetObject(), false)) return true;
    if (!dialog->DialogInfo().isReceiveEscapeKey) continue;
    dialog->DialogDelete();
    return true;
  }
  // A second pass, so that a menu button in front cannot take the key from a closable screen
  // further back.
  return std::ranges::any_of(reachable, [](const Ref<ZarnBaseDialog>& dialog) {
    return BackKeyButton::PressIn(dialog->GetObject(), true);
  });
}

Routine ZarnDialogSystem::LoadAsset(bool isBundle, std::string type,
                                    std::function<void(Ref<Object>)> callback) {
  if (isBundle) {
    co_await LoadTemplate(m_Loader, true, std::move(type), std::move(callback));
  } else if (callback) {
    // The command has waited for its turn already. Another frame for each screen would double the
    // time that a scene takes to load.
    callback(m_Loader->LoadAssetImmediate<Object>(type));
  }
}

void ZarnDialogSystem::ClearMemory() {
  engine::Assets::Current().DropUnused();
}

}  // namespace framework
