/*
 * Empties the registry of tables at shutdown. A release first asks each table to drop its data,
 * since a table that is still held elsewhere outlives its entry here.
 */
#include "data/masterdata/ZarnTableSystem.h"

#include "engine/reflect/Describe.h"

namespace data {

REGISTER_CLASS(ZarnTableSystem, "Zarn.Core.Table.ZarnTableSystem");

void ZarnTableSystem::Init(engine::Shared<framework::ZarnBaseConfig> config) {
  ZarnBaseSystem::Init(config);
  m_SystemName = "TableSystem";
}

void ZarnTableSystem::Shutdown() {
  Tables.Clear();
  ZarnBaseSystem::Shutdown();
}

void ZarnTableSystem::SysRelease() {
  ZarnBaseSystem::SysRelease();
  for (const auto& [name, table] : Tables) table->DataClear();
  Tables.Clear();
}

}  // namespace data
