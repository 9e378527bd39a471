/*
 * Fills the members of records, components and assets from XML. ReadMembers matches attributes and
 * child elements to fields and passes them to ReadText or ReadElement, which choose by kind and
 * come back to ReadMembers for nested records. MakeRecords has to run first, because a text such
 * as "#id" is looked up among the records that it made. m_Given remembers the references and lists
 * that the file sets, so BindByName belongs after the reading and leaves those alone. Finish comes
 * last and calls OnLoaded for the nested assets.
 */
#include "engine/content/MemberReader.h"

#include "engine/content/Assets.h"
#include "engine/content/ValueText.h"
#include "engine/core/Guard.h"
#include "engine/reflect/Binding.h"
#include "engine/reflect/Class.h"
#include "engine/text/Strings.h"

namespace engine {
namespace {

std::string Quote(std::string_view text) {
  return "\"" + std::string(text) + "\"";
}

bool IsNoneText(std::string_view text) {
  // The comparison is exact, so "None" would be taken as a name or path.
  return text.empty() || text == "none";
}

std::string_view WithoutPrefix(std::string_view name) {
  return name.starts_with("m_") ? name.substr(2) : name;
}

const Field* FindMember(const Class& type, std::string_view name) {
  const FieldTable& table = type.Fields();
  // The lookup by the given name goes first, so it wins if two members differ only in the prefix.
  // After that, "Range" in the file finds m_Range, and the other way round.
  if (const Field* found = table.Find(name)) return found;
  for (const Field& field : table.Fields) {
    if (WithoutPrefix(field.Name) == WithoutPrefix(name)) return &field;
  }
  return nullptr;
}

void* StartOf(Tracked& record) {
  // Fields are located from the start of the most derived object, which can differ from the
  // address of its Tracked part.
  return dynamic_cast<void*>(&record);
}

bool SetShared(const ValueType& type, void* value, const std::shared_ptr<Tracked>& record) {
  if (type.Kind == ValueKind::AssetOf) {
    // The cast gives null for a record that is no asset, and SetAsset then decides on the result.
    return type.SetAsset(value, std::dynamic_pointer_cast<Asset>(record));
  }
  // A shared type without SetRecord cannot take a Tracked record, which counts as a failure.
  return type.SetRecord != nullptr && type.SetRecord(value, record);
}

Object* Walk(Object* from, std::string_view path) {
  while (from != nullptr && !path.empty() && path != ".") {
    // Only leading steps upward are handled here, and the rest goes to Find in one piece.
    // "../../Bar" moves to the parent twice, 3 characters each time, and then looks for "Bar". An
    // empty path or "." stays at the start, and a step above the root gives null.
    if (path != ".." && !path.starts_with("../")) return from->Find(path).Get();
    from = from->Parent().Get();
    path.remove_prefix(path == ".." ? 2 : 3);
  }
  return from;
}

// Sets the reference to the object itself or to its first component that fits.
bool Refer(const ValueType& type, void* value, Object& object) {
  if (type.SetReference(value, &object)) return true;
  // The order of the components decides if several of them fit.
  for (Component* component : object.Components()) {
    if (type.SetReference(value, component)) return true;
  }
  return false;
}

Component* FirstOffering(const Object& object, std::string_view operation) {
  for (Component* component : object.Components()) {
    const Class* type = component->GetClass();
    if (type != nullptr && type->FindOperation(operation) != nullptr) return component;
  }
  return nullptr;
}

// All objects below, starting with the nearest.
std::vector<Object*> AllBelow(const Object& object) {
  std::vector<Object*> all = object.Children();
  // Appending while walking gives breadth first order: children, then grandchildren. The loop uses
  // an index because the insertion may move the storage and would invalidate iterators.
  for (std::size_t i = 0; i < all.size(); ++i) {
    const std::vector<Object*>& children = all[i]->Children();
    all.insert(all.end(), children.begin(), children.end());
  }
  return all;
}

// True for a list of references that are still all none.
bool HoldsOnlyNone(const ValueType& list, void* value) {
  if (list.Element().Kind != ValueKind::Reference) return false;
  for (std::size_t i = 0; i < list.Count(value); ++i) {
    if (!list.Element().IsNone(list.At(value, i))) return false;
  }
  // An empty list counts as well, so BindMembers can fill it.
  return true;
}

bool BearsName(const Object& object, const Field& field) {
  // Ignores letter case and the prefix on both sides, so an object "shopButton" belongs to the
  // field m_ShopButton.
  return EqualsIgnoreCase(WithoutPrefix(object.Name()), WithoutPrefix(field.Name));
}

}  // namespace

void MemberReader::AddId(pugi::xml_node element, Tracked& target) {
  const char* id = element.attribute("id").value();
  // An attribute that is missing reads as an empty text, so elements without an id are passed
  // over. The first holder of an id keeps it. The map stores a bare pointer, so the target must
  // stay alive while ids are looked up.
  if (*id != 0 && !m_Ids.emplace(id, &target).second) {
    m_File.Report(element, "the id " + Quote(id) + " is taken");
  }
}

void MemberReader::MakeRecords(pugi::xml_node element) {
  // Stops without a message, because ReadMembers reports the same depth when it gets there.
  if (m_File.IsTooDeep(element)) return;
  for (pugi::xml_node child : element.children()) MakeRecords(child);
  const char* id = element.attribute("id").value();
  if (*id == 0) return;
  const char* named = element.attribute("class").value();
  // Without a class attribute the element's own name must be a class. An element named after a
  // member therefore gets no record here, even if it has an id.
  const Class* type = Class::Find(*named != 0 ? named : element.name());
  if (type == nullptr || type->IsA<Entity>()) return;
  if (std::shared_ptr<Tracked> record = type->CreateShared()) {
    // The record is still blank at this point. ReadShared finds it again by its id and fills it,
    // so references made before and after that share one object.
    AddId(element, *record);
    m_Records.emplace(id, std::move(record));
  }
}

void MemberReader::ReadMembers(const Class& type, void* record, pugi::xml_node element,
                               Component* owner) {
  if (m_File.IsTooDeep(element)) return m_File.Report(element, "is too deep");
  const auto find = [&](std::string_view name) -> const Field* {
    const Field* field = FindMember(type, name);
    if (field == nullptr) {
      m_File.Report(element, std::string(type.ShortName()) + " has no member " + Quote(name));
    }
    return field;
  };
  for (pugi::xml_attribute attribute : element.attributes()) {
    const std::string_view name = attribute.name();
    const bool isReserved = name == "id" || name == "class" || name == "key" || name == "enabled";
    // These names have a meaning for the reader, so they pass without a message, unless the class
    // has a member of that name, which then takes the value.
    if (isReserved && FindMember(type, name) == nullptr) continue;
    if (const Field* field = find(name)) {
      ReadText(*field->Type, field->In(record), attribute.value(), element, owner);
    }
  }
  for (pugi::xml_node child : element.children()) {
    // Comments and loose text between the elements name no member.
    if (child.type() != pugi::node_element) continue;
    if (const Field* field = find(child.name())) {
      ReadElement(*field->Type, field->In(record), child, owner);
    }
  }
}

void MemberReader::ReadText(const ValueType& type, void* value, std::string_view text,
                            pugi::xml_node element, Component* owner) {
  switch (type.Kind) {
    case ValueKind::Reference:
      return ReadReference(type, value, text, element, owner);
    case ValueKind::AssetOf:
    case ValueKind::Shared:
      return ReadAsset(type, value, text, element);
    case ValueKind::Bindings:
      // A text replaces the bindings that the member had, whereas ReadBinding by itself appends.
      type.GetBindings(value)->Bindings.clear();
      return ReadBinding(type, value, text, element, owner);
    case ValueKind::List: {
      // Marks the list as set by the file, even if the text is blank, so that BindMembers does not
      // fill it by name.
      m_Given.insert(value);
      type.Make(value);
      if (Trim(text).empty()) return;
      std::size_t place = 0;
      // Each part is read like a text of its own: "1, 2" gives the entries "1" and "2" after
      // trimming. Next returns null once the list can take no more.
      for (std::string_view part : Split(text, ",")) {
        void* item = type.Next(value, place++);
        if (item == nullptr) return m_File.Report(element, "the list has too many entries");
        ReadText(type.Element(), item, Trim(part), element, owner);
      }
      return;
    }
    case ValueKind::Record:
    case ValueKind::Map:
      return m_File.Report(element,
                           "a record or map needs an element, not the text " + Quote(text));
    default:
      if (ReadValueText(type, value, text)) return;
      m_File.Report(element, Quote(text) + " is not " + std::string(DescribeKind(type)));
  }
}

void MemberReader::ReadElement(const ValueType& type, void* value, pugi::xml_node element,
                               Component* owner) {
  switch (type.Kind) {
    case ValueKind::Record:
      if (const Class* record = type.GetClass()) ReadMembers(*record, value, element, owner);
      return;
    case ValueKind::Shared:
    case ValueKind::AssetOf:
      return ReadShared(type, value, element, owner);
    case ValueKind::List:
      return ReadList(type, value, element, owner);
    case ValueKind::Map:
      return ReadMap(type, value, element, owner);
    case ValueKind::Bindings:
      // With child elements, each child holds one binding. Otherwise the element's own text is the
      // single binding and goes through ReadText below.
      if (element.first_child().type() != pugi::node_element) break;
      type.GetBindings(value)->Bindings.clear();
      for (pugi::xml_node item : element.children()) {
        ReadBinding(type, value, item.text().get(), item, owner);
      }
      return;
    default:
      break;
  }
  ReadText(type, value, element.text().get(), element, owner);
}

void MemberReader::ReadList(const ValueType& type, void* value, pugi::xml_node element,
                            Component* owner) {
  m_Given.insert(value);
  type.Make(value);
  std::size_t place = 0;
  for (pugi::xml_node item : element.children()) {
    // The names of the items do not matter, only their order. Comments must be passed over, or
    // they would take up a place in the list.
    if (item.type() != pugi::node_element) continue;
    void* added = type.Next(value, place++);
    if (added == nullptr) return m_File.Report(item, "the list has too many entries");
    ReadElement(type.Element(), added, item, owner);
  }
}

void MemberReader::ReadMap(const ValueType& type, void* value, pugi::xml_node element,
                           Component* owner) {
  type.Make(value);
  // A single key object is enough, because it is overwritten for each item before the insertion.
  const std::shared_ptr<void> key = type.Key().New();
  for (pugi::xml_node item : element.children()) {
    if (item.type() != pugi::node_element) continue;
    const char* text = item.attribute("key").value();
    // An item with an unreadable key is reported and left out, while the items after it are still
    // read.
    if (!ReadValueText(type.Key(), key.get(), text)) {
      m_File.Report(item,
                    "the key " + Quote(text) + " is not " + std::string(DescribeKind(type.Key())));
    } else {
      ReadElement(type.Element(), type.Insert(value, key.get()), item, owner);
    }
  }
}

void MemberReader::ReadShared(const ValueType& type, void* value, pugi::xml_node element,
                              Component* owner) {
  // Plain text without attributes is a reference, such as a path or "#id", and not a record
  // written in place.
  if (!element.first_attribute() && element.text()) {
    return ReadAsset(type, value, element.text().get(), element);
  }
  const auto named = [&](const char* name) -> const Class* {
    const Class* found = *name != 0 ? Class::Find(name) : nullptr;
    // A class is usable here if it is registered, derives from the declared type and can be
    // created.
    return found != nullptr && found->IsA(*type.Type) && !found->IsAbstract() ? found : nullptr;
  };
  // The class is named by the attribute, by the element itself, or by its only child:
  // <m_Action><Attack Range="3"/></m_Action>. Otherwise it is the declared one.
  const char* wanted = element.attribute("class").value();
  const Class* actual = named(*wanted != 0 ? wanted : element.name());
  const Class* declared = type.GetClass();
  // A class attribute that does not fit is an error. It gets no fallback to the child or to the
  // declared class.
  if (actual == nullptr && *wanted == 0) {
    const pugi::xml_node only = element.first_child();
    // An only child that bears the name of a member of the declared class is that member and not a
    // class. So <m_Action><Range>3</Range></m_Action> sets Range if the declared class has it.
    if (only && !only.next_sibling() && !element.first_attribute() &&
        (declared == nullptr || FindMember(*declared, only.name()) == nullptr)) {
      actual = named(only.name());
      // From here on the child stands for the record, so its id, attributes and children are the
      // ones that get read.
      if (actual != nullptr) element = only;
    }
    if (actual == nullptr && declared != nullptr && !declared->IsAbstract()) actual = declared;
  }
  // A pointer without SetRecord can only hold the declared class itself, so a derived class is
  // refused below.
  const bool isPlain = type.Kind == ValueKind::Shared && type.SetRecord == nullptr;
  if (actual == nullptr || (isPlain && actual != declared)) {
    return m_File.Report(
        element, Quote(*wanted != 0 ? wanted : element.name()) + " names no class that fits here");
  }
  // An object that the constructor has created is only changed.
  if (isPlain) {
    if (type.IsNone(value)) type.Make(value);
    return ReadMembers(*actual, type.At(value, 0), element, owner);
  }
  // Prefers the record that MakeRecords made for this id, so that "#id" elsewhere means the same
  // object.
  std::shared_ptr<Tracked> record = FindRecord(element.attribute("id").value());
  // The present record is reused for a shared record but not for an asset, so an asset that others
  // may use is not changed from here.
  if (!record && type.Kind == ValueKind::Shared) record = type.GetRecord(value);
  const Tracked* known = record.get();
  // The class must match exactly. If a derived or a base class is wanted, a new object takes the
  // place of the old one.
  if (known == nullptr || typeid(*known) != actual->Type()) record = actual->CreateShared();
  // The reference is set before the members are read, so a record that does not fit is turned down
  // without reading it.
  if (!SetShared(type, value, record)) {
    return m_File.Report(element, Quote(element.name()) + " does not fit here");
  }
  ReadMembers(*actual, StartOf(*record), element, owner);
  if (auto asset = std::dynamic_pointer_cast<Asset>(record)) {
    const char* id = element.attribute("id").value();
    asset->SetPath(m_File.Name() + "#" + (*id != 0 ? id : element.name()));
    // Added after its members have been read, so assets nested inside this one stand earlier in
    // the list.
    m_Assets.push_back(asset);
  }
}

std::shared_ptr<Tracked> MemberReader::FindRecord(std::string_view id) const {
  // An empty id finds nothing, because MakeRecords stores no record without an id.
  const auto found = m_Records.find(id);
  return found == m_Records.end() ? nullptr : found->second;
}

void MemberReader::ReadAsset(const ValueType& type, void* value, std::string_view text,
                             pugi::xml_node element) {
  // Comes first, so that the value is none if a record is missing or does not fit.
  type.SetNone(value);
  if (IsNoneText(text)) return;
  if (text.starts_with('#')) {
    // Looks only among the records of this file. They may still be unfilled, which does no harm,
    // as just the reference is stored.
    const std::shared_ptr<Tracked> record = FindRecord(text.substr(1));
    if (!record || !SetShared(type, value, record)) {
      m_File.Report(element, "there is no fitting record " + Quote(text));
    }
    return;
  }
  if (type.Kind != ValueKind::AssetOf) {
    return m_File.Report(element, Quote(text) + " stands where a record is wanted");
  }
  std::string problem;
  // Load gets the wanted type and puts the reason for a failure into `problem`, which is reported
  // here with the position of the element.
  type.SetAsset(value, Assets::Current().Load(text, *type.Type, problem));
  if (!problem.empty()) m_File.Report(element, problem);
}

void MemberReader::ReadReference(const ValueType& type, void* value, std::string_view text,
                                 pugi::xml_node element, Component* owner) {
  // Even "none" counts as given, so a file can keep BindByName from filling a reference.
  m_Given.insert(value);
  type.SetNone(value);
  if (IsNoneText(text)) return;
  Object* object = nullptr;
  if (text.starts_with('#')) {
    const auto found = m_Ids.find(text.substr(1));
    if (found == m_Ids.end()) return m_File.Report(element, "there is no id " + Quote(text));
    // The target itself is tried first. If it does not fit but is an object, Refer below goes on
    // with its components.
    if (type.SetReference(value, found->second)) return;
    object = dynamic_cast<Object*>(found->second);
  } else if (owner != nullptr) {
    // Paths start at the object of the component that is being read. Without an owner, the text
    // can only name a template.
    object = Walk(&owner->GetObject(), text);
  }
  // An object in the tree therefore wins over a template of the same name. Ids and paths that lead
  // upward are never taken for templates.
  if (object == nullptr && !text.starts_with('#') && !text.starts_with("..")) {
    std::string problem;
    object = Assets::Current().LoadTemplate(text, problem).Get();
    if (object == nullptr) {
      return m_File.Report(element, "there is no element or template " + Quote(text));
    }
  }
  if (object == nullptr || !Refer(type, value, *object)) {
    const Class* wanted = type.GetClass();
    m_File.Report(element, Quote(text) + " is not " +
                               std::string(wanted ? wanted->ShortName() : "what is wanted here"));
  }
}

Component* MemberReader::FindCalled(std::string_view place, std::string_view operation,
                                    Component& owner) const {
  if (place.starts_with('#')) {
    const auto found = m_Ids.find(place.substr(1));
    if (found == m_Ids.end()) return nullptr;
    // A component named by its id is returned even if it lacks the operation. ReadBinding looks
    // the operation up again and reports that.
    if (auto* component = dynamic_cast<Component*>(found->second)) return component;
    auto* object = dynamic_cast<Object*>(found->second);
    return object != nullptr ? FirstOffering(*object, operation) : nullptr;
  }
  // Climbs from the owner to the root and tries the place anew from each object, so the nearest
  // one that offers the operation wins. With an empty place, the objects on the way are searched
  // themselves.
  for (Object* object = &owner.GetObject(); object != nullptr; object = object->Parent().Get()) {
    const Object* searched = place.empty() ? object : Walk(object, place);
    Component* found = searched != nullptr ? FirstOffering(*searched, operation) : nullptr;
    if (found != nullptr) return found;
  }
  return nullptr;
}

// The forms are Operation, Operation(argument), #id.Operation and Path/Below.Operation.
void MemberReader::ReadBinding(const ValueType& type, void* value, std::string_view text,
                               pugi::xml_node element, Component* owner) {
  text = Trim(text);
  // Without an owner there is no object from which a target could be searched, so the text is
  // dropped without a message.
  if (IsNoneText(text) || owner == nullptr) return;
  const std::size_t open = text.find('(');
  const std::string_view call = text.substr(0, open);
  // Searches only before the bracket, so the dot of a number does not count. In "#shop.Buy(2.5)"
  // the bracket is at 9 and the dot at 5, which gives the place "#shop" and the name "Buy".
  const std::size_t dot = call.rfind('.');
  const std::string_view place = dot == std::string_view::npos ? "" : call.substr(0, dot);
  const std::string_view name = dot == std::string_view::npos ? call : call.substr(dot + 1);
  if (open != std::string_view::npos && !text.ends_with(')')) {
    return m_File.Report(element, Quote(text) + " lacks its closing bracket");
  }

  Component* target = FindCalled(place, name, *owner);
  const Operation* operation =
      target != nullptr ? target->GetClass()->FindOperation(name) : nullptr;
  if (operation == nullptr) {
    return m_File.Report(element, "nothing offers the operation " + Quote(call));
  }
  Binding binding{target, operation, nullptr};
  const bool isText =
      operation->Argument != nullptr && operation->Argument->Kind == ValueKind::Text;
  // Empty brackets give an argument only if the operation takes a text, which is then empty. For
  // "Buy()", open + 2 is 5 and equals the size, so for other types it means the same as "Buy".
  const bool isGiven = open != std::string_view::npos && (isText || open + 2 < text.size());
  if (isGiven && operation->Argument == nullptr) {
    return m_File.Report(element, Quote(call) + " takes no argument");
  }
  if (isGiven) {
    // Leaves out both brackets: in "#shop.Buy(2.5)" that is 14 - 9 - 2 = 3 characters from place
    // 10, "2.5".
    const std::string_view argument = text.substr(open + 1, text.size() - open - 2);
    binding.Argument = operation->Argument->New();
    ReadText(*operation->Argument, binding.Argument.get(), argument, element, owner);
  } else if (operation->Argument != nullptr &&
             (type.Type == nullptr || *type.Type != *operation->Argument->Own)) {
    // A missing argument is accepted only if the type of the member names exactly the type that
    // the operation takes. The argument of the binding then stays null.
    return m_File.Report(element, Quote(call) + " needs an argument");
  }
  type.GetBindings(value)->Bindings.push_back(std::move(binding));
}

void MemberReader::BindByName(Component& owner) {
  const Class* type = owner.GetClass();
  // Has to run when the objects below exist and the members have been read, since both decide what
  // is bound.
  if (type != nullptr) BindMembers(*type, StartOf(owner), AllBelow(owner.GetObject()));
}

void MemberReader::BindMembers(const Class& type, void* record, const std::vector<Object*>& below) {
  for (const Field& field : type.Fields().Fields) {
    void* value = field.In(record);
    const ValueKind kind = field.Type->Kind;
    // Something already set, for example by a constructor, is not replaced: a reference must be
    // none, and so must all entries of a list.
    const bool isList = kind == ValueKind::List && HoldsOnlyNone(*field.Type, value);
    const bool isReference = kind == ValueKind::Reference && field.Type->IsNone(value);
    if ((!isList && !isReference && kind != ValueKind::Record) || m_Given.contains(value)) continue;
    bool isBound = false;
    for (Object* object : below) {
      // The objects come nearest first, so the first match is the closest one. A reference goes on
      // to the next object of that name if this one does not fit.
      if (isBound || !BearsName(*object, field)) continue;
      if (kind == ValueKind::Record) {
        if (const Class* part = field.Type->GetClass())
          BindMembers(*part, value, AllBelow(*object));
        isBound = true;
      } else if (isList) {
        BindList(*field.Type, value, *object);
        isBound = true;
      } else {
        isBound = Refer(*field.Type, value, *object);
      }
    }
    const Class* part = kind == ValueKind::Record && !isBound ? field.Type->GetClass() : nullptr;
    // No object bears the name of the record, so its members are searched among the same objects
    // as those around it.
    if (part != nullptr) BindMembers(*part, value, below);
  }
}

// Fills a list with the matching children of the element that has its name.
void MemberReader::BindList(const ValueType& type, void* value, Object& holder) {
  type.Make(value);
  const ValueType& element = type.Element();
  std::size_t place = 0;
  for (Object* child : holder.Children()) {
    // The child is tried on a separate reference first, so that one that does not fit leaves no
    // empty entry in the list.
    const std::shared_ptr<void> reference = element.New();
    if (!Refer(element, reference.get(), *child)) continue;
    // Once the list is full, Next gives null and the remaining children are left out.
    if (void* added = type.Next(value, place++)) element.Assign(added, reference.get());
  }
}

void MemberReader::Finish() {
  // Nested assets come before those that hold them, and by now the members of all have been read.
  // ReadDataAsset calls OnLoaded for the root asset after this.
  for (const std::shared_ptr<Asset>& asset : m_Assets) Guard([&] { asset->OnLoaded(); });
}

}  // namespace engine
