#pragma once

#include <span>

#include "engine/core/Class.h"
#include "engine/io/Json.h"
#include "engine/scene/SceneObject.h"

namespace engine {

// Reads a template (a file "….template"): a tree of objects with their components and field values, as JSON:
//   { "name": "Tip", "layer": "Popup", "TipDialog": { "BodyText": "Panel/Body", "Duration": 3 },
//     "children": [
//       { "name": "Panel", "position": [0, 40, 0], "Widget": { "Width": 600 },
//         "children": [ { "name": "Body", "Label": { "FontSize": 28 } } ] },
//       { "template": "widgets/Button", "name": "Close", "Button": { "Hint": "UI/CLOSE" } } ] }
// What begins with a capital letter is a component. A reference is a path inside the template ("Panel/Body";
// "." is its root), or the name of another template or of an asset. "template" starts from a copy of another
// one; what stands beside it changes the copy, children found by name. Several children may have one name.
// An unknown class, field or path is reported with the template's name and the place; the rest still loads.
SceneObject* ReadTemplate(const std::string& name, const std::string& text);

// A shared asset: an object of a registered class, from a JSON object with its fields. References in it are
// names of templates and other assets. It lies in a file "….asset" that names its class, and a template may
// refer to it by any base class:
//   { "class": "ShowMaskTask", "offsetSize": [20, 20] }
// A class with many of them may have an ending of its own:
//   const AssetLoader clips(typeid(Clip), ".clip", &LoadAsset<Clip>);
Object* ReadAsset(const std::string& className, const std::string& name, const Json& members);
template <class T>
Object* LoadAsset(std::span<const uint8_t> file, const std::string& path) {
  return ReadAsset(ReadableTypeName(typeid(T).name()), path,
                   Json::Parse(std::string(file.begin(), file.end())));
}

// A copy of a template, or of a live object in its present state, with "(Clone)" behind its name. It keeps
// the original's local placement under the parent, or stands at the root. A missing original throws.
SceneObject* Instantiate(const SceneObject* original, SceneObject* parent = nullptr);
SceneObject* Instantiate(const SceneObject* original, Vector3 position, Quaternion rotation);
// Of the template with that path in the resources: Instantiate("Start/StartScreen", root).
SceneObject* Instantiate(const std::string& path, SceneObject* parent = nullptr);
// At local position 0, without rotation, at scale 1, on the parent's layer.
SceneObject* AddChild(SceneObject* parent, const SceneObject* original);

// An original may be given as one of its components: the whole object is copied, and the copy's component
// returned.
Component* InstantiateWith(const Component* original, SceneObject* parent);
template <class T>
requires std::is_base_of_v<Component, T> T* Instantiate(const T* original, SceneObject* parent = nullptr) {
  return static_cast<T*>(InstantiateWith(original, parent));
}

// As "Style" does in a template: ApplyStyle(*label, "Title46").
void ApplyStyle(Component& component, const std::string& style);

// All field values of a component, onto one that is there or onto a new one of the same class.
void CopyValues(const Component& from, Component& to);
Component* CopyOnto(const Component& original, SceneObject* object);

// A component that takes every message to its object.
class MessageTaker {
 public:
  virtual void OnMessage(std::string_view method, const MessageArgument& argument) = 0;

 protected:
  ~MessageTaker() = default;
};

// Calls a method by name on every component that has it. There need not be one.
void SendMessage(SceneObject* object, std::string_view method, const MessageArgument& argument = {});
void SendMessageToTree(SceneObject* root, std::string_view method, const MessageArgument& argument = {});

// A method that content chooses: one of the METHODS of the nearest component above that has it. Written as
// "OnBuy", or with another object's component as { "Target": "Shop/Basket", "Method": "OnBuy" }.
struct MethodCall {
  Ref<Component> Target;
  std::string Method;
  RECORD(Target, Method)
};
void ReadField(MethodCall& field, const Json& value, FieldReader& reader);
// For the component whose calls they are.
void CallAll(Component* caller, const std::vector<MethodCall>& calls, const MessageArgument& argument = {});
// The component that a call reaches; none when nobody has the method.
Component* FindReceiver(const Component* caller, const MethodCall& call);

}  // namespace engine
