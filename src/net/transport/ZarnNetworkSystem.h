/*
 * Keeps the network modules and lets callers reach them by class. The templates look up the module
 * with GetModule and pass the call on to it, so a caller needs no check of its own for a class
 * that is not configured. The list is filled by Init and emptied by Shutdown, so lookups find
 * nothing before or after.
 */
#pragma once

#include <string>
#include <vector>

#include "engine/core/Callback.h"
#include "framework/core/ZarnBaseSystem.h"
#include "net/transport/ZarnBaseNetModule.h"

namespace net {

// The service that creates the network modules in the configuration, and updates them once a frame.
class ZarnNetworkSystem : public framework::ZarnBaseSystem {
 public:
  ZarnNetworkSystem() { m_SystemName = "NetworkSystem"; }

  // None if the configuration has no such module.
  template <class T>
  engine::Ref<T> GetModule() const {
    // The first match counts, in the order in which Init added the modules.
    for (const engine::Ref<ZarnBaseNetModule>& module : m_Modules) {
      if (engine::Ref<T> found = module.As<T>()) return found;
    }
    return nullptr;
  }
  // Also false if there is no such module.
  template <class T>
  bool IsConnected(int channel) const {
    const engine::Ref<T> module = GetModule<T>();
    return module && module->IsConnected(channel);
  }
  template <class T>
  void Disconnect(int channel) const {
    if (const engine::Ref<T> module = GetModule<T>()) module->Disconnect(channel);
  }
  template <class T>
  void Redirect(int channel, const std::string& ip, uint16_t port, int attempts,
                int millisecondsBetween, engine::Callback<> success,
                engine::Callback<> failure) const {
    const engine::Ref<T> module = GetModule<T>();
    // Neither callback is called in this case, so do not rely on one of them arriving.
    if (!module) return;
    module->Redirect(channel, ip, port, attempts, millisecondsBetween, success, failure);
  }

  // Stores the last error that was shown to the player.
  void NetworkErrorMessage(std::string title, std::string contents, engine::Callback<> callback) {
    MessageErrorTitle = std::move(title);
    MessageErrorContent = std::move(contents);
    // Only stored here, not called. The next error replaces all three values.
    MessageErrorAction = std::move(callback);
  }
  std::string MessageErrorTitle;
  std::string MessageErrorContent;
  engine::Callback<> MessageErrorAction;

  void Init(engine::Shared<framework::ZarnBaseConfig> config) override;
  void Shutdown() override;
  void OnUpdate() override;
  void OnFocus(bool hasFocus) override;

 private:
  // Defined in the source file, so it can be used only there.
  template <class Step>
  void ForEachModule(Step step);

  std::vector<engine::Ref<ZarnBaseNetModule>> m_Modules;
};

}  // namespace net
