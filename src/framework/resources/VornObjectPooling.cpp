/*
 * Hands out and takes back copies of templates, with one pool for each name. Make adds an inactive
 * copy to the Idle list; Get moves one to Out, making it first if none is free, and Return moves
 * it back. Places maps each copy to its list entry and tells which list holds it, so the lists and
 * the map must change together. An object's current name selects the pool, so Return no longer
 * recognises a copy that was renamed while in use.
 */
#include "framework/resources/VornObjectPooling.h"

#include <utility>
#include <vector>

namespace framework {

using engine::Object;
using engine::Ref;

namespace {

bool IsGone(const Ref<Object>& object) {
  return !object || object->IsDestroyed();
}

}  // namespace

// A copy's hooks may use the pool themselves, so no reference into a list is kept while they run.

Ref<Object> VornObjectPooling::Add(Ref<Object> original, std::string name, int pooledAmount,
                                   bool isGet) {
  if (name.empty()) name = original->Name();
  for (int i = 0; i < pooledAmount; ++i) Make(original, name);
  if (!isGet || pooledAmount <= 0) return nullptr;
  Copies& copies = m_Names.at(name);
  const Ref<Object> last = copies.Idle.back();
  Move(copies, copies.Places.at(last), true);
  last->SetActive(true);
  return last;
}

void VornObjectPooling::Make(Ref<Object> original, const std::string& name) {
  const Ref<Object> copy = Object::CopyInactive(original, m_Parent);
  copy->SetName(name);
  copy->SetPlacement({}, original->Rotation());
  // Activating the copy runs its OnCreate hooks now, rather than in the middle of play.
  copy->SetActive(original->IsActive());
  copy->SetActive(false);
  // Looked up only now, as the hooks above may have changed m_Names. A template already set for
  // the name is kept.
  Copies& copies = m_Names[name];
  if (!copies.Template) copies.Template = original;
  copies.Places[copy].Entry = copies.Idle.insert(copies.Idle.end(), copy);
}

Ref<Object> VornObjectPooling::Get(const std::string& name, Ref<Object> parent, bool setActive) {
  Ref<Object> copy = TakeIdle(name);
  if (!copy) {
    const auto copies = m_Names.find(name);
    if (copies == m_Names.end() || IsGone(copies->second.Template)) return nullptr;
    Make(copies->second.Template, name);
    copy = TakeIdle(name);
  }
  if (!copy) return nullptr;
  copy->SetActive(setActive);
  if (parent) copy->SetParent(parent);
  return copy;
}

Ref<Object> VornObjectPooling::TakeIdle(const std::string& name) {
  const auto found = m_Names.find(name);
  if (found == m_Names.end()) return nullptr;
  Copies& copies = found->second;
  // Counting down from the size at the start looks at each copy at most once. A copy that is not
  // free goes to the back of Idle: with A active and B free, B is handed out and A remains.
  for (std::size_t left = copies.Idle.size(); left > 0; --left) {
    const Ref<Object> copy = copies.Idle.front();
    const auto place = copies.Places.find(copy);
    if (IsGone(copy)) {
      copies.Places.erase(place);
      copies.Idle.pop_front();
      continue;
    }
    // A returned copy may have been reactivated or renamed since.
    const bool isFree = !copy->IsActiveInScene() && copy->Name() == name;
    Move(copies, place->second, isFree);
    if (isFree) return copy;
  }
  return nullptr;
}

void VornObjectPooling::Move(Copies& copies, Place& place, bool isOut) {
  Objects& to = isOut ? copies.Out : copies.Idle;
  // Splicing moves the list node itself, so Entry stays valid and nothing is allocated. IsOut
  // still names the source list here and may change only afterwards.
  to.splice(to.end(), place.IsOut ? copies.Out : copies.Idle, place.Entry);
  place.IsOut = isOut;
}

void VornObjectPooling::Rest(Object& copy, bool worldPositionStays) {
  copy.SetParent(m_Parent, worldPositionStays);
  copy.SetActive(false);
}

void VornObjectPooling::Return(Ref<Object> object, bool worldPositionStays) {
  if (IsGone(object)) return;
  const std::string name = object->Name();
  const auto copies = m_Names.find(name);
  if (copies != m_Names.end()) {
    const auto place = copies->second.Places.find(object);
    if (place != copies->second.Places.end() && place->second.IsOut) {
      // The lists are updated before Rest, whose hooks may call the pool again.
      Move(copies->second, place->second, false);
      return Rest(*object, worldPositionStays);
    }
  }
  // Reached by objects from elsewhere, by renamed copies and by copies that are idle already.
  Make(object, name);
  Copies& now = m_Names.at(name);
  // If the name had no pool before, Make has just used this object as the template. It is about to
  // be destroyed, so a copy takes over that role.
  if (now.Template == object) {
    now.OwnTemplate = Object::CopyInactive(object, m_Parent);
    now.Template = now.OwnTemplate;
  }
  object->Destroy();
}

void VornObjectPooling::ReturnAll() {
  std::vector<Ref<Object>> returned;
  for (auto& [name, copies] : m_Names) {
    while (!copies.Out.empty()) {
      const Ref<Object> copy = copies.Out.front();
      const auto place = copies.Places.find(copy);
      if (IsGone(copy)) {
        copies.Places.erase(place);
        copies.Out.pop_front();
      } else {
        Move(copies, place->second, false);
        returned.push_back(copy);
      }
    }
  }
  // Done after the loop, because hooks run by Rest may change m_Names or the lists. They may also
  // have destroyed a later copy.
  for (const Ref<Object>& copy : returned) {
    if (copy) Rest(*copy, true);
  }
}

void VornObjectPooling::Remove(Ref<Object> object) {
  if (!object) return;
  const auto found = m_Names.find(object->Name());
  if (found == m_Names.end()) return;
  Copies& copies = found->second;
  const auto place = copies.Places.find(object);
  if (place == copies.Places.end()) return;
  (place->second.IsOut ? copies.Out : copies.Idle).erase(place->second.Entry);
  copies.Places.erase(place);
  object->Destroy();
}

void VornObjectPooling::RemoveAllName(const std::string& name) {
  const auto found = m_Names.find(name);
  if (found == m_Names.end()) return;
  DestroyAll(found->second, name);
  m_Names.erase(found);
}

void VornObjectPooling::RemoveAll() {
  for (const auto& [name, copies] : m_Names) DestroyAll(copies);
  m_Names.clear();
}

void VornObjectPooling::DestroyAll(const Copies& copies, std::string_view name) {
  for (const Objects* objects : {&copies.Idle, &copies.Out}) {
    for (const Ref<Object>& copy : *objects) {
      if (copy && (name.empty() || copy->Name() == name)) copy->Destroy();
    }
  }
  // A template passed in by a caller is left alone; only the copy made by Return belongs to the
  // pool.
  if (copies.OwnTemplate) copies.OwnTemplate->Destroy();
}

}  // namespace framework
