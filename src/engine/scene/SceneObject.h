#pragma once

#include <string>
#include <typeinfo>
#include <vector>

#include "engine/core/Math.h"
#include "engine/scene/Component.h"

namespace engine {

enum class Include { ActiveOnly, Inactive };
enum class Keep { WorldPlacement, LocalPlacement };

// A named thing in the scene: a placement, children in order, and components that make it into something.
class SceneObject final : public Object {
 public:
  // Empty, at the scene root or under a parent; position 0, no rotation, scale 1.
  static SceneObject* Create(std::string name = "SceneObject", SceneObject* parent = nullptr);
  // Belongs to no scene; its hooks never run. For copying from.
  static SceneObject* CreateTemplate(std::string name);
  bool IsTemplate() const { return m_IsTemplate; }

  const std::string& Tag() const { return m_Tag; }
  void SetTag(std::string tag) { m_Tag = std::move(tag); }
  // Layers decide the draw order: see engine/draw/Layers.h.
  int Layer() const { return m_Layer; }
  void SetLayer(int layer) { m_Layer = layer; }
  void SetLayerOfTree(int layer);

  // --- Active ---
  bool IsActiveSelf() const { return m_IsActiveSelf; }
  bool IsActive() const { return m_IsActive; }  // itself and all above it
  void SetActive(bool active);

  // --- Components ---
  template <class T>
  T* Add() {
    auto* component = new T;
    Attach(component, Component::FrameHooksOf<T>());
    return component;
  }
  // By registered class name; an unknown class throws.
  Component* Add(const std::string& className);
  const std::vector<Component*>& Components() const { return m_Components; }

  // The first of a class, base class or interface, also when object or component is off. FindX() may answer
  // none; GetX() throws then, and names the object and the class.
  template <class T>
  T* Find() const {
    for (Component* component : m_Components)
      if (auto* found = dynamic_cast<T*>(component)) return found;
    return nullptr;
  }
  template <class T>
  T* Get() const {
    return Demand(Find<T>());
  }
  template <class T>
  T* GetOrAdd() {
    T* present = Find<T>();
    return present ? present : Add<T>();
  }
  template <class T>
  std::vector<T*> GetAll() const {
    std::vector<T*> found;
    for (Component* component : m_Components)
      if (auto* match = dynamic_cast<T*>(component)) found.push_back(match);
    return found;
  }
  // Itself, then its descendants: depth first, parents first, children in order.
  template <class T>
  T* FindInTree(Include include = Include::ActiveOnly) const {
    if (include == Include::ActiveOnly && !m_IsActive) return nullptr;
    if (T* found = Find<T>()) return found;
    for (SceneObject* child : m_Children)
      if (T* found = child->FindInTree<T>(include)) return found;
    return nullptr;
  }
  template <class T>
  T* GetInTree(Include include = Include::ActiveOnly) const {
    return Demand(FindInTree<T>(include));
  }
  template <class T>
  std::vector<T*> GetAllInTree(Include include = Include::ActiveOnly) const {
    std::vector<T*> found;
    CollectInTree(include, found);
    return found;
  }
  // Itself, then the nearest ancestor; inactive ones count.
  template <class T>
  T* FindInParents() const {
    for (const SceneObject* object = this; object; object = object->m_Parent)
      if (T* found = object->Find<T>()) return found;
    return nullptr;
  }

  // --- Hierarchy ---
  SceneObject* Parent() const { return m_Parent; }
  // Parent none is the scene root.
  void SetParent(SceneObject* parent, Keep keep = Keep::WorldPlacement);
  // Grows whenever any object gets another parent; for those who keep something found among their parents.
  static int HierarchyVersion();
  const std::vector<SceneObject*>& Children() const { return m_Children; }
  int ChildCount() const { return static_cast<int>(m_Children.size()); }
  SceneObject* Child(int index) const;
  // A direct child by name, or a path "a/b/c"; inactive ones too. None when there is none.
  SceneObject* Find(std::string_view path) const;
  int SiblingIndex() const;
  void SetSiblingIndex(int index);
  bool IsBelow(const SceneObject* ancestor) const;  // or the same
  // Whether it belongs to a battle and lives by its steps (scene/Battle.h).
  bool IsInBattle() const { return m_IsInBattle; }

