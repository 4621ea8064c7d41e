#pragma once

#include <coroutine>
#include <exception>
#include <functional>
#include <utility>

namespace engine {

struct RoutineRun;

// Work of a component that goes on over many frames:
//
//   engine::Routine Door::open() {
//     _light.setActive(true);
//     co_await engine::seconds(0.5f);
//     co_await slide();                            // another routine, as part of this one
//     co_await engine::until([this] { return _isFree; });
//   }
//   ...
//   start(open());
//
// Keep `co_await` a statement of its own or the start value of a local, and let lambdas made
// inside capture only `this` and plain values: g++ 12 miscompiles anything else.
class [[nodiscard]] Routine {
 public:
  struct promise_type {
    RoutineRun* run = nullptr;
    std::coroutine_handle<promise_type> waiting;  // the routine that awaits this one
    std::exception_ptr error;

    Routine get_return_object() {
      return Routine(std::coroutine_handle<promise_type>::from_promise(*this));
    }
    std::suspend_always initial_suspend() noexcept { return {}; }
    struct End {
      bool await_ready() noexcept { return false; }
      std::coroutine_handle<> await_suspend(std::coroutine_handle<promise_type>) noexcept;
      void await_resume() noexcept {}
    };
    End final_suspend() noexcept { return {}; }
    void return_void() {}
    void unhandled_exception() { error = std::current_exception(); }
  };
  using Handle = std::coroutine_handle<promise_type>;

  Routine(Routine&& other) noexcept : _handle(std::exchange(other._handle, nullptr)) {}
  Routine& operator=(Routine&& other) noexcept {
    std::swap(_handle, other._handle);
    return *this;
  }
  ~Routine() {
    if (_handle) _handle.destroy();
  }

  Handle handle() const { return _handle; }

  // Awaited by another routine: starts at once, and the other goes on in the frame it ends.
  struct Part {
    Handle part;
    bool await_ready() const { return part.done(); }
    std::coroutine_handle<> await_suspend(Handle waiting);
    void await_resume() const {
      if (part.promise().error) std::rethrow_exception(part.promise().error);
    }
  };
  Part operator co_await() const { return Part{_handle}; }

 private:
  explicit Routine(Handle handle) : _handle(handle) {}
  Handle _handle;
};

// What a routine waits for.
struct Wait {
  enum class For { Frame, EndOfFrame, Seconds, Condition };
  For what = For::Frame;
  float seconds = 0;
  std::function<bool()> condition;

  bool await_ready() const { return what == For::Condition && condition(); }
  void await_suspend(Routine::Handle handle);
  void await_resume() const {}
};

inline Wait nextFrame() { return {}; }
inline Wait endOfFrame() { return {Wait::For::EndOfFrame, 0, {}}; }
inline Wait seconds(float count) { return {Wait::For::Seconds, count, {}}; }
inline Wait until(std::function<bool()> condition) {
  return {Wait::For::Condition, 0, std::move(condition)};
}

// Names a started routine or a delayed call, to stop it. Goes stale when that has ended.
struct RoutineId {
  std::uint64_t number = 0;
};

}  // namespace engine
