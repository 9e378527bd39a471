/*
 * Builds the object tree of a scene or template from XML in two passes. The first walks the
 * elements from the roots down, makes or reuses an object for each, applies its attributes at once
 * and queues its components. The second fills the members of the queued components, binds
 * references the file left out and finishes inner assets. Objects copied through a "from"
 * attribute, and their components, wait in one set until an element claims them, so nested
 * elements change the copy instead of adding to it. A bad element or attribute is reported and
 * reading goes on.
 */
#include "engine/content/TemplateReader.h"

#include <algorithm>
#include <unordered_set>

#include "engine/content/Assets.h"
#include "engine/content/MemberReader.h"
#include "engine/content/ValueText.h"
#include "engine/core/Layers.h"
#include "engine/core/TreeCopier.h"
#include "engine/reflect/Class.h"
#include "engine/reflect/Describe.h"
#include "engine/ui/RectText.h"

namespace engine {
namespace {

// A limit, because templates that contain each other could grow without end.
constexpr std::size_t MaxObjects = 100000;

// Creates all objects with their components first, and then reads the members.
class TemplateReader {
 public:
  TemplateReader(std::string_view file, std::string_view text) : m_File(file, text) {}

  std::vector<Ref<Object>> Read(const std::function<void(Ref<Object>)>& madeRoot) {
    // Keeping the address is enough, because the function is called only while Read runs.
    m_MadeRoot = &madeRoot;
    const pugi::xml_node root = m_File.Root();
    const std::string_view kind = root.name();
    if (kind == "scene") {
      for (pugi::xml_node child : root.children()) ReadRoot(child);
    } else if (kind == "object") {
      ReadRoot(root);
    } else if (root) {
      m_File.Report(root, "this is neither an object nor a scene");
    }
    m_Members.MakeRecords(root);
    for (const Part& part : m_Parts) {
      const Class& type = *part.Target->GetClass();
      // The cast to void* gives the start of the most derived object, which can differ from the
      // Component pointer if a class has several bases.
      m_Members.ReadMembers(type, dynamic_cast<void*>(part.Target), part.Element, part.Target);
    }
    // This waits until all queued members are read, since only then is it known which references
    // the file left out. It also reaches copied components that have no element here.
    for (const Ref<Object>& object : m_Roots) {
      for (const Ref<Component>& part : object->GetComponentsInChildren<Component>(true)) {
        m_Members.BindByName(*part);
      }
    }
    m_Members.Finish();
    return m_Roots;
  }

 private:
  struct Part {
    Component* Target;
    pugi::xml_node Element;
  };

  void ReadRoot(pugi::xml_node element) {
    if (std::string_view(element.name()) != "object") {
      return m_File.Report(element, "only objects stand in a scene");
    }
    ReadObject(element, nullptr);
  }

  void ReadObject(pugi::xml_node element, Object* parent) {
    // Either limit drops the element together with everything below it.
    if (m_File.IsTooDeep(element)) return m_File.Report(element, "is too deep");
    if (m_Count >= MaxObjects) return m_File.Report(element, "there are too many objects");
    Object* object = parent != nullptr ? FindCopied(*parent, element) : nullptr;
    if (object == nullptr) object = Make(element, parent);
    if (parent == nullptr) {
      m_Roots.push_back(object);
      if (*m_MadeRoot) (*m_MadeRoot)(object);
    }
    m_Members.AddId(element, *object);
    // pugixml gives an empty text for an attribute that is missing.
    const auto text = [&](const char* name) { return element.attribute(name).value(); };
    const std::string problem =
        PlaceRect(*object, {text("anchor"), text("pivot"), text("size"), text("width"),
                            text("height"), text("at"), text("margin")});
    if (!problem.empty()) m_File.Report(element, problem);
    // Only attributes that are written get applied, so a copied object keeps the template's values
    // for the rest.
    for (pugi::xml_attribute attribute : element.attributes()) {
      if (!SetAttribute(*object, attribute.name(), attribute.value())) {
        m_File.Report(element, "an object cannot have " + std::string(attribute.name()) + "=\"" +
                                   attribute.value() + "\"");
      }
    }
    // Children follow the attributes because Make hands the parent's layer down to them.
    for (pugi::xml_node child : element.children()) {
      if (std::string_view(child.name()) == "object") {
        ReadObject(child, object);
      } else if (child.type() == pugi::node_element) {
        ReadComponent(child, *object);
      } else {
        m_File.Report(child, "text stands between the elements");
      }
    }
  }

  // Copies the template named by "from", or makes an empty object. If the template cannot be
  // loaded, the empty object takes its place, so the element's attributes and children still have
  // a target.
  Object* Make(pugi::xml_node element, Object* parent) {
    const char* from = element.attribute("from").value();
    Object* object = nullptr;
    if (*from != 0) {
      std::string problem;
      const Ref<Object> original = Assets::Current().LoadWholeTemplate(from, problem);
      if (original) {
        object = TreeCopier::CopyOutside(*original).Get();
        AddCopied(*object);
        if (parent != nullptr) {
          object->SetParent(parent, false);
          TakeLayer(*object, parent->Layer());
        }
      } else {
        m_File.Report(element, problem);
      }
    }
    if (object == nullptr) {
      object = Object::CreateTemplate("Object", parent).Get();
      if (parent != nullptr) object->SetLayer(parent->Layer());
      ++m_Count;
    }
    return object;
  }

