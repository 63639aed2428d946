#include "engine/base/type_name.h"

#include "engine/base/text.h"

#include <cxxabi.h>

#include <cstdlib>

namespace plum {

std::string TypeName(const std::type_info& type) {
    char* readable = abi::__cxa_demangle(type.name(), nullptr, nullptr, nullptr);
    const std::string name = ReplaceAll(readable ? readable : type.name(), "plum::", "");
    std::free(readable);
    return name;
}

} // namespace plum
