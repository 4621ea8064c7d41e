#pragma once

#include <cstdint>
#include <type_traits>

namespace engine {

// Names one life: a place in the table of lives and the count of those that held it before.
struct LifeKey {
  std::uint32_t place = 0;  // 0 is never alive
  std::uint32_t generation = 0;

  bool isAlive() const { return generations[place] == generation; }
  friend bool operator==(const LifeKey&, const LifeKey&) = default;

  static constinit std::uint32_t* generations;
};

// Anything that references and delegates may outlive: scene objects, components, and every plain
// class that listens to something.
class Living {
 public:
  Living();
  Living(const Living&) : Living() {}
  Living& operator=(const Living&) { return *this; }
  virtual ~Living() { endLife(); }

  LifeKey lifeKey() const { return _key; }

 protected:
  void endLife();  // every reference reads as none from here on; a second call does nothing

 private:
  LifeKey _key;
};

// Refers to something living without keeping it. Reads as none once that is destroyed.
template <class T>
class Ref {
 public:
  Ref() = default;
  Ref(std::nullptr_t) {}
  Ref(T* target) : _target(target) {
    if (target) _key = static_cast<const Living&>(dynamic_cast<const Living&>(*target)).lifeKey();
  }
  template <class Derived>
    requires(!std::is_same_v<Derived, T> && std::is_convertible_v<Derived*, T*>)
  Ref(const Ref<Derived>& other) : Ref(other.get()) {}

  T* get() const { return _key.isAlive() ? _target : nullptr; }
  T* operator->() const { return get(); }
  T& operator*() const { return *get(); }
  explicit operator bool() const { return _key.isAlive(); }

  // Two references to nothing, or to things destroyed, are equal.
  friend bool operator==(const Ref& a, const Ref& b) { return a.get() == b.get(); }
  friend bool operator==(const Ref& a, const T* b) { return a.get() == b; }

 private:
  T* _target = nullptr;
  LifeKey _key;
};

}  // namespace engine