  // Sets the layer of all objects that have none of their own. Layer 0 counts as none.
  static void TakeLayer(Object& object, int layer) {
    // The layer handed down is the object's own after this line. With 5 from above, a root with 0
    // gets 5, its child with 8 keeps 8, and a 0 below that child becomes 8.
    if (object.Layer() == 0) object.SetLayer(layer);
    for (Object* child : object.Children()) TakeLayer(*child, object.Layer());
  }

  void AddCopied(Object& object) {
    // Each copied object counts towards MaxObjects as if it stood in the file; components do not
    // count.
    ++m_Count;
    m_Copied.insert(&object);
    for (Component* component : object.Components()) m_Copied.insert(component);
    for (Object* child : object.Children()) AddCopied(*child);
  }

  // Finds the copied object that an element changes: the child with the same name. Each copy is
  // used only once.
  Object* FindCopied(const Object& parent, pugi::xml_node element) {
    // An element with its own "from" brings a new copy and never changes an existing child.
    if (element.attribute("from")) return nullptr;
    for (Object* child : parent.Children()) {
      // The name must be compared first, because erase claims the child. If a copy has two
      // children called "Wheel", the first two such elements take them in order.
      if (child->Name() == element.attribute("name").value() && m_Copied.erase(child) > 0) {
        return child;
      }
    }
    return nullptr;
  }

  // Returns false for an unknown name as well as for an unreadable text; ReadObject reports both.
  bool SetAttribute(Object& object, std::string_view name, std::string_view text) {
    Vector3 numbers;
    bool isOn = false;
    if (name == "name") {
      object.SetName(std::string(text));
    } else if (name == "tag") {
      object.SetTag(std::string(text));
    } else if (name == "layer") {
      int layer = LayerIndex(text);
      // A number is tried only if LayerIndex does not know the text. It must lie in 0 to 31, so
      // "31" passes and "32" fails.
      if (layer < 0 && (!ReadValueText(TypeOf<int>(), &layer, text) || layer < 0 || layer > 31)) {
        return false;
      }
      object.SetLayer(layer, true);
    } else if (name == "active") {
      if (!ReadValueText(TypeOf<bool>(), &isOn, text)) return false;
      object.SetActive(isOn);
    } else if (name == "position" || name == "rotation" || name == "scale") {
      // A single number fills all three components, so scale="2" gives 2, 2, 2.
      if (!ReadValueText(TypeOf<Vector3>(), &numbers, text)) return false;
      if (name == "position") object.SetLocalPosition(numbers);
      if (name == "rotation") object.SetLocalEulerAngles(numbers);
      if (name == "scale") object.SetLocalScale(numbers);
    } else {
      // AddId, Make and PlaceRect handle these names. An attribute read outside this method must
      // be listed here, or it is reported as an error.
      static constexpr std::string_view ReadElsewhere[] = {
          "id", "from", "anchor", "pivot", "size", "width", "height", "at", "margin"};
      return std::find(std::begin(ReadElsewhere), std::end(ReadElsewhere), name) !=
             std::end(ReadElsewhere);
    }
    return true;
  }

  void ReadComponent(pugi::xml_node element, Object& object) {
    const Class* type = Class::Find(element.name());
    if (type == nullptr || type->IsAbstract() || !type->IsA<Component>()) {
      return m_File.Report(element, "there is no component " + std::string(element.name()));
    }
    Component* component = nullptr;
    // Takes the first unclaimed copy of exactly this class. The null test comes first so that
    // further copies stay unclaimed for later elements.
    for (Component* known : object.Components()) {
      if (component == nullptr && known->GetClass() == type && m_Copied.erase(known) > 0) {
        component = known;
      }
    }
    if (component == nullptr) component = object.AddComponent(*type).Get();
    // Without the attribute, a copied component keeps the state it has in the template.
    if (const pugi::xml_attribute enabled = element.attribute("enabled")) {
      component->SetEnabled(enabled.as_bool());
    }
    m_Members.AddId(element, *component);
    m_Parts.push_back({component, element});
  }

  XmlFile m_File;
  // Must stay below m_File, since members are initialized in this order and the reader gets a
  // reference to it.
  MemberReader m_Members{m_File};
  const std::function<void(Ref<Object>)>* m_MadeRoot = nullptr;
  std::vector<Ref<Object>> m_Roots;
  std::vector<Part> m_Parts;
  // Copied objects and components that no element has claimed yet.
  std::unordered_set<const Tracked*> m_Copied;
  std::size_t m_Count = 0;
};

}  // namespace

std::vector<Ref<Object>> ReadObjects(std::string_view file, std::string_view text,
                                     const std::function<void(Ref<Object>)>& madeRoot) {
  return TemplateReader(file, text).Read(madeRoot);
}

}  // namespace engine
