#pragma once

#include "engine/base/per_game.h"
#include "engine/scene/binding.h"
#include "engine/scene/prefab.h"

namespace plum {

/// A plain object, made on first use, that lasts as long as the game.
template <class T>
class Singleton {
public:
    static T& Instance() { return PerGame<T>(); }
};

namespace Decor {
template <class T>
using Singleton = plum::Singleton<T>;
}

/// Names an object that was made for one component after that component's type.
void NameAfterComponent(Component& component);

/// The one component of its type: found in the scene, or made on first use. If `T` declares
/// `static constexpr auto kPrefab`, it is made from that prefab, so that it comes with its settings.
template <class T>
class SceneSingleton : public Component {
public:
    static T& Instance() {
        Ref<T>& instance = PerGame<Holder>().instance;
        if (!instance) {
            instance = FindActive();
        }
        if (!instance) {
            instance = Make();
        }
        return *instance;
    }

    /// The instance if there is one; never makes it.
    static T* Existing() { return PerGame<Holder>().instance; }

protected:
    /// False for a second copy, whose own hooks should then do nothing.
    bool IsInstance() const { return Existing() == this; }

    void BecomeInstance() { PerGame<Holder>().instance = static_cast<T*>(this); }

private:
    struct Holder {
        Ref<T> instance;
    };

    static T* FindActive() {
        for (const SceneObject* root : RootObjects()) {
            for (T* candidate : root->GetComponentsInChildren<T>()) {
                if (candidate->Owner()->IsActive() && !candidate->Owner()->IsDoomed()) {
                    return candidate;
                }
            }
        }
        return nullptr;
    }

    static T* Make() {
        if constexpr (requires { T::kPrefab; }) {
            if (T* made = Instantiate<T>(T::kPrefab)) {
                return made;
            }
        }

        T* made = SceneObject::Create("")->AddComponent<T>();
        NameAfterComponent(*made);
        return made;
    }
};

/// The one component of its type in the scene that is loaded. It is never made on demand: `Instance()` is
/// null while the scene has none. A subclass with an `OnLoaded` of its own calls this one first.
template <class T, class Base = Component>
class OptionalSingleton : public Base {
public:
    static T* Instance() { return PerGame<Holder>().instance; }

protected:
    using Base::Base;

    void OnLoaded() override { PerGame<Holder>().instance = static_cast<T*>(this); }

private:
    struct Holder {
        Ref<T> instance;
    };
};

namespace pandrel {
/// Ends with its scene.
template <class T>
using Singleton = SceneSingleton<T>;
} // namespace pandrel

/// A scene singleton that survives scene changes and destroys any second copy. A subclass with an `OnCreate`
/// of its own calls this one first, and goes on only if `IsInstance()`.
template <class T>
class ComponentSingleton : public SceneSingleton<T> {
protected:
    void OnCreate() override {
        if (!this->Existing()) {
            this->BecomeInstance();
            this->Owner()->KeepAcrossScenes();
        } else if (!this->IsInstance()) {
            this->Owner()->Destroy();
        }
    }
};

/// A `ComponentSingleton` that tells whether it is still there, so that code which runs while the game ends
/// does not bring it back.
template <class T>
class FlaggedComponentSingleton : public ComponentSingleton<T> {
public:
    static bool IsInstanceExisting() { return PerGame<Flags>().existing; }

    static bool IsInstanceDestroyed() { return PerGame<Flags>().destroyed; }

protected:
    void OnCreate() override {
        ComponentSingleton<T>::OnCreate();
        if (this->IsInstance()) {
            PerGame<Flags>() = {.existing = true, .destroyed = false};
        }
    }

    void OnDestroy() override {
        if (this->IsInstance()) {
            PerGame<Flags>() = {.existing = false, .destroyed = true};
        }
    }

private:
    struct Flags {
        bool existing = false;
        bool destroyed = false;
    };
};

} // namespace plum
