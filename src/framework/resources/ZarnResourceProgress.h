#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/reflect/Enum.h"

namespace framework {

class ZarnAssetBundleLoadOperation;

ENUM(ZarnWatch, int32_t, On, Wait, Off);

// Adds up the load operations that finish while it is watching, for a loading bar.
class ZarnResourceProgress {
 public:
  ZarnWatch Watch() const { return m_Watch; }
  void WatchOn() { Restart(ZarnWatch::On); }
  // Pauses the counting and keeps the totals.
  void WatchWait() { m_Watch = ZarnWatch::Wait; }
  void WatchOff() { Restart(ZarnWatch::Off); }

  float Percent() const { return m_Percent; }             // from 0 to 1
  const std::string& Notice() const { return m_Notice; }  // Names the latest load.
  void Add(std::shared_ptr<ZarnAssetBundleLoadOperation> ended);
  void Update();

 private:
  void Restart(ZarnWatch watch);

  ZarnWatch m_Watch = ZarnWatch::Off;
  std::string m_Notice;
  float m_Percent = 0;
  std::vector<std::shared_ptr<ZarnAssetBundleLoadOperation>> m_Task;
};

}  // namespace framework
