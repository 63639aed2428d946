#pragma once

// What lets scenes and prefabs name components, refer to objects and call methods.

#include "engine/data/fields.h"
#include "engine/scene/scene_object.h"

#include <functional>
#include <memory>
#include <string>
#include <tuple>
#include <typeinfo>

/// Lets scenes and prefabs use a component by name. Put it in the source file, inside `namespace plum`.
#define REGISTER_COMPONENT(Type)                                                                             \
    static const bool PLUM_JOIN(kRegistered, __COUNTER__) = ::plum::RegisterComponent<Type>(#Type)

/// Lists the methods that data may bind to an `Action`, as in `"onClick": "OnBoosterPressed(2)"`:
///
///     HANDLERS(OnPlayPressed, OnBoosterPressed);
///
/// A handler takes no argument, or one that a field list could read. It must not be overloaded.
#define HANDLERS(...)                                                                                        \
    template <class Self>                                                                                    \
    static void ListHandlers(::plum::HandlerList& list) {                                                    \
        PLUM_FOR_EACH(PLUM_ADD_HANDLER, __VA_ARGS__)                                                         \
    }                                                                                                        \
    friend struct ::plum::HandlerAccess

/// As `HANDLERS`, followed by those of the base class.
#define HANDLERS_EXTENDING(Base, ...)                                                                        \
    template <class Self>                                                                                    \
    static void ListHandlers(::plum::HandlerList& list) {                                                    \
        PLUM_FOR_EACH(PLUM_ADD_HANDLER, __VA_ARGS__)                                                         \
        ::plum::HandlerAccess::List<Base>(list);                                                             \
    }                                                                                                        \
    friend struct ::plum::HandlerAccess

#define PLUM_ADD_HANDLER(Name) list.Add(#Name, &Self::Name);
#define PLUM_JOIN(a, b) PLUM_JOIN_EXPANDED(a, b)
#define PLUM_JOIN_EXPANDED(a, b) a##b

// Applies a macro to each of up to 64 arguments: every rescan lets the step unfold once more.
#define PLUM_FOR_EACH(apply, ...) PLUM_RESCAN(PLUM_FOR_EACH_STEP(apply, __VA_ARGS__))
#define PLUM_FOR_EACH_STEP(apply, first, ...)                                                                \
    apply(first) __VA_OPT__(PLUM_FOR_EACH_AGAIN PLUM_PARENTHESES(apply, __VA_ARGS__))
#define PLUM_FOR_EACH_AGAIN() PLUM_FOR_EACH_STEP
#define PLUM_PARENTHESES ()
#define PLUM_RESCAN(...) PLUM_RESCAN_16(PLUM_RESCAN_16(PLUM_RESCAN_16(PLUM_RESCAN_16(__VA_ARGS__))))
#define PLUM_RESCAN_16(...) PLUM_RESCAN_4(PLUM_RESCAN_4(PLUM_RESCAN_4(PLUM_RESCAN_4(__VA_ARGS__))))
#define PLUM_RESCAN_4(...) PLUM_RESCAN_1(PLUM_RESCAN_1(PLUM_RESCAN_1(PLUM_RESCAN_1(__VA_ARGS__))))
#define PLUM_RESCAN_1(...) __VA_ARGS__

namespace plum {

/// A call that is bound in a prefab by a handler's name. It goes to the nearest component, on this object or
/// above, that has such a handler. It does nothing if unbound, or once that component is destroyed.
class Action {
public:
    Action() = default;

    explicit Action(std::function<void()> bound) : call(std::move(bound)) {}

    explicit operator bool() const { return static_cast<bool>(call); }

    void operator()() const;

private:
    std::function<void()> call;
};

/// The handlers of one component type.
class HandlerList {
public:
    /// Makes the call for one component from the argument written in the data.
    using Binder = std::function<std::function<void()>(Component*, const Json& argument, ReadContext&)>;

    template <class Class, class Result>
    void Add(std::string_view name, Result (Class::*method)()) {
        AddBinder(name, [method](Component* component, const Json&, ReadContext&) {
            return [method, self = static_cast<Class*>(component)] { (self->*method)(); };
        });
    }

    template <class Class, class Result, class Parameter>
    void Add(std::string_view name, Result (Class::*method)(Parameter)) {
        AddBinder(name, [method](Component* component, const Json& argument, ReadContext& context) {
            std::decay_t<Parameter> value{};
            Codec<std::decay_t<Parameter>>::Read(value, argument, context);
            return [method, self = static_cast<Class*>(component), value] { (self->*method)(value); };
        });
    }

    const Binder* Find(std::string_view name) const;

private:
    void AddBinder(std::string_view name, Binder binder);

    std::vector<std::pair<std::string_view, Binder>> binders;
};

/// A friend of every type that has `HANDLERS`, so the macro may be in a private section.
struct HandlerAccess {
    template <class T>
    static void List(HandlerList& list) {
        if constexpr (requires { T::template ListHandlers<T>(list); }) {
            T::template ListHandlers<T>(list);
        }
    }
};

/// What the engine knows of a registered component type.
struct ComponentType {
    std::string_view name;
    const std::type_info* type = nullptr;
    std::unique_ptr<Component> (*create)() = nullptr;
    FieldList (*fields)(Component&) = nullptr;
    HandlerList handlers;
};

void AddComponentType(ComponentType type);
const ComponentType* FindComponentType(std::string_view name);
const ComponentType* FindComponentType(const Component& component);

template <class T>
bool RegisterComponent(std::string_view name) {
    ComponentType type{name, &typeid(T)};
    type.create = []() -> std::unique_ptr<Component> { return std::make_unique<T>(); };
    type.fields = []([[maybe_unused]] Component& component) {
        if constexpr (Record<T>) {
            return FieldsOf(static_cast<T&>(component));
        } else {
            return FieldList();
        }
    };
    HandlerAccess::List<T>(type.handlers);
    AddComponentType(std::move(type));
    return true;
}

/// Finds the object that `json` names: first among the descendants of the object being read, then among those
/// of each ancestor. "." is the object itself. Records a fault and returns null if there is none.
SceneObject* ResolveReference(const Json& json, ReadContext& context);
void FailMissingComponent(const SceneObject& object, const std::type_info& type, ReadContext& context);

/// In data a reference is the name of an object; for a component, of the object that carries it.
template <class T>
struct Codec<Ref<T>> {
    static void Read(Ref<T>& value, const Json& json, ReadContext& context) {
        SceneObject* object = ResolveReference(json, context);
        if constexpr (std::is_same_v<T, SceneObject>) {
            value = object;
        } else if (object) {
            value = object->GetComponent<T>();
            if (!value) {
                FailMissingComponent(*object, typeid(T), context);
            }
        }
    }
};

template <>
struct Codec<Action> {
    static void Read(Action& value, const Json& json, ReadContext& context);
};

} // namespace plum
