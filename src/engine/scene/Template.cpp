/*
 * Turns JSON text into templates and assets, copies templates into live objects, and calls methods
 * of components by name. TemplateReader builds a whole tree before it reads any field, and
 * TreeCopy copies a whole tree before any value, because references may lead forwards as well as
 * back. Both call OnAfterLoad when all values are in, and a live copy gets its place in the scene
 * only after that. Messages and content-defined calls share the NamedCall chain, which stops a
 * method from being entered again on the same component.
 */
#include "engine/scene/Template.h"

#include "engine/core/Console.h"
#include "engine/draw/Layers.h"
#include "engine/draw/Texture.h"
#include "engine/io/Asset.h"
#include "engine/io/Resources.h"
#include "engine/scene/SceneRuntime.h"
#include "engine/scene/Style.h"

namespace engine {

// Copies a tree in two steps: first every object and component, then the values, whose references may lead
// anywhere in the tree. No hook runs before that.
class TreeCopy {
 public:
  enum class Makes { LiveObjects, Templates };

  // Throws when there is no original. The finished copy is not yet linked anywhere and not active,
  // so callers may still change it before Place or PlaceInTemplate.
  explicit TreeCopy(const SceneObject* original, Makes makes = Makes::LiveObjects)
      : m_MakesTemplates(makes == Makes::Templates) {
    if (!original) throw EngineException("the template to copy is missing");
    m_Root = Copy(*original, nullptr);
    for (const auto& [from, to] : m_Components) CopyValues(*from, *to, m_Copies);
    // A component may change others here, whose values must not come later.
    for (const auto& copied : m_Components) Guarded([&] { copied.second->OnAfterLoad(); });
  }

  SceneObject* Root() const { return m_Root; }
  Component* CopyOf(const Component* original) const {
    // Throws when the component was not copied, as happens when its class is not registered.
    return static_cast<Component*>(m_Copies.at(original));
  }

  // Brings the copy to life below the parent, or at the scene root.
  SceneObject* Place(SceneObject* parent) {
    m_Root->Object::SetName(m_Root->Name() + "(Clone)");
    // Linked first, as the active state depends on the parent. RefreshActive comes last because it
    // runs hooks, which should find the name, parent and values settled.
    m_Root->Link(parent);
    m_Root->RefreshActive();
    return m_Root;
  }

  // Makes the copy a part of another template.
  SceneObject* PlaceInTemplate(SceneObject* parent) {
    // No RefreshActive here: a part of a template stays asleep.
    m_Root->Link(parent);
    return m_Root;
  }

  static Component* AddSameClass(const Component& original, SceneObject* object) {
    const Class* type = Class::Of(original);
    if (!type) {
      Console::Mistake("can't copy " + original.LogName() + ": its class has no REGISTER line");
      return nullptr;
    }
    auto* copy = type->New<Component>();
    // Carried over by hand, because CopyValues handles registered fields only.
    copy->m_IsEnabled = original.m_IsEnabled;
    object->Attach(copy, type->ComponentHooks());
    return copy;
  }

  static void CopyValues(const Component& from, Component& to, const ObjectMap& copies) {
    // Lets the original bring its fields up to date before they are read; the cast is needed
    // because that hook may change it.
    Guarded([&] { const_cast<Component&>(from).OnBeforeSave(); });
    const Class* type = Class::Of(to);
    for (const Class::Field& field : Class::Of(from)->Fields()) {
      // Within one class a field is its own counterpart. Between different classes it is matched
      // by name and must have the same type: a float "Speed" is not copied to an int "Speed", and
      // a field without a counterpart is skipped. Both classes must be registered.
      const Class::Field* target = type->IsExactly(from) ? &field : type->FindField(field.Name);
      if (target && target->Type == field.Type) field.Type->Copy(target->In(to), field.In(from), copies);
    }
  }

