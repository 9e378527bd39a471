#pragma once

#include <list>
#include <string>
#include <string_view>
#include <unordered_map>

#include "engine/core/Object.h"

namespace framework {

// Pools the objects of one kind by name. Each copy has the name of its pool. It is either in use,
// or idle: inactive and below the parent. Taking and returning a copy take constant time, and
// allocate nothing while there are idle copies.
class VornObjectPooling {
 public:
  explicit VornObjectPooling(engine::Ref<engine::Object> parent) : m_Parent(parent) {}

  // Creates copies of a template. The name defaults to the template's own. If more copies are
  // needed later, they are made from the first template with that name. Returns the last copy if
  // asked.
  engine::Ref<engine::Object> Add(engine::Ref<engine::Object> original, std::string name,
                                  int pooledAmount, bool isGet);
  bool Contain(const std::string& name) const { return m_Names.contains(name); }
  // Returns the copy that has been idle longest, or a new one. None if there is no template with
  // this name.
  engine::Ref<engine::Object> Get(const std::string& name, engine::Ref<engine::Object> parent,
                                  bool setActive);
  // An object that is not from this pool is destroyed and replaced by a copy.
  void Return(engine::Ref<engine::Object> object, bool worldPositionStays);
  void ReturnAll();
  void Remove(engine::Ref<engine::Object> object);
  void RemoveAllName(const std::string& name);
  void RemoveAll();

 private:
  using Objects = std::list<engine::Ref<engine::Object>>;
  struct Place {
    Objects::iterator Entry;
    bool IsOut = false;
  };
  struct Copies {
    engine::Ref<engine::Object> Template;
    engine::Ref<engine::Object> OwnTemplate;  // Created here when no template was given.
    Objects Idle;                             // the oldest first
    Objects Out;
    std::unordered_map<engine::Ref<engine::Object>, Place> Places;
  };

  void Make(engine::Ref<engine::Object> original, const std::string& name);
  // Returns none if every copy is in use.
  engine::Ref<engine::Object> TakeIdle(const std::string& name);
  // Destroys all copies or, given a name, only those that still have it.
  static void DestroyAll(const Copies& copies, std::string_view name = {});
  static void Move(Copies& copies, Place& place, bool isOut);
  void Rest(engine::Object& copy, bool worldPositionStays);

  engine::Ref<engine::Object> m_Parent;
  std::unordered_map<std::string, Copies> m_Names;
};

}  // namespace framework
