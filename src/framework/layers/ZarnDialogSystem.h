#pragma once

#include <deque>
#include <functional>
#include <string>
#include <vector>

#include "engine/reflect/OrderedMap.h"
#include "framework/core/ZarnBaseSystem.h"
#include "framework/layers/DialogStack.h"
#include "framework/layers/ZarnDialogCommand.h"

namespace framework {

class ZarnBaseResourceAccess;

// Creates, orders and deletes the screens. Commands are queued and run one at a time, each taking
// at least a frame. Game code creates screens through ScreenSet or RequestScreen.
class ZarnDialogSystem : public ZarnBaseSystem {
 public:
  using DialogCallback = engine::Callback<engine::Ref<ZarnBaseDialog>>;

  void CommandCreate(std::string type, bool isBundle, bool isShow, DialogCallback callback = {},
                     engine::Callback<std::any> dialogCallback = {}, bool isIdentity = true);
  void CommandDelete(uint64_t id);
  void CommandDeletePriority(ZarnDialogSort priority);
  void CommandDeleteAll();
  // Also brings a screen to the front of the band that it is in.
  void CommandChangeSort(std::string type, ZarnDialogSort sort);
  void Command(ZarnDialogCommand command) { m_CmdQueue.push_back(std::move(command)); }
  bool IsFinishedAllLoading() const { return m_CmdQueue.empty() && !m_CmdProcess; }

  engine::Ref<ZarnBaseDialog> Find(uint64_t guid) const;
  std::vector<engine::Ref<ZarnBaseDialog>> FindType(const std::string& findtype) const;
  engine::Ref<ZarnBaseDialog> FindTypeFirst(const std::string& findtype) const;

  void HideSortLayer(ZarnDialogSort sortLayer);
  // Hides all visible screens behind Font, except those of one type, until they are shown again.
  void DialogHideWithoutInputType(const std::string& type);
  void ShowDialogInVisibleDialogs();
  void RemoveDialogInVisibleDialogs(const std::string& type) { m_VisibleDialogs.Remove(type); }
  // Handles the back key and returns whether it was used. From front to back, it presses a screen's
  // BackKeyButton or closes a screen whose info asks for that. If there is nothing to close, it
  // presses the button that opens the menu. It stops at a screen with a dimmer.
  bool EscapeDialog();

  virtual engine::Routine LoadAsset(bool isBundle, std::string type,
                                    std::function<void(engine::Ref<engine::Object>)> callback);
  void ClearMemory();

  void Init(engine::Shared<ZarnBaseConfig> config) override;
  void Shutdown() override;
  void SysRelease() override;
  void OnLateUpdate() override;

 private:
  using Dialogs = DialogStack::Dialogs;

  // These carry out the command in m_Running and complete it.
  void Run();
  engine::Routine Create();
  engine::Routine Delete();
  engine::Routine DeleteBand();
  void ChangeSort();
  void Complete(engine::Ref<ZarnBaseDialog> dialog);

  engine::Routine DeleteAll();
  engine::Ref<ZarnBaseDialog> Make(engine::Ref<engine::Object> model);
  engine::Routine Restore(engine::Ref<ZarnBaseDialog> dialog);
  engine::Routine DestroyDialog(engine::Ref<ZarnBaseDialog> dialog);
  uint64_t NewId() const;
  // Returns every live screen, the oldest first.
  Dialogs All() const;

  std::deque<ZarnDialogCommand> m_CmdQueue;
  ZarnDialogCommand m_Running;
  engine::RoutineHandle m_Process;
  bool m_CmdProcess = false;
  engine::OrderedMap<uint64_t, engine::Ref<ZarnBaseDialog>> m_InstDialogs;
  DialogStack m_SortDialogs;
  // The screens that DialogHideWithoutInputType has hidden, by type.
  engine::OrderedMap<std::string, engine::Ref<ZarnBaseDialog>> m_VisibleDialogs;
  engine::Ref<ZarnBaseResourceAccess> m_Loader;
};

}  // namespace framework
