/*
 * Names a component's object after its registered type, or "Singleton" without one.
 */
#include "core/singleton.h"

namespace plum {

void NameAfterComponent(Component& component) {
    const ComponentType* type = FindComponentType(component);
    component.Owner()->name = type ? type->name : "Singleton";
}

} // namespace plum
