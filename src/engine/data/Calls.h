#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/data/ReadValue.h"

namespace engine {

// A call that content names:
//   { "do": "Animator.play", "with": "open", "to": "../Curtain" }
// `to` is a path to an object, by default the one that holds the call. `with` is the constant
// argument; without it the method gets the value that comes with the event, if it takes one.
class AuthoredCall {
 public:
  void read(const Value&, const ValueKind* given, Reader&);

  // Calls the method on `target`'s component. Nothing happens where that component is missing.
  void invoke(SceneObject& target, const void* given = nullptr) const;

  const std::string& path() const { return _path; }
  const Type& type() const { return *_type; }
  std::string_view method() const { return _method->name; }

 private:
  std::string _path;
  const Type* _type = nullptr;   // of the component, or of SceneObject
  const Type* _owner = nullptr;  // the base that has the method
  const Type::Method* _method = nullptr;
  std::shared_ptr<const void> _argument;
};

class CallList {
 public:
  static constexpr auto told = "calls";

  bool isEmpty() const { return _calls.empty(); }

 protected:
  void read(const Value&, const ValueKind* given, Reader&);
  void invoke(const void* given) const;

 private:
  struct Bound {
    AuthoredCall call;
    Ref<SceneObject> target;
  };
  std::vector<Bound> _calls;
};

// The calls that an event of a component makes, in order; a field of it. `Calls<float>` hands on
// a number, as a slider does.
template <class... Given>
class Calls : public CallList {
 public:
  static_assert(sizeof...(Given) <= 1);

  void read(const Value& from, Reader& reader) {
    if constexpr (sizeof...(Given) == 1) {
      CallList::read(from, &valueKind<Given...>(), reader);
    } else {
      CallList::read(from, nullptr, reader);
    }
  }

  void operator()(const Given&... given) const {
    if constexpr (sizeof...(Given) == 1) {
      invoke((&given, ...));
    } else {
      invoke(nullptr);
    }
  }
};

}  // namespace engine
