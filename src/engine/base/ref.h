#pragma once

#include <cstddef>
#include <utility>

namespace plum {

/// The control block that an object shares with its `Ref`s: whether it is alive, and a reference count.
struct LifeMark {
    int holders = 1;
    bool alive = true;
};

/// Anything a `Ref` can refer to: objects, components, and plain classes that own listeners or tweens.
class Object {
public:
    Object() = default;
    Object(const Object&) = delete;
    Object& operator=(const Object&) = delete;
    virtual ~Object();

protected:
    /// From now on every `Ref` to this object is null.
    void EndLife() { life->alive = false; }

private:
    template <class T>
    friend class Ref;

    LifeMark* life = new LifeMark;
};

void FreeLifeMark(LifeMark* life);
[[noreturn]] void ThrowEmptyRef();

/// A weak pointer that becomes null when its object is destroyed.
///
/// Use it for every pointer that is kept beyond the current call. It converts to `T*`, so it is tested,
/// compared and passed like one. Dereferencing a null `Ref` throws, which ends the current handler but not
/// the game.
template <class T>
class Ref {
public:
    Ref() = default;

    Ref(std::nullptr_t) {}

    Ref(T* target) : object(target), life(target ? static_cast<const Object*>(target)->life : nullptr) {
        Hold();
    }

    Ref(const Ref& other) : object(other.object), life(other.life) { Hold(); }

    Ref(Ref&& other) noexcept
        : object(std::exchange(other.object, nullptr)), life(std::exchange(other.life, nullptr)) {}

    ~Ref() {
        if (life && --life->holders == 0) {
            FreeLifeMark(life);
        }
    }

    Ref& operator=(Ref other) noexcept {
        std::swap(object, other.object);
        std::swap(life, other.life);
        return *this;
    }

    T* Get() const { return life && life->alive ? object : nullptr; }

    operator T*() const { return Get(); }

    T* operator->() const {
        T* target = Get();
        if (!target) {
            ThrowEmptyRef();
        }
        return target;
    }

    T& operator*() const { return *operator->(); }

    /// True if it referred to an object that has since been destroyed.
    bool Expired() const { return life && !life->alive; }

private:
    void Hold() {
        if (life) {
            ++life->holders;
        }
    }

    T* object = nullptr;
    LifeMark* life = nullptr;
};

/// Wraps a callback so that it does nothing once `owner` is gone: for answers that may come late.
template <class Call>
auto WhileAlive(const Object* owner, Call call) {
    return [alive = Ref<const Object>(owner), call = std::move(call)](auto&&... args) {
        if (alive) {
            call(std::forward<decltype(args)>(args)...);
        }
    };
}

} // namespace plum
