#pragma once

#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <typeinfo>

#include "engine/content/Asset.h"

namespace engine {

// Reads a data asset from XML. The name of its root element is the class. Errors inside the file
// are logged with file and line. If the class does not fit `wanted`, the result is none and
// `problem` has the reason. `made` gets the asset before its members are read, so that files can
// refer to each other.
std::shared_ptr<Asset> ReadDataAsset(std::string_view file, std::string_view text,
                                     const std::type_info& wanted, std::string& problem,
                                     const std::function<void(std::shared_ptr<Asset>)>& made);

// Makes a copy of an asset with its own records, lists and dictionaries. Other assets are shared.
std::shared_ptr<Asset> CopyAssetOf(Asset& original);
template <class T>
Shared<T> CopyAsset(const Shared<T>& original) {
  return Shared<T>(std::dynamic_pointer_cast<T>(CopyAssetOf(*original)));
}

// Resets all members of an asset, so that assets which refer to each other can be freed.
void ReleaseMembers(Asset& asset);

}  // namespace engine