  // --- Placement: y points up, angles are degrees counter-clockwise ---
  Vector3 LocalPosition() const { return m_LocalPosition; }
  Quaternion LocalRotation() const { return m_LocalRotation; }
  Vector3 LocalScale() const { return m_LocalScale; }
  Vector3 LocalEuler() const { return ToEuler(m_LocalRotation); }
  void SetLocalPosition(Vector3 position);
  void SetLocalRotation(Quaternion rotation);
  void SetLocalScale(Vector3 scale);
  void SetLocalEuler(Vector3 degrees) { SetLocalRotation(FromEuler(degrees)); }

  Vector3 Position() const { return Vector3(LocalToWorld()[3]); }
  Quaternion Rotation() const;
  Vector3 WorldScale() const;
  Vector3 Euler() const { return ToEuler(Rotation()); }
  void SetPosition(Vector3 position);
  void SetRotation(Quaternion rotation);
  void SetEuler(Vector3 degrees) { SetRotation(FromEuler(degrees)); }

  // Along its own axes (its rotation counts, its scale does not), or along the world's.
  void MoveAlongOwnAxes(Vector3 way) { SetPosition(Position() + Rotation() * way); }
  void Move(Vector3 way) { SetPosition(Position() + way); }
  // Turns about z towards an angle, by at most so many degrees.
  void TurnTowards(float degrees, float atMost);

  const Matrix4& LocalToWorld() const;
  Matrix4 WorldToLocal() const;  // a scale of 0 gives 0 on that axis
  Vector3 ToWorld(Vector3 localPoint) const { return Vector3(LocalToWorld() * Vector4(localPoint, 1)); }
  Vector3 ToLocal(Vector3 worldPoint) const { return Vector3(WorldToLocal() * Vector4(worldPoint, 1)); }

  // Grows whenever LocalToWorld changes; for those who keep something computed from it.
  int PlacementVersion() const {
    LocalToWorld();
    return m_PlacementVersion;
  }

 private:
  friend class Battle;
  friend class Component;
  friend class SceneRuntime;
  friend class TreeCopy;

  explicit SceneObject(std::string name, bool isTemplate);
  ~SceneObject() override;
  void End(When when) override;
  int ReferenceCount() const override;

  void Attach(Component* component, uint8_t hooks);
  void Unlink();
  void Link(SceneObject* parent);
  void SetInBattle(bool isInBattle);
  std::vector<SceneObject*>& Siblings() const;
  // Brings the active flags of the tree and then the hooks of its components in line.
  void RefreshActive();
  void SetActiveFlags(bool isParentActive, std::vector<Pin<Component>>& changed);
  void MarkTreeEnding();
  void MarkTreeAlive();
  void PlacementChanged();
  static Vector3 ScaleOf(const Matrix4& placement, Quaternion rotation);

  template <class T>
  T* Demand(T* found) const {
    if (!found) ThrowMissing(typeid(T));
    return found;
  }
  [[noreturn]] void ThrowMissing(const std::type_info& type) const;

  template <class T>
  void CollectInTree(Include include, std::vector<T*>& found) const {
    if (include == Include::ActiveOnly && !m_IsActive) return;
    for (Component* component : m_Components)
      if (auto* match = dynamic_cast<T*>(component)) found.push_back(match);
    for (SceneObject* child : m_Children) child->CollectInTree(include, found);
  }

  // What moving and drawing touch comes first and close together: thousands of objects do it in each frame.
  SceneObject* m_Parent = nullptr;
  std::vector<SceneObject*> m_Children;
  mutable int m_PlacementVersion = 0;
  mutable bool m_IsPlacementKnown = false;
  bool m_IsTemplate;
  bool m_IsEnding = false;
  bool m_IsActiveSelf = true;
  bool m_IsActive = false;
  bool m_IsInBattle = false;
  int m_Layer = 0;
  Vector3 m_LocalPosition{0};
  Vector3 m_LocalScale{1};
  Quaternion m_LocalRotation = NoRotation;
  mutable Matrix4 m_LocalToWorld{1};

  std::vector<Component*> m_Components;
  Pin<SceneObject> m_ParentOfEnding;  // keeps the memory behind m_Parent, which no longer lists this object
  std::string m_Tag;
};

template <class T>
T* Component::Find() const {
  return Host()->Find<T>();
}

template <class T>
T* Component::Get() const {
  return Host()->Get<T>();
}

}  // namespace engine
