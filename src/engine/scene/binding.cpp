#include "engine/scene/binding.h"

#include "engine/base/text.h"
#include "engine/base/type_name.h"

#include <fmt/format.h>

#include <stdexcept>
#include <typeindex>
#include <unordered_map>

namespace plum {
namespace {

struct Registry {
    std::unordered_map<std::string_view, ComponentType> byName;
    std::unordered_map<std::type_index, const ComponentType*> byType;
};

Registry& ComponentTypes() {
    static Registry registry;
    return registry;
}

/// Parses "Name" or "Name(argument)". An argument that is not JSON is taken as text, so it needs no quotes.
std::pair<std::string_view, Json> ParseCall(std::string_view text) {
    const size_t open = text.find('(');
    if (open == std::string_view::npos || !text.ends_with(')')) {
        return {text, Json()};
    }

    const std::string_view argument = Trim(text.substr(open + 1, text.size() - open - 2));
    return {text.substr(0, open), Json::Parse(argument).value_or(std::string(argument))};
}

} // namespace

void Action::operator()() const {
    if (call) {
        // A copy: the handler may bind this action again.
        std::function<void()>{call}();
    }
}

const HandlerList::Binder* HandlerList::Find(std::string_view name) const {
    for (const auto& [handler, binder] : binders) {
        if (handler == name) {
            return &binder;
        }
    }
    return nullptr;
}

void HandlerList::AddBinder(std::string_view name, Binder binder) {
    binders.emplace_back(name, std::move(binder));
}

void AddComponentType(ComponentType type) {
    Registry& registry = ComponentTypes();
    const std::string_view name = type.name;
    const auto [entry, isNew] = registry.byName.emplace(name, std::move(type));
    if (!isNew) {
        throw std::logic_error(fmt::format("two components are registered as {}", name));
    }
    registry.byType[*entry->second.type] = &entry->second;
}

const ComponentType* FindComponentType(std::string_view name) {
    const auto entry = ComponentTypes().byName.find(name);
    return entry != ComponentTypes().byName.end() ? &entry->second : nullptr;
}

const ComponentType* FindComponentType(const Component& component) {
    const auto entry = ComponentTypes().byType.find(typeid(component));
    return entry != ComponentTypes().byType.end() ? entry->second : nullptr;
}

SceneObject* ResolveReference(const Json& json, ReadContext& context) {
    if (!ExpectKind(json, Json::Kind::Text, context) || json.AsText().empty()) {
        return nullptr;
    }

    const std::string& path = json.AsText();
    if (path == ".") {
        return context.object;
    }

    for (SceneObject* scope = context.object; scope; scope = scope->Parent()) {
        if (SceneObject* match = scope->Find(path)) {
            return match;
        }
        if (scope->name == path) {
            return scope;
        }
    }

    SceneObject* match = FindObject(path);
    if (!match) {
        context.Fail(fmt::format("there is no object \"{}\"", path));
    }
    return match;
}

void FailMissingComponent(const SceneObject& object, const std::type_info& type, ReadContext& context) {
    context.Fail(fmt::format("{} has no {}", object.Path(), TypeName(type)));
}

void Codec<Action>::Read(Action& value, const Json& json, ReadContext& context) {
    if (!ExpectKind(json, Json::Kind::Text, context) || json.AsText().empty()) {
        return;
    }

    const auto [name, argument] = ParseCall(json.AsText());
    for (const SceneObject* object = context.object; object; object = object->Parent()) {
        for (const auto& component : object->Components()) {
            const ComponentType* type = FindComponentType(*component);
            if (const HandlerList::Binder* bind = type ? type->handlers.Find(name) : nullptr) {
                value = Action(WhileAlive(component.get(), (*bind)(component.get(), argument, context)));
                return;
            }
        }
    }
    context.Fail(fmt::format("no component here or above has a handler {}", name));
}

} // namespace plum
