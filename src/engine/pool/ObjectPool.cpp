/*
 * Lends out copies of template objects and takes them back for later use. Spawn takes an idle copy
 * or makes one and records it in m_Spawned; Return removes the record and lets PutAway switch the
 * copy off and keep or destroy it. OnUpdate drops destroyed templates and then counts down the
 * delayed returns. Copies and templates can be destroyed from outside, so references are checked
 * before use.
 */
#include "engine/pool/ObjectPool.h"

#include "engine/core/Class.h"
#include "engine/core/Clock.h"
#include "engine/core/Console.h"
#include "engine/core/Static.h"
#include "engine/scene/Template.h"

namespace engine {

namespace {

// The entry of a pool that was destroyed stays behind with an empty reference, and Create treats
// such a name as free.
Static<std::map<std::string, Ref<ObjectPool>>> pools;
// Infinity stays infinite however much frame time is taken off, so a copy without a delay needs no
// special case in OnUpdate.
constexpr double Never = std::numeric_limits<double>::infinity();

}  // namespace

REGISTER(ObjectPool)

// --- Pools by name ---

ObjectPool* ObjectPool::Create(const std::string& name, SceneObject* parent) {
  Ref<ObjectPool>& place = (*pools)[name];
  if (place) throw DuplicateKey("there is a pool '" + name + "' already", "name");
  place = SceneObject::Create(name, parent)->Add<ObjectPool>();
  return place;
}

ObjectPool* ObjectPool::Find(const std::string& name) {
  auto found = pools->find(name);
  return found == pools->end() ? nullptr : found->second.Get();
}

void ObjectPool::DestroyAll() {
  // The map is emptied before the first pool is destroyed, so the names are free at once and
  // nothing can change the map during the loop.
  for (const auto& [name, pool] : std::exchange(*pools, {}))
    if (pool) Destroy(pool->Host());
}

// --- Templates ---

ObjectPool::Template* ObjectPool::FindTemplate(const SceneObject* original) {
  // Without the check of original, null would match a template that was destroyed but not yet
  // forgotten. The result points into the vector and holds only until templates are added or
  // erased.
  for (Template& known : m_Templates)
    if (original && known.Original == original) return &known;
  return nullptr;
}

// Copies in use are not touched; when they come back, PutAway finds no template and destroys them.
void ObjectPool::ForgetDestroyedTemplates() {
  for (const Template& known : m_Templates)
    if (!known.Original)
      for (const auto& copy : known.Idle) Destroy(copy);
  std::erase_if(m_Templates, [](const Template& known) { return !known.Original; });
}

bool ObjectPool::HasTemplate(const SceneObject* original) const {
  return const_cast<ObjectPool*>(this)->FindTemplate(original) != nullptr;
}

void ObjectPool::AddTemplate(const SceneObject* original, int madeAhead, int keptIdle) {
  if (!original) throw NullReference("the template for the pool '" + Name() + "' is missing");
  if (HasTemplate(original)) return;
  // The entry must exist before copies are put away, since PutAway destroys a copy whose template
  // it doesn't find. With madeAhead 2 and keptIdle 1, the second copy is destroyed at once.
  m_Templates.push_back({original, keptIdle, {}});
  for (int i = 0; i < madeAhead; ++i) PutAway(Instantiate(original, Host()), original);
}

// --- Copies ---

SceneObject* ObjectPool::Spawn(const SceneObject* original, SceneObject* parent) {
  if (!parent) parent = Host();
  SceneObject* copy = TakeIdle(original);
  if (!copy) return Remember(Instantiate(original, parent), original);
  copy->SetParent(parent, Keep::LocalPlacement);
  copy->SetLocalPosition(original->LocalPosition());
  copy->SetLocalRotation(original->LocalRotation());
  copy->SetLocalScale(original->LocalScale());
  // Switched on last, so that its hooks find the copy placed and recorded as spawned.
  Remember(copy, original)->SetActive(true);
  return copy;
}

SceneObject* ObjectPool::Spawn(const SceneObject* original, Vector3 position, Quaternion rotation) {
  SceneObject* copy = TakeIdle(original);
  if (!copy) {
    copy = Instantiate(original, position, rotation);
    copy->SetParent(Host());
    return Remember(copy, original);
  }
  // An idle copy already lies below the pool's object, where PutAway moved it, so no parent has to
  // be set.
  copy->SetLocalScale(original->LocalScale());
  copy->SetPosition(position);
  copy->SetRotation(rotation);
  Remember(copy, original)->SetActive(true);
  return copy;
}

// Adding the template first makes the lookup below certain to succeed, and throws for null. The
// copy put away last comes first; those destroyed while idle are skipped. Null tells Spawn to make
// a new one.
SceneObject* ObjectPool::TakeIdle(const SceneObject* original) {
  AddTemplate(original);
  auto& idle = FindTemplate(original)->Idle;
  while (!idle.empty()) {
    Ref<SceneObject> copy = idle.back();
    idle.pop_back();
    if (copy) return copy;
  }
  if (WritesLog) Console::Log("pool '" + Name() + "' makes another " + original->Name());
  return nullptr;
}

SceneObject* ObjectPool::Remember(SceneObject* copy, const SceneObject* original) {
  // Copies destroyed without being returned leave their records behind. They are swept out when
  // the limit is reached, and the limit then moves to twice the rest, but at least 100: with 80
  // left the next sweep comes at 160, with 30 left at 100.
  if (m_Spawned.Size() >= m_ManySpawned) {
    for (const auto& [id, known] : m_Spawned.Snapshot())
      if (!known.Object) m_Spawned.Remove(id);
    m_ManySpawned = std::max(100, m_Spawned.Size() * 2);
  }
  m_Spawned.Add(copy->ObjectId(), {copy, original, Never});
  return copy;
}

ObjectPool::Copy* ObjectPool::FindCopy(const SceneObject* object) {
  Copy* copy = object ? m_Spawned.Find(object->ObjectId()) : nullptr;
  return copy && copy->Object ? copy : nullptr;
}

void ObjectPool::Return(SceneObject* object) {
  Copy* copy = FindCopy(object);
  if (!copy) return;
  // Taken out before the record is removed, because copy points into the map.
  Ref<const SceneObject> original = copy->Original;
  m_Spawned.Remove(object->ObjectId());
  PutAway(object, original);
}

void ObjectPool::PutAway(SceneObject* copy, const SceneObject* original) {
  copy->SetActive(false);
  Template* known = FindTemplate(original);
  if (!known || static_cast<int>(known->Idle.size()) >= known->KeptIdle) return Destroy(copy);
  copy->SetParent(Host(), Keep::LocalPlacement);
  known->Idle.emplace_back(copy);
}

void ObjectPool::Return(SceneObject* object, float delay) {
  if (delay <= 0) return Return(object);
  Copy* copy = FindCopy(object);
  if (!copy) return;
  // A second call replaces the delay of the first.
  copy->SecondsLeft = delay;
  m_HasDelays = true;
}

void ObjectPool::OnUpdate() {
  ForgetDestroyedTemplates();
  if (!m_HasDelays) return;
  // Works on a list taken beforehand, because returning removes records from the map. Each copy is
  // looked up again, as an earlier return may have ended its use.
  std::vector<SceneObject*> copies = Spawned();
  for (size_t i = copies.size(); i-- > 0;)
    if (Copy* copy = FindCopy(copies[i]); copy && (copy->SecondsLeft -= Clock::FrameTime()) <= 0)
      Return(copies[i]);
}

void ObjectPool::ReturnAll() {
  std::vector<SceneObject*> copies = Spawned();
  // Idle copies are taken from the back, so returning backwards lets the copy spawned first be the
  // first one used again.
  for (size_t i = copies.size(); i-- > 0;) Return(copies[i]);
}

bool ObjectPool::IsSpawned(const SceneObject* copy) const {
  return const_cast<ObjectPool*>(this)->FindCopy(copy) != nullptr;
}

const SceneObject* ObjectPool::TemplateOf(const SceneObject* object) const {
  if (const Copy* copy = const_cast<ObjectPool*>(this)->FindCopy(object)) return copy->Original;
  for (const Template& known : m_Templates)
    if (std::find(known.Idle.begin(), known.Idle.end(), object) != known.Idle.end()) return known.Original;
  return nullptr;
}

std::vector<SceneObject*> ObjectPool::Spawned() const {
  std::vector<SceneObject*> copies;
  for (const auto& [id, copy] : m_Spawned)
    if (copy.Object) copies.push_back(copy.Object);
  return copies;
}

}  // namespace engine
