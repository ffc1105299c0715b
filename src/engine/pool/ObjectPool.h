#pragma once

#include <climits>
#include <vector>

#include "engine/core/OrderedMap.h"
#include "engine/scene/Component.h"

namespace engine {

// Keeps copies of templates that are made and thrown away by the dozen: units, effects, texts.
//   ObjectPool* pool = ObjectPool::Create("_pool_units");
//   SceneObject* unit = pool->Spawn(soldier, battlefield);
//   pool->Return(unit);
// A copy that is used again is switched on and off; its created and start hooks do not run again. Idle copies
// go with their template. The pools of a battle stand below its object.
class ObjectPool : public Component {
 public:
  // --- Pools by name ---
  // A name that is taken throws DuplicateKey.
  static ObjectPool* Create(const std::string& name, SceneObject* parent = nullptr);
  static ObjectPool* Find(const std::string& name);
  static void DestroyAll();

  // --- Templates ---
  // Makes copies ahead, and sets how many idle ones are kept. A template that is there is left as it is.
  // One that Spawn meets first gets no copies ahead, and all are kept.
  void AddTemplate(const SceneObject* original, int madeAhead = 0, int keptIdle = INT_MAX);
  bool HasTemplate(const SceneObject* original) const;

  // --- Copies ---
  // With the local placement and scale of the template; without a parent, below the pool's object.
  SceneObject* Spawn(const SceneObject* original, SceneObject* parent = nullptr);
  SceneObject* Spawn(const SceneObject* original, Vector3 position, Quaternion rotation = NoRotation);

  // An object that this pool did not spawn is left alone.
  void Return(SceneObject* copy);
  // After so many seconds of game time, unless it is returned before.
  void Return(SceneObject* copy, float delay);
  void ReturnAll();

  bool IsSpawned(const SceneObject* copy) const;
  // Also of a copy that was returned; none for what this pool did not make.
  const SceneObject* TemplateOf(const SceneObject* copy) const;
  // In the order in which they were spawned.
  std::vector<SceneObject*> Spawned() const;

  // Whether it tells the console when it has to make another copy.
  bool WritesLog = true;
  FIELDS(Component, WritesLog)

  void OnUpdate() override;

 private:
  struct Template {
    Ref<const SceneObject> Original;
    int KeptIdle;
    std::vector<Ref<SceneObject>> Idle;
  };
  struct Copy {
    Ref<SceneObject> Object;
    Ref<const SceneObject> Original;
    double SecondsLeft;  // of game time, until it returns
  };
  Template* FindTemplate(const SceneObject* original);
  void ForgetDestroyedTemplates();
  SceneObject* TakeIdle(const SceneObject* original);
  SceneObject* Remember(SceneObject* copy, const SceneObject* original);
  Copy* FindCopy(const SceneObject* object);
  void PutAway(SceneObject* copy, const SceneObject* original);

  std::vector<Template> m_Templates;
  OrderedMap<int, Copy> m_Spawned;  // by object id
  int m_ManySpawned = 100;          // from so many on it forgets those that were destroyed
  bool m_HasDelays = false;         // some copy returns after a while
};

}  // namespace engine
