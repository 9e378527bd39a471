/*
 * Gives a screen its identity and its visible state. Registry stores the service, the ID and the
 * result callback, and must have run before DialogDelete can do anything, since an ID of 0 makes
 * it return. Deletion is only a queued request to the service, which later waits for Release and
 * destroys the object.
 */
#include "framework/layers/ZarnBaseDialog.h"

#include "engine/core/Object.h"
#include "engine/reflect/Describe.h"
#include "engine/text/Strings.h"
#include "framework/core/ZarnFramework.h"
#include "framework/layers/ZarnDialogSystem.h"
#include "framework/resources/ZarnResourceSystem.h"

namespace framework {

REGISTER_RECORD(ZarnDialogInfo);
REGISTER_CLASS(ZarnBaseDialog, "Zarn.Core.Dialog.ZarnBaseDialog");

void ZarnBaseDialog::OnCreate() {
  m_DialogLayerIndex = GetObject().Layer();
}

void ZarnBaseDialog::Registry(engine::Ref<ZarnDialogSystem> sys, uint64_t guid,
                              engine::Callback<std::any> callback) {
  m_System = sys;
  m_ID = guid;
  m_callBack = std::move(callback);
  m_DialogName = GetObject().Name();
}

engine::Routine ZarnBaseDialog::Restore() {
  co_await engine::NextFrame();
}

engine::Routine ZarnBaseDialog::Release() {
  co_await engine::NextFrame();
}

void ZarnBaseDialog::DialogDelete() {
  if (m_ID == 0) return;
  // Clearing the ID first makes a second call return above, so one screen queues one deletion.
  m_System->CommandDelete(std::exchange(m_ID, 0));
  const engine::Ref<ZarnResourceSystem> resources = ZarnFramework::GetSystem<ZarnResourceSystem>();
  if (resources && resources->IsInit()) {
    resources->UnloadAssetBundle(engine::ToLower(DialogType()));
  }
}

void ZarnBaseDialog::DialogShow() {
  GetObject().SetActive(true);
  m_IsVisible = true;
}

void ZarnBaseDialog::DialogHide() {
  GetObject().SetActive(false);
  m_IsVisible = false;
  // Raised last, so that a handler already finds the screen hidden.
  OnHide();
}

}  // namespace framework
