/*
 * Reads, copies and empties assets by walking the field tables of their classes. Reading creates
 * the object named by the root element, hands it to `made`, fills it through a MemberReader and
 * calls OnLoaded last. Copying also fills the new object before OnLoaded. Releasing goes on into
 * the records and assets that it reaches, so assets shared with others are emptied too.
 */
#include "engine/content/DataAsset.h"

#include "engine/content/MemberReader.h"
#include "engine/core/Guard.h"
#include "engine/core/Log.h"
#include "engine/reflect/Class.h"
#include "engine/reflect/ValueCopier.h"

namespace engine {
namespace {

void Release(const ValueType& type, void* value);

void ReleaseRecord(const Class* type, void* record) {
  if (type == nullptr) return;
  for (const Field& field : type->Fields().Fields) Release(*field.Type, field.In(record));
}

void Release(const ValueType& type, void* value) {
  // Keeps the object alive after its reference is reset, until its own members have been released.
  std::shared_ptr<Tracked> held;
  switch (type.Kind) {
    case ValueKind::Record:
      return ReleaseRecord(type.GetClass(), value);
    case ValueKind::AssetOf:
      held = type.GetAsset(value);
      break;
    case ValueKind::Shared:
      // Without GetRecord there is nothing to hold, so the members are released through the
      // declared class while the pointer still stands.
      if (type.GetRecord != nullptr) held = type.GetRecord(value);
      if (type.GetRecord != nullptr || type.IsNone(value)) break;
      ReleaseRecord(type.GetClass(), type.At(value, 0));
      break;
    case ValueKind::List:
    case ValueKind::Map:
      for (std::size_t i = 0; i < type.Count(value); ++i)
        Release(type.Element(), type.At(value, i));
      break;
    default:
      return;
  }
  // Resets the reference before the object behind it, so that circles end.
  type.SetNone(value);
  // If A and B refer to each other, A's reference is already none when B leads back to A, so the
  // second visit finds nothing to follow.
  if (const Tracked* record = held.get()) {
    ReleaseRecord(Class::Of(typeid(*record)), dynamic_cast<void*>(held.get()));
  }
}

}  // namespace

std::shared_ptr<Asset> ReadDataAsset(std::string_view fileName, std::string_view text,
                                     const std::type_info& wanted, std::string& problem,
                                     const std::function<void(std::shared_ptr<Asset>)>& made) {
  XmlFile file(fileName, text);
  const pugi::xml_node root = file.Root();
  if (!root) return nullptr;
  const Class* type = Class::Find(root.name());
  if (type == nullptr || !type->IsA(wanted)) {
    problem = file.Name() + " holds a " + root.name();
    return nullptr;
  }
  const auto asset = std::dynamic_pointer_cast<Asset>(type->CreateShared());
  if (!asset) {
    file.Report(root, std::string(root.name()) + " is no class of assets");
    return nullptr;
  }
  made(asset);
  MemberReader members(file);
  // Records with an id must exist before the first member is read, so that "#id" may point forward
  // in the file.
  for (pugi::xml_node child : root.children()) members.MakeRecords(child);
  // The cast to void* gives the start of the most derived object, from which the fields are
  // located. There is no owner, because a data asset belongs to no component.
  members.ReadMembers(*type, dynamic_cast<void*>(asset.get()), root, nullptr);
  members.Finish();
  Guard([&] { asset->OnLoaded(); });
  return asset;
}

std::shared_ptr<Asset> CopyAssetOf(Asset& original) {
  // typeid sees the class of the object itself, so the copy also has the members of a derived
  // class.
  const Class* type = Class::Of(typeid(original));
  auto copy = type ? std::dynamic_pointer_cast<Asset>(type->CreateShared()) : nullptr;
  if (!copy) {
    LogError(original.Path() + " is of a class that is not registered and cannot be copied");
    return nullptr;
  }
  copy->SetPath(original.Path());
  ValueCopier().CopyMembers(*type, dynamic_cast<void*>(copy.get()), dynamic_cast<void*>(&original));
  Guard([&] { copy->OnLoaded(); });
  return copy;
}

void ReleaseMembers(Asset& asset) {
  ReleaseRecord(Class::Of(typeid(asset)), dynamic_cast<void*>(&asset));
}

}  // namespace engine
