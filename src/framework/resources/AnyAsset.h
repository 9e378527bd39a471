#pragma once

#include <string>
#include <type_traits>
#include <utility>

#include "engine/content/Bundle.h"

namespace framework {

// The result type for loading a T: Ref<Object> for a template, Shared<T> for everything else.
template <class T>
using Loaded = std::conditional_t<std::is_same_v<T, engine::Object>, engine::Ref<engine::Object>,
                                  engine::Shared<T>>;

// A loaded template or asset whose class only the caller knows.
class AnyAsset {
 public:
  AnyAsset() = default;  // none
  AnyAsset(engine::Ref<engine::Object> root) : m_Template(std::move(root)) {}
  AnyAsset(engine::Shared<engine::Asset> data) : m_Data(std::move(data)) {}

  explicit operator bool() const { return m_Template || m_Data; }
  // Returns none if the asset is of another class.
  template <class T>
  Loaded<T> As() const {
    if constexpr (std::is_same_v<T, engine::Object>) {
      return m_Template;
    } else {
      return m_Data.As<T>();
    }
  }

 private:
  engine::Ref<engine::Object> m_Template;
  engine::Shared<engine::Asset> m_Data;
};

// Functions for loading assets of one class, for code that handles all classes in the same way.
struct AssetKind {
  AnyAsset (*LoadFrom)(engine::Bundle& bundle, const std::string& name);
  // Loads from the built-in content.
  AnyAsset (*LoadPacked)(const std::string& path);

  template <class T>
  static const AssetKind& Of();
};

template <class T>
const AssetKind& AssetKind::Of() {
  static const AssetKind kind = [] {
    if constexpr (std::is_same_v<T, engine::Object>) {
      return AssetKind{[](engine::Bundle& bundle, const std::string& name) {
                         return AnyAsset(bundle.LoadTemplate(name));
                       },
                       [](const std::string& path) {
                         return AnyAsset(engine::Assets::Current().LoadTemplate(path));
                       }};
    } else {
      return AssetKind{
          [](engine::Bundle& bundle, const std::string& name) {
            return AnyAsset(engine::Shared<engine::Asset>(bundle.Load<T>(name)));
          },
          [](const std::string& path) {
            return AnyAsset(engine::Shared<engine::Asset>(engine::Assets::Current().Load<T>(path)));
          }};
    }
  }();
  return kind;
}

}  // namespace framework