 private:
  SceneObject* Copy(const SceneObject& original, SceneObject* parent) {
    auto* copy = new SceneObject(original.Name(), m_MakesTemplates);
    m_Copies.emplace(&original, copy);
    // Written straight to the members: the object is new, its world placement has not been
    // computed, so there is nothing to invalidate.
    copy->m_LocalPosition = original.m_LocalPosition;
    copy->m_LocalRotation = original.m_LocalRotation;
    copy->m_LocalScale = original.m_LocalScale;
    copy->m_IsActiveSelf = original.m_IsActiveSelf;
    copy->m_Layer = original.m_Layer;
    copy->m_Tag = original.m_Tag;
    // The root is left unlinked on purpose; Place or PlaceInTemplate links it once the values are
    // in.
    if (parent) copy->Link(parent);
    for (const Component* component : original.m_Components) {
      Component* componentCopy = AddSameClass(*component, copy);
      // A component that can't be made is left out, and the rest of the object is copied all the
      // same.
      if (!componentCopy) continue;
      m_Copies.emplace(component, componentCopy);
      m_Components.emplace_back(component, componentCopy);
    }
    for (const SceneObject* child : original.m_Children) Copy(*child, copy);
    return copy;
  }

  bool m_MakesTemplates;
  SceneObject* m_Root;
  // From each original object and component to its copy, so that references inside the tree can be
  // led to the copies.
  ObjectMap m_Copies;
  std::vector<std::pair<const Component*, Component*>> m_Components;
};

namespace {

// Reads the fields of objects. It knows the place at which it reads, for its reports.
class ObjectReader : public FieldReader {
 public:
  std::optional<Color> FindColor(const std::string& name) override { return Style::FindColor(name); }

 protected:
  explicit ObjectReader(std::string place = "") : m_Place(std::move(place)) {}

  // Reads the style first, so that the object's own values win over it. While a value is read,
  // m_Place names it: at "Pause/Title Label" the key "FontSize" gives "Pause/Title
  // Label.FontSize". The old place is put back at the end, which lets ReadStyle come back here in
  // between.
  void ReadFields(Object& object, const Json& values) {
    const Class& type = *Class::Of(object);
    std::string place = m_Place;
    if (values.Has("Style")) ReadStyle(object, values.Text("Style"));
    for (const auto& [key, value] : values.Members()) {
      if (key == "Style" || key == "class") continue;  // the class is that of an asset
      m_Place = place + "." + key;
      if (const Class::Field* field = type.FindField(key))
        field->Type->Read(field->In(object), value, *this);
      else if (auto* component = dynamic_cast<Component*>(&object); component && key == "enabled")
        component->SetEnabled(value.AsBool(true));
      else
        Report("there is no such field");
    }
    m_Place = std::move(place);
  }

  void ReadStyle(Object& object, const std::string& name) {
    if (Json style = Style::Find(name))
      ReadFields(object, style);
    else
      Report("there is no style '" + name + "'");
  }

  std::string m_Place;
};

class TemplateReader final : public ObjectReader {
 public:
  TemplateReader(std::string name) : m_Name(std::move(name)) {}

  // Works in passes: the tree, the fields, the references left unset, then OnAfterLoad. m_Root is
  // set only when Build returns, so FindObject must not be needed during Build; placements hold no
  // references. Components that came with a copied template and are not mentioned in this file are
  // not in m_Values, and got their OnAfterLoad from TreeCopy.
  SceneObject* Read(const Json& tree) {
    m_Root = Build(tree, nullptr);
    for (const Values& values : m_Values) {
      m_Place = values.Place;
      ReadFields(*values.Of, values.Members);
    }
    for (const Values& values : m_Values) FindReferences(values);
    for (const Values& values : m_Values) Guarded([&] { values.Of->OnAfterLoad(); });
    return m_Root;
  }

  Object* FindObject(const std::string& reference, const std::type_info& wanted) override {
    // "." is the root itself. A path inside the tree is taken from the root, not from the
    // component that refers, and wins over an asset of the same name.
    if (reference == ".") return m_Root;
    if (SceneObject* inside = m_Root->Find(reference)) return inside;
    Object* asset = Resources::Find(reference, wanted);
    // A component is named by the template that carries it.
    if (!asset) asset = Resources::Find(reference, typeid(SceneObject));
    if (!asset) Report("there is no '" + reference + "'");
    return asset || wanted != typeid(Texture) ? asset : Texture::Missing();
  }

