#pragma once

#include "data/masterdata/ZarnBaseTable.h"
#include "framework/core/ZarnBaseSystem.h"
#include "framework/core/ZarnSingleton.h"

namespace data {

// Finds tables by their class.
class ZarnTableSystem : public framework::ZarnBaseSystem {
 public:
  // The key is the full name of the table's class.
  engine::Dict<std::string, engine::Shared<ZarnBaseTable>> Tables =
      engine::Dict<std::string, engine::Shared<ZarnBaseTable>>::New();

  // None if no such table is registered.
  template <class T>
  engine::Shared<T> GetTable() const {
    const engine::Shared<ZarnBaseTable>* table = Tables.Find(framework::FullNameOf(typeid(T)));
    return table ? table->As<T>() : nullptr;
  }

  void Init(engine::Shared<framework::ZarnBaseConfig> config = nullptr) override;
  void Shutdown() override;
  void SysRelease() override;
};

}  // namespace data
