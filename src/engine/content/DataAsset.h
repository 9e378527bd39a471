#pragma once

#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <typeinfo>

#include "engine/content/Asset.h"

namespace engine {

// Reads a data asset: its root element names the class. What is wrong within the file is logged
// with file and line; a root of another class is none, and the problem says so. The asset is made
// known before its members are read, for files that refer to each other.
std::shared_ptr<Asset> ReadDataAsset(std::string_view file, std::string_view text,
                                     const std::type_info& wanted, std::string& problem,
                                     const std::function<void(std::shared_ptr<Asset>)>& made);

// A copy of its own: records, lists and maps anew, other assets shared.
std::shared_ptr<Asset> CopyAssetOf(Asset& original);
template <class T>
Shared<T> CopyAsset(const Shared<T>& original) {
  return Shared<T>(std::dynamic_pointer_cast<T>(CopyAssetOf(*original)));
}

// Lets go of all that the asset's members hold, so that assets that hold each other can end.
void ReleaseMembers(Asset& asset);

}  // namespace engine