  void Report(const std::string& problem) override {
    Console::Mistake("template " + m_Name + ", " + m_Place + ": " + problem);
  }

 private:
  // The values of one component, set aside until the tree is complete, with the place to name in
  // reports.
  struct Values {
    Component* Of;
    Json Members;
    std::string Place;
  };

  // Changes a copied object if there is one, or else makes it.
  SceneObject* Build(const Json& node, SceneObject* parent, SceneObject* copied = nullptr) {
    // A root without a name takes the last part of its path: "UI/Pause" gives "Pause". Without a
    // slash, rfind gives npos, and adding 1 wraps to 0, so the whole name is taken.
    std::string name = node.Text("name", parent ? "" : m_Name.substr(m_Name.rfind('/') + 1));
    // Grows the place on the way down, "Pause" to "Pause/Title", and keeps the old one to restore
    // before returning.
    std::string place = std::exchange(m_Place, m_Place.empty() ? name : m_Place + "/" + name);
    SceneObject* object = copied ? copied : Make(node, std::move(name), parent);
    ReadPlacement(node, *object);
    for (const auto& [key, value] : node.Members()) {
      // An upper-case first letter marks a component class; any other key must be one of
      // OwnMembers.
      if (std::isupper(static_cast<unsigned char>(key[0])))
        AddComponent(key, value, *object);
      else if (std::find(std::begin(OwnMembers), std::end(OwnMembers), key) == std::end(OwnMembers))
        Report("an object has no '" + key + "'");
    }
    // Taken before any child is built, so only children that came from a template can be matched,
    // not those this node adds.
    std::vector<SceneObject*> copies = object->Children();
    for (const Json& child : node["children"]) Build(child, object, TakeCopy(child, copies));
    m_Place = std::move(place);
    return object;
  }

  // The copied child that a node changes. Of several with one name, each node takes the next.
  static SceneObject* TakeCopy(const Json& node, std::vector<SceneObject*>& copies) {
    std::string name = node.Text("name");
    // A node without a name, or with a template of its own, makes a new object.
    if (name.empty() || node.Has("template")) return nullptr;
    auto found = std::find_if(copies.begin(), copies.end(),
                              [&](const SceneObject* copy) { return copy->Name() == name; });
    // Also when the copies of that name are used up: with two copied "Slot" children, a third
    // "Slot" node adds a new one.
    if (found == copies.end()) return nullptr;
    SceneObject* copy = *found;
    copies.erase(found);
    return copy;
  }

  SceneObject* Make(const Json& node, std::string name, SceneObject* parent) {
    std::string original = node.Text("template");
    if (!original.empty()) {
      if (auto* found = static_cast<SceneObject*>(Resources::Find(original, typeid(SceneObject)))) {
        SceneObject* copy = TreeCopy(found, TreeCopy::Makes::Templates).PlaceInTemplate(parent);
        // A child node without a name keeps the name of the template it copies.
        copy->SetName(name.empty() ? found->Name() : std::move(name));
        return copy;
      }
      // After the report an empty object is made instead, so the node's components and children
      // still have a place to go.
      Report("there is no template '" + original + "'");
    }
    return parent ? SceneObject::Create(std::move(name), parent)
                  : SceneObject::CreateTemplate(std::move(name));
  }

