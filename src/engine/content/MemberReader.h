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
// the file are created before the first member is read, so members can refer to any of them.
class MemberReader {
 public:
  explicit MemberReader(XmlFile& file) : m_File(file) {}

  // Sets the target of references of the form "#id".
  void AddId(pugi::xml_node element, Tracked& target);
  // Creates the records below this element that have an id, so that members can refer to them.
  void MakeRecords(pugi::xml_node element);

  // Reads the members from the attributes and child elements. Paths are relative to the owner,
  // which is the component that has the record. In a data asset there is no owner.
  void ReadMembers(const Class& type, void* record, pugi::xml_node element, Component* owner);
  // Sets the references that are missing in the file, if an element below the owner has the name of
  // the member.
  void BindByName(Component& owner);
  // Calls OnLoaded for the assets that are defined inside this file.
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
  std::unordered_set<const void*> m_Given;  // references that were set by the file, even if to none
};

}  // namespace engine
