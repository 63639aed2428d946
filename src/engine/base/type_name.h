#pragma once

#include <string>
#include <typeinfo>

namespace plum {

/// A type's name as the source spells it, for messages.
std::string TypeName(const std::type_info& type);

} // namespace plum
