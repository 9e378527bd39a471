#pragma once

#include <memory>
#include <optional>
#include <vector>

#include "data/tables/ZarnDataModel.h"
#include "engine/reflect/Shared.h"
#include "engine/reflect/ValueType.h"

namespace data {

// The rows of a table in the order of its text. None if the text is not a list.
using RowList = std::optional<std::vector<engine::Shared<ZarnDataModel>>>;

// Describes a record of a registered class for the reader.
template <class T>
const engine::ValueType& RecordType() {
  static const engine::ValueType type{
      .Kind = engine::ValueKind::Record, .Size = sizeof(T), .Own = &typeid(T), .Type = &typeid(T)};
  return type;
}

// Describes a list of rows of one class for the reader.
template <class T>
const engine::ValueType& RowListType() {
  static const engine::ValueType type{
      .Kind = engine::ValueKind::List,
      .Size = sizeof(RowList),
      .Own = &typeid(RowList),
      .Type = &typeid(T),
      .Element = &RecordType<T>,
      .Make = [](void* list) { static_cast<RowList*>(list)->emplace(); },
      .Append = [](void* list) -> void* {
        auto row = std::make_shared<T>();
        static_cast<RowList*>(list)->value().emplace_back(row);
        return row.get();
      }};
  return type;
}

}  // namespace data