  // Members that the node leaves out are not touched, so a copied object keeps what its template
  // gave it. The current value is the starting point for reading.
  void ReadPlacement(const Json& node, SceneObject& object) {
    auto read = [&](const char* key, auto value, auto set) {
      if (!node.Has(key)) return;
      ReadField(value, node[key], *this);
      (object.*set)(value);
    };
    read("position", object.LocalPosition(), &SceneObject::SetLocalPosition);
    read("rotation", object.LocalRotation(), &SceneObject::SetLocalRotation);
    read("scale", object.LocalScale(), &SceneObject::SetLocalScale);
    read("active", object.IsActiveSelf(), &SceneObject::SetActive);
    read("tag", object.Tag(), &SceneObject::SetTag);
    if (!node.Has("layer")) return;
    int layer = Layers::Number(node.Text("layer"));
    // An unknown layer gives a negative number; it is reported and the layer stays as it was.
    if (layer < 0)
      Report("there is no layer '" + node.Text("layer") + "'");
    else
      object.SetLayer(layer);
  }

  // Values are read when the whole tree stands. A second component of a class is written "Label#2".
  void AddComponent(const std::string& key, const Json& members, SceneObject& object) {
    const Class* type = Class::Find(key.substr(0, key.find('#')));
    if (!type) return Report("there is no class '" + key + "'");
    Component* component = nullptr;
    // A plain "Label" changes a Label that came with the copied template, if there is one, and of
    // several the last. A derived class does not count. A key with '#' always adds a component.
    if (key.find('#') == std::string::npos)
      for (Component* present : object.Components())
        if (type->IsExactly(*present)) component = present;
    if (!component) component = object.Add(type->QualifiedName());
    m_Values.push_back({component, members, m_Place + " " + key});
  }

  // A reference that is not set takes the nearest object below of its name that has what it needs.
  void FindReferences(const Values& values) {
    // Concerns only fields that are still unset and not written in the node. A field that is
    // written but leads nowhere was reported on reading and is not searched for.
    for (const Class::Field& field : Class::Of(*values.Of)->Fields()) {
      void* reference = field.In(*values.Of);
      if (!field.Type->IsUnsetReference(reference) || values.Members.Has(field.Name)) continue;
      std::vector<SceneObject*> below = values.Of->Host()->Children();
      // The list grows while it is walked, which searches level by level, so nearer objects come
      // first. The index stays good when the vector moves. An object with the right name but
      // without what the field needs does not end the search.
      for (size_t i = 0; i < below.size(); ++i) {
        if (below[i]->Name() == field.Name && field.Type->PointAt(reference, below[i])) break;
        below.insert(below.end(), below[i]->Children().begin(), below[i]->Children().end());
      }
      if (!field.MayBeUnset && field.Type->IsUnsetReference(reference)) {
        m_Place = values.Place + "." + field.Name;
        Report("it is not set, and nothing below has this name and what it needs");
      }
    }
  }

  static constexpr std::string_view OwnMembers[] = {"name",  "template", "position", "rotation", "scale",
                                                    "layer", "tag",      "active",   "children"};

  std::string m_Name;
  SceneObject* m_Root = nullptr;
  std::vector<Values> m_Values;
};

// What is no part of a template refers to assets only.
class AssetReader final : public ObjectReader {
 public:
  explicit AssetReader(std::string place) : ObjectReader(std::move(place)) {}
  using ObjectReader::ReadFields;
  using ObjectReader::ReadStyle;

