#include "foundation/TransformExtensions.h"

#include "engine/ui/Layout.h"

namespace game {

using engine::Ref;
using engine::SceneObject;
using engine::Vector3;

namespace {

Vector3 With(Vector3 vector, int axis, float value) {
  vector[axis] = value;
  return vector;
}

}  // namespace

void TransformExtensions::DestroyAllChildren(SceneObject* object, When when) {
  // The hooks of one child may end another.
  std::vector<Ref<SceneObject>> children(object->Children().begin(), object->Children().end());
  for (const Ref<SceneObject>& child : children) {
    if (!child) continue;
    child->SetParent(nullptr);
    when == When::Now ? engine::DestroyNow(child) : engine::Destroy(child);
  }
}

SceneObject* TransformExtensions::FindChildRecursive(const SceneObject* parent, std::string_view name) {
  if (SceneObject* child = parent->Find(name)) return child;
  for (SceneObject* child : parent->Children())
    if (SceneObject* found = FindChildRecursive(child, name)) return found;
  return nullptr;
}

void TransformExtensions::ForceChildLayoutUpdates(SceneObject* object, engine::Include include) {
  for (auto* layout : object->GetAllInTree<engine::ui::Layout>(include)) layout->Reposition();
}

void TransformExtensions::MarkChildLayoutsForRebuild(SceneObject* object, engine::Include include) {
  for (auto* layout : object->GetAllInTree<engine::ui::Layout>(include)) layout->RepositionLater();
}

SceneObject* TransformExtensions::Set(SceneObject* object, const SceneObject* reference) {
  object->SetPosition(reference->Position());
  object->SetRotation(reference->Rotation());
  object->SetLocalScale(reference->LocalScale());
  return object;
}

SceneObject* TransformExtensions::SetLocalScale(SceneObject* object, float allAxes) {
  object->SetLocalScale(Vector3(allAxes));
  return object;
}

SceneObject* TransformExtensions::CorrectNegativeScale(SceneObject* object) {
  Vector3 scale = object->LocalScale(), inWorld = object->WorldScale();
  for (int axis = 0; axis < 3; ++axis)
    if (inWorld[axis] < 0) scale[axis] = -scale[axis];
  object->SetLocalScale(scale);
  return object;
}

SceneObject* TransformExtensions::SetPosition(SceneObject* object, int axis, float value) {
  object->SetPosition(With(object->Position(), axis, value));
  return object;
}

SceneObject* TransformExtensions::SetLocalPosition(SceneObject* object, int axis, float value) {
  object->SetLocalPosition(With(object->LocalPosition(), axis, value));
  return object;
}

SceneObject* TransformExtensions::SetEuler(SceneObject* object, int axis, float value) {
  object->SetEuler(With(object->Euler(), axis, value));
  return object;
}

SceneObject* TransformExtensions::SetLocalEuler(SceneObject* object, int axis, float value) {
  object->SetLocalEuler(With(object->LocalEuler(), axis, value));
  return object;
}

}  // namespace game
