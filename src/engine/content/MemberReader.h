#pragma once

#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <unordered_set>
#include <vector>

#include "engine/content/XmlFile.h"
#include "engine/core/Object.h"
#include "engine/reflect/ValueType.h"

namespace engine {

class Asset;

// Sets the members of components, records and assets from the elements of one file. All objects of
// the file exist before the first member is read, so that a reference may name any of them.
class MemberReader {
 public:
  explicit MemberReader(XmlFile& file) : m_File(file) {}

  // What "#id" means.
  void AddId(pugi::xml_node element, Tracked& target);
  // Makes the records below that have an id, for references to them.
  void MakeRecords(pugi::xml_node element);

  // The members that attributes and child elements name. Paths start from the owner, the component
  // that holds the record; none in a data asset.
  void ReadMembers(const Class& type, void* record, pugi::xml_node element, Component* owner);
  // Binds references that the file has left out to elements below the owner that bear their name.
  void BindByName(Component& owner);
  // Tells the assets that were written within this file that they are complete.
  void Finish();

 private:
  void ReadText(const ValueType& type, void* value, std::string_view text, pugi::xml_node element,
                Component* owner);
  void ReadElement(const ValueType& type, void* value, pugi::xml_node element, Component* owner);
  void ReadList(const ValueType& type, void* value, pugi::xml_node element, Component* owner);
  void ReadMap(const ValueType& type, void* value, pugi::xml_node element, Component* owner);
  void ReadShared(const ValueType& type, void* value, pugi::xml_node element, Component* owner);
  void ReadAsset(const ValueType& type, void* value, std::string_view text, pugi::xml_node element);
  void ReadReference(const ValueType& type, void* value, std::string_view text,
                     pugi::xml_node element, Component* owner);
  void ReadBinding(const ValueType& type, void* value, std::string_view text,
                   pugi::xml_node element, Component* owner);

  std::shared_ptr<Tracked> FindRecord(std::string_view id) const;
  Component* FindCalled(std::string_view place, std::string_view operation, Component& owner) const;
  void BindMembers(const Class& type, void* record, const std::vector<Object*>& below);
  void BindList(const ValueType& type, void* value, Object& holder);

  XmlFile& m_File;
  std::map<std::string, Tracked*, std::less<>> m_Ids;
  std::map<std::string, std::shared_ptr<Tracked>, std::less<>> m_Records;
  std::vector<std::shared_ptr<Asset>> m_Assets;
  std::unordered_set<const void*> m_Given;  // references that the file has set, also to none
};

}  // namespace engine
