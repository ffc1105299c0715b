#pragma once

#include <typeinfo>

#include "engine/core/Exceptions.h"

namespace game {

// Broken data, or a part of the program that should be there and is not.
struct VexloException : engine::Exception {
  using Exception::Exception;
};

// Objects of the whole program, found by their interface:
//   ServiceLocator::GetService<IStepRoutineService>()->Process(ShowLater());
class ServiceLocator {
 public:
  // Replaces an earlier one. The service must stay until it is unregistered or replaced.
  template <class T>
  static void Register(T* service) {
    Set(typeid(T), service);
  }
  template <class T>
  static void Unregister() {
    Remove(typeid(T));
  }
  template <class T>
  static bool Exists() {
    return Find(typeid(T)) != nullptr;
  }
  // Throws VexloException when there is none.
  template <class T>
  static T* GetService() {
    return static_cast<T*>(Get(typeid(T)));
  }
  template <class T>
  static T* FindService() {
    return static_cast<T*>(Find(typeid(T)));
  }
  static void CleanUpServices();

 private:
  static void Set(const std::type_info& type, void* service);
  static void Remove(const std::type_info& type);
  static void* Find(const std::type_info& type);
  static void* Get(const std::type_info& type);
};

}  // namespace game
