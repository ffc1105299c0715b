/*
 * Keeps the tree of scene objects and what follows from it: who is active, which timeline drives
 * the components, and where things stand. A new parent is set through Unlink and Link, after which
 * the inherited state is brought up to date down the branch. World placement is worked out on
 * demand: a change marks the branch as unknown, and LocalToWorld fills it in from the nearest
 * known ancestor. An ending object leaves the tree at once, but a child may still be moved out of
 * it, which brings the child's branch back to life.
 */
#include "engine/scene/SceneObject.h"

#include <glm/gtc/matrix_transform.hpp>

#include "engine/core/Class.h"
#include "engine/scene/Battle.h"
#include "engine/scene/SceneRuntime.h"

namespace engine {

SceneObject::SceneObject(std::string name, bool isTemplate) : m_IsTemplate(isTemplate) {
  Object::SetName(std::move(name));
}

SceneObject::~SceneObject() = default;

SceneObject* SceneObject::Create(std::string name, SceneObject* parent) {
  SceneThread::Check();
  auto* object = new SceneObject(std::move(name), parent && parent->m_IsTemplate);
  object->Link(parent);
  // Set directly, without RefreshActive: a new object has no components or children to tell.
  object->m_IsActive = !object->m_IsTemplate && (!parent || parent->m_IsActive);
  return object;
}

SceneObject* SceneObject::CreateTemplate(std::string name) {
  return new SceneObject(std::move(name), true);
}

void SceneObject::SetLayerOfTree(int layer) {
  m_Layer = layer;
  for (SceneObject* child : m_Children) child->SetLayerOfTree(layer);
}

// --- Active ---

void SceneObject::SetActive(bool active) {
  if (m_IsActiveSelf == active) return;
  m_IsActiveSelf = active;
  RefreshActive();
}

void SceneObject::RefreshActive() {
  auto& runtime = SceneRuntime::Get();
  SceneThread::Check();
  bool wasActive = m_IsActive;
  std::vector<Pin<Component>> changed;
  // First the flags of the whole branch, then the hooks, so that a hook meets the branch in its
  // new state. The list pins the components, since a hook may destroy one whose turn is still to
  // come.
  SetActiveFlags(!m_IsTemplate && !m_IsEnding && (!m_Parent || m_Parent->m_IsActive), changed);
  for (const auto& component : changed) component->Refresh();
  if (wasActive && !m_IsActive) runtime.StopOrphanedRoutines();
}

void SceneObject::SetActiveFlags(bool isParentActive, std::vector<Pin<Component>>& changed) {
  bool isActive = isParentActive && m_IsActiveSelf;
  // A branch whose state stays the same is not entered: below a child that is switched off itself,
  // nothing changes when the parent comes or goes.
  if (isActive == m_IsActive) return;
  m_IsActive = isActive;
  changed.insert(changed.end(), m_Components.begin(), m_Components.end());
  for (SceneObject* child : m_Children) child->SetActiveFlags(isActive, changed);
}

// --- Components ---

void SceneObject::Attach(Component* component, uint8_t hooks) {
  component->m_Host = this;
  component->m_Hooks = hooks;
  m_Components.push_back(component);
  // A template's components are just stored: the runtime is not told of them and no hook is
  // called.
  if (m_IsTemplate) return;
  SceneRuntime::Get().Added(component);
  if (m_IsActive) component->Refresh();
}

Component* SceneObject::Add(const std::string& className) {
  const Class* type = Class::Find(className);
  auto* component = type ? type->New<Component>() : nullptr;
  if (!component) throw EngineException("there is no component class '" + className + "'");
  Attach(component, type->ComponentHooks());
  return component;
}

// --- Hierarchy ---

std::vector<SceneObject*>& SceneObject::Siblings() const {
  return m_Parent ? m_Parent->m_Children : SceneRuntime::Get().Roots;
}

void SceneObject::Link(SceneObject* parent) {
  m_Parent = parent;
  if (parent || !m_IsTemplate) Siblings().push_back(this);
  bool isInBattle = parent && parent->m_IsInBattle;
  // An object that carries a Battle doesn't take this state from its parent.
  if (isInBattle != m_IsInBattle && !Find<Battle>()) SetInBattle(isInBattle);
  PlacementChanged();
}

void SceneObject::SetInBattle(bool isInBattle) {
  auto& runtime = SceneRuntime::Get();
  // Must be fetched before the flag changes, as the same call gives the new timeline afterwards.
  // TakeOver needs both.
  Timeline& before = runtime.TimelineOf(this);
  m_IsInBattle = isInBattle;
  for (Component* component : m_Components) runtime.TimelineOf(this).TakeOver(component, before);
  for (SceneObject* child : m_Children) child->SetInBattle(isInBattle);
}

void SceneObject::Unlink() {
  std::erase(Siblings(), this);
}

int SceneObject::HierarchyVersion() {
  return SceneRuntime::Get().HierarchyVersion;
}

void SceneObject::SetParent(SceneObject* parent, Keep keep) {
  if (parent == m_Parent || m_IsEnding) return;
  // IsBelow starts at the object itself, so this also refuses to make an object its own parent.
  if (parent && parent->IsBelow(this)) throw ArgumentError("an object can't hang below itself", "parent");
  // Read while the old parent still counts; after Link the same calls would answer for the new
  // one.
  Vector3 position = Position();
  Quaternion rotation = Rotation();
  Matrix4 placement = LocalToWorld();

  Unlink();
  Link(parent);
  ++SceneRuntime::Get().HierarchyVersion;
  MarkTreeAlive();  // it may have been taken out of a tree that is ending
  if (keep == Keep::WorldPlacement) {
    SetPosition(position);
    SetRotation(rotation);
    Matrix4 relative = parent ? parent->WorldToLocal() * placement : placement;
    // Comes after SetRotation, because ScaleOf takes out the new local rotation. An unturned
    // object of world scale 1 below a parent of scale 2 gets the relative matrix 0.5 and so keeps
    // its size.
    SetLocalScale(ScaleOf(relative, m_LocalRotation));
  }
  RefreshActive();
}

SceneObject* SceneObject::Child(int index) const {
  if (index < 0 || index >= ChildCount())
    throw OutOfRange(Name() + " has no child " + std::to_string(index), "index");
  return m_Children[index];
}

SceneObject* SceneObject::Find(std::string_view path) const {
  size_t slash = path.find('/');
  std::string_view name = path.substr(0, slash);
  for (SceneObject* child : m_Children) {
    if (child->Name() != name) continue;
    if (slash == std::string_view::npos) return child;
    // Siblings may share a name: for "Arm/Hand" the search goes on to the next "Arm" if the first
    // has no "Hand".
    if (SceneObject* found = child->Find(path.substr(slash + 1))) return found;
  }
  return nullptr;
}

void SceneObject::ThrowMissing(const std::type_info& type) const {
  throw NullReference("\"" + Name() + "\" has no " + ReadableTypeName(type.name()));
}

int SceneObject::SiblingIndex() const {
  auto& siblings = Siblings();
  return static_cast<int>(std::find(siblings.begin(), siblings.end(), this) - siblings.begin());
}

void SceneObject::SetSiblingIndex(int index) {
  auto& siblings = Siblings();
  // An object that is not in the list, such as one that is ending, is not put back. The index
  // counts without the object itself: in A B C, moving A to 1 gives B A C, and 9 puts it last.
  if (!std::erase(siblings, this)) return;
  siblings.insert(siblings.begin() + std::clamp(index, 0, static_cast<int>(siblings.size())), this);
}

bool SceneObject::IsBelow(const SceneObject* ancestor) const {
  for (const SceneObject* object = this; object; object = object->m_Parent)
    if (object == ancestor) return true;
  return false;
}

// --- Destruction ---

int SceneObject::ReferenceCount() const {
  int count = Object::ReferenceCount();
  for (const Component* component : m_Components) count += component->ReferenceCount();
  for (const SceneObject* child : m_Children) count += child->ReferenceCount();
  return count;
}

void SceneObject::End(When when) {
  if (m_IsEnding && when == When::EndOfFrame) return;
  auto& runtime = SceneRuntime::Get();
  SceneThread::Check();
  // An object that waits for the end of the frame can still be ended at once. It is unlinked
  // already, so this part is skipped and EndTree follows directly.
  if (!m_IsEnding) {
    m_IsEnding = true;
    Unlink();
    m_ParentOfEnding = m_Parent;
  }
  if (when != When::EndOfFrame) return runtime.EndTree(this);
  MarkTreeEnding();
  runtime.TimelineOf(this).Ending.emplace_back(this);
}

void SceneObject::MarkTreeEnding() {
  MarkEnding();
  for (Component* component : m_Components) {
    component->MarkEnding();
    // m_IsOn stays set although the timeline lets go of the component: MarkTreeAlive tells by it
    // whom to enter again.
    if (component->m_IsOn) SceneRuntime::Get().TimelineOf(this).SwitchedOff(component);
  }
  for (SceneObject* child : m_Children) child->MarkTreeEnding();
}

void SceneObject::MarkTreeAlive() {
  MarkAlive();
  for (Component* component : m_Components) {
    // On, yet marked as ending: just those were taken off the timeline. In an ordinary move nobody
    // matches, so the order of turns stays. The mark must be read before MarkAlive below.
    if (component->m_IsOn && component->IsDestroyed())
      SceneRuntime::Get().TimelineOf(this).SwitchedOn(component);
    component->MarkAlive();
  }
  for (SceneObject* child : m_Children) child->MarkTreeAlive();
}

// --- Placement ---

namespace {

float InverseOrZero(float value) {
  return value == 0 ? 0 : 1 / value;
}

}  // namespace

Vector3 SceneObject::ScaleOf(const Matrix4& placement, Quaternion rotation) {
  // With the rotation taken out, the scale lies on the diagonal. Unlike the lengths of the columns
  // it keeps the sign, so a mirrored axis gives -1 and not 1.
  glm::mat3 unrotated = glm::mat3_cast(glm::inverse(rotation)) * glm::mat3(placement);
  return {unrotated[0][0], unrotated[1][1], unrotated[2][2]};
}

void SceneObject::PlacementChanged() {
  // LocalToWorld makes the ancestors known before the object itself, so nothing below an unknown
  // object is known and the walk can stop here. Several changes in a row thus cost one walk.
  if (!m_IsPlacementKnown) return;
  m_IsPlacementKnown = false;
  for (SceneObject* child : m_Children) child->PlacementChanged();
}

const Matrix4& SceneObject::LocalToWorld() const {
  if (m_IsPlacementKnown) return m_LocalToWorld;
  m_LocalToWorld = FromPlacement(m_LocalPosition, m_LocalRotation, m_LocalScale);
  if (m_Parent) m_LocalToWorld = m_Parent->LocalToWorld() * m_LocalToWorld;
  m_IsPlacementKnown = true;
  // Counts how often the placement was worked out, not how often it was set: three setters before
  // the next question raise it by one.
  ++m_PlacementVersion;
  return m_LocalToWorld;
}

Matrix4 SceneObject::WorldToLocal() const {
  const Matrix4& world = LocalToWorld();
  // An object flattened to scale 0 on an axis has no inverse. Its own placement is then undone
  // step by step, moved back, turned back and unscaled, where a scale of (0, 2, 1) is undone by
  // (0, 0.5, 1): the flat axis yields 0 instead of infinity. The parent's share is undone first,
  // by the same rule.
  if (std::abs(glm::determinant(glm::mat3(world))) > 1e-20f) return glm::inverse(world);
  Matrix4 unscale(1);
  for (int axis = 0; axis < 3; ++axis) unscale[axis][axis] = InverseOrZero(m_LocalScale[axis]);
  Matrix4 unplace =
      unscale * glm::mat4_cast(glm::inverse(m_LocalRotation)) * glm::translate(Matrix4(1), -m_LocalPosition);
  return m_Parent ? unplace * m_Parent->WorldToLocal() : unplace;
}

Quaternion SceneObject::Rotation() const {
  if (!m_Parent) return m_LocalRotation;
  return m_LocalRotation == NoRotation ? m_Parent->Rotation() : m_Parent->Rotation() * m_LocalRotation;
}

Vector3 SceneObject::WorldScale() const {
  return m_Parent ? ScaleOf(LocalToWorld(), Rotation()) : m_LocalScale;
}

void SceneObject::SetLocalPosition(Vector3 position) {
  if (m_LocalPosition == position) return;
  SceneThread::Check();
  m_LocalPosition = position;
  PlacementChanged();
}

void SceneObject::SetLocalRotation(Quaternion rotation) {
  if (m_LocalRotation == rotation) return;
  SceneThread::Check();
  m_LocalRotation = rotation;
  PlacementChanged();
}

void SceneObject::SetLocalScale(Vector3 scale) {
  if (m_LocalScale == scale) return;
  SceneThread::Check();
  m_LocalScale = scale;
  PlacementChanged();
}

void SceneObject::SetPosition(Vector3 position) {
  // The fields of battles lie at the origin, and much flies over them.
  bool isFree = !m_Parent || m_Parent->LocalToWorld() == Matrix4(1);
  SetLocalPosition(isFree ? position : m_Parent->ToLocal(position));
}

void SceneObject::SetRotation(Quaternion rotation) {
  // The world rotation is the parent's times the local one, so the parent's inverse has to stand
  // on the left.
  SetLocalRotation(m_Parent ? glm::inverse(m_Parent->Rotation()) * rotation : rotation);
}

void SceneObject::TurnTowards(float degrees, float atMost) {
  Vector3 euler = LocalEuler();
  // The shorter way round: from 350 to 10 the difference is -340, which becomes 20, and with
  // atMost 5 the angle goes to 355. atMost must not be negative, since clamp needs its bounds in
  // order.
  float way = std::remainder(degrees - euler.z, 360.f);
  euler.z += std::clamp(way, -atMost, atMost);
  SetLocalEuler(euler);
}

}  // namespace engine