  Object* FindObject(const std::string& reference, const std::type_info& wanted) override {
    Object* asset = Resources::Find(reference, wanted);
    if (!asset) Report("there is no '" + reference + "'");
    return asset;
  }
  void Report(const std::string& problem) override { Console::Mistake(m_Place + ": " + problem); }
};

const AssetLoader templates(typeid(SceneObject), ".template",
                            [](std::span<const uint8_t> file, const std::string& path) -> Object* {
                              return ReadTemplate(path, std::string(file.begin(), file.end()));
                            });
const AssetLoader assets(typeid(Object), ".asset",
                         [](std::span<const uint8_t> file, const std::string& path) -> Object* {
                           Json members = Json::Parse(std::string(file.begin(), file.end()));
                           return ReadAsset(members.Text("class"), path, members);
                         });

}  // namespace

// A reference to a component is written as one to its scene object.
Component* detail::FindComponentOf(Object* object, bool (*isWanted)(Component*)) {
  // A null object gives null here too, as dynamic_cast passes it through.
  auto* host = dynamic_cast<SceneObject*>(object);
  if (!host) return nullptr;
  auto found = std::find_if(host->Components().begin(), host->Components().end(), isWanted);
  return found == host->Components().end() ? nullptr : *found;
}

SceneObject* ReadTemplate(const std::string& name, const std::string& text) {
  Json tree;
  try {
    tree = Json::Parse(text);
  } catch (const Exception& e) {
    Console::Mistake("template " + name + ": " + e.Message());
    // Text that can't be parsed gives null and a report, whereas ReadAsset throws for an unknown
    // class.
    return nullptr;
  }
  return TemplateReader(name).Read(tree);
}

Object* ReadAsset(const std::string& className, const std::string& name, const Json& members) {
  const Class* made = Class::Find(className);
  auto* asset = made ? made->New<Object>() : nullptr;
  if (!asset) throw EngineException("there is no class '" + className + "'");
  asset->SetName(name.substr(name.rfind('/') + 1));
  AssetReader("asset " + name).ReadFields(*asset, members);
  return asset;
}

SceneObject* Instantiate(const SceneObject* original, SceneObject* parent) {
  return TreeCopy(original).Place(parent);
}

SceneObject* Instantiate(const SceneObject* original, Vector3 position, Quaternion rotation) {
  TreeCopy copy(original);
  // Set before Place, so hooks that run on coming to life already see the final position and
  // rotation.
  copy.Root()->SetLocalPosition(position);
  copy.Root()->SetLocalRotation(rotation);
  return copy.Place(nullptr);
}

SceneObject* Instantiate(const std::string& path, SceneObject* parent) {
  auto* original = Resources::Find<SceneObject>(path);
  if (!original) throw MissingKey("there is no template '" + path + "'");
  return Instantiate(original, parent);
}

SceneObject* AddChild(SceneObject* parent, const SceneObject* original) {
  TreeCopy copy(original);
  copy.Root()->SetLocalPosition(Vector3(0));
  copy.Root()->SetLocalRotation(NoRotation);
  copy.Root()->SetLocalScale(One3);
  // The whole copy takes the layer of the parent, which therefore must not be null.
  copy.Root()->SetLayerOfTree(parent->Layer());
  return copy.Place(parent);
}

Component* InstantiateWith(const Component* original, SceneObject* parent) {
  // Copies the whole object that carries the component, then answers with the counterpart. A null
  // original reaches TreeCopy as a null host and throws there.
  TreeCopy copy(original ? original->Host() : nullptr);
  copy.Place(parent);
  return copy.CopyOf(original);
}

void ApplyStyle(Component& component, const std::string& style) {
  AssetReader(component.LogName()).ReadStyle(component, style);
  // Lets the component take up the changed fields, just as after loading.
  component.OnAfterLoad();
}

void CopyValues(const Component& from, Component& to) {
  // The map is empty because no tree is copied along: there are no counterparts for references to
  // lead to.
  TreeCopy::CopyValues(from, to, {});
  to.OnAfterLoad();
}

Component* CopyOnto(const Component& original, SceneObject* object) {
  Component* copy = TreeCopy::AddSameClass(original, object);
  // Null when the class is not registered, which AddSameClass has reported.
  if (copy) CopyValues(original, *copy);
  return copy;
}

namespace {

// A call by name that is under way. It never comes back to the same method: a cell whose OnClick clicks the
// button beside it, which calls "OnClick", would do so for ever.
class NamedCall {
 public:
  static bool CanBegin(const Component& component, std::string_view method) {
    const Class* type = Class::Of(component);
    if (!type || !type->HasMethod(method)) return false;
    // Only the same method on the same component is refused; another component's method of that
    // name, or another method of this one, may begin.
    for (const NamedCall* call = s_Innermost; call; call = call->m_Outer)
      if (call->m_Component == &component && call->m_Method == method) return false;
    return true;
  }

