#include "engine/base/enum_names.h"

#include "engine/base/text.h"

#include <algorithm>
#include <stdexcept>

namespace plum {

EnumTable::EnumTable(std::string_view declaration) {
    int next = 0;
    for (const std::string_view entry : Split(declaration, ',')) {
        const size_t equals = entry.find('=');
        const std::string_view name = Trim(entry.substr(0, equals));
        if (name.empty()) {
            continue;
        }

        if (equals != std::string_view::npos) {
            const std::optional<int> value = ParseInt(entry.substr(equals + 1));
            if (!value) {
                throw std::logic_error("the value of " + std::string(name) +
                                       " must be a plain decimal number");
            }
            next = *value;
        }
        members.push_back({name, next++});
    }
}

std::string EnumTable::NameOf(int value) const {
    const auto member = std::ranges::find(members, value, &Member::value);
    return member != members.end() ? std::string(member->name) : std::to_string(value);
}

std::optional<int> EnumTable::ValueOf(std::string_view name) const {
    const auto member = std::ranges::find(members, name, &Member::name);
    return member != members.end() ? std::optional(member->value) : std::nullopt;
}

} // namespace plum