  // Asks about the name alone, on any component, so that CallAll can tell a method nobody has from
  // one whose owner is in the middle of it.
  static bool IsUnderWay(std::string_view method) {
    for (const NamedCall* call = s_Innermost; call; call = call->m_Outer)
      if (call->m_Method == method) return true;
    return false;
  }

  // The calls form a chain through the stack, innermost first. Each must end before the one around
  // it, which scoping ensures even when an exception passes. The method is only a view, so its
  // text must outlast the call.
  NamedCall(const Component& component, std::string_view method)
      : m_Component(&component), m_Method(method), m_Outer(s_Innermost) {
    s_Innermost = this;
  }
  ~NamedCall() { s_Innermost = m_Outer; }
  NamedCall(const NamedCall&) = delete;

 private:
  inline static const NamedCall* s_Innermost = nullptr;
  const Component* m_Component;
  std::string_view m_Method;
  const NamedCall* m_Outer;
};

// The component must have passed NamedCall::CanBegin, which also makes sure that its class is
// registered.
bool Call(Component& component, std::string_view method, const MessageArgument& argument) {
  NamedCall call(component, method);
  return Class::Of(component)->Call(component, method, argument);
}

}  // namespace

void SendMessage(SceneObject* object, std::string_view method, const MessageArgument& argument) {
  // A method may add or remove components. One that closes the dialog does not take the message from those
  // behind it.
  std::vector<Pin<Component>> components(object->Components().begin(), object->Components().end());
  for (const auto& component : components) {
    if (component->IsGone()) continue;
    Guarded(
        [&] {
          // A MessageTaker hears of every message, and a method of that name is still called as
          // well.
          if (auto* taker = dynamic_cast<MessageTaker*>(component.Get())) taker->OnMessage(method, argument);
          if (NamedCall::CanBegin(*component, method)) Call(*component, method, argument);
        },
        component.Get());
  }
}

void SendMessageToTree(SceneObject* root, std::string_view method, const MessageArgument& argument) {
  // Pinned before the root gets the message, since its methods may change the children; those
  // added meanwhile do not receive it.
  std::vector<Pin<SceneObject>> children(root->Children().begin(), root->Children().end());
  SendMessage(root, method, argument);
  for (const auto& child : children) SendMessageToTree(child.Get(), method, argument);
}

void ReadField(MethodCall& field, const Json& value, FieldReader& reader) {
  // Plain text names just the method. The other form reads all fields through the general
  // template; the explicit argument picks that one, where a plain call would come back to this
  // overload for ever.
  if (value.IsText())
    field.Method = value.AsText();
  else
    ReadField<MethodCall>(field, value, reader);
}

Component* FindReceiver(const Component* caller, const MethodCall& call) {
  // Content can only name the object: of its components, the first that has the method is meant.
  const SceneObject* object = call.Target ? call.Target->Host() : caller->Host();
  // With a target only its object is searched; without one, the caller's object and then each
  // parent upwards. The caller itself is passed over, and so is a component already running this
  // method, so the search may go on to one further up.
  for (; object; object = call.Target ? nullptr : object->Parent())
    for (Component* component : object->Components())
      if (component != caller && NamedCall::CanBegin(*component, call.Method)) return component;
  return nullptr;
}

void CallAll(Component* caller, const std::vector<MethodCall>& calls, const MessageArgument& argument) {
  // Goes through a copy, as a called method may change the list.
  for (const MethodCall& call : std::vector(calls))
    Guarded(
        [&] {
          Component* receiver = FindReceiver(caller, call);
          // A cell's OnClick clicks a button, which calls "OnClick": the cell is passed over
          // because it is running, and if nobody else has the method, that is no mistake to
          // report.
          if (!receiver && NamedCall::IsUnderWay(call.Method)) return;  // who has it is calling us
          if (!receiver || !Call(*receiver, call.Method, argument))
            Console::Mistake(caller->LogName() + " calls '" + call.Method + "', which nobody above it has");
        },
        caller);
}

}  // namespace engine
