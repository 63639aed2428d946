/*
 * Binds the names in a FIELDS line to the members' addresses, and moves those members to and from
 * Json. Add builds the list, Read looks up a field for each JSON key, and Write follows the order
 * of the fields. The fields point into the record, so a FieldList must not be used after the
 * record is gone or has moved.
 */
#include "engine/data/fields.h"

#include "engine/base/log.h"

#include <algorithm>

namespace plum {

// With origin "a.json", the steps "list", 2 and "cost", and the reason "bad", the line is "a.json:
// list[2].cost: bad". An empty key marks a step by index.
void ReadContext::Fail(std::string_view reason) {
    std::string line(origin);
    for (size_t depth = 0; depth < path.size(); ++depth) {
        if (depth == 0 && !line.empty()) {
            line += ": ";
        }

        if (path[depth].key.empty()) {
            line += fmt::format("[{}]", path[depth].index);
        } else {
            line += fmt::format("{}{}", depth > 0 ? "." : "", path[depth].key);
        }
    }
    faults.push_back(fmt::format("{}{}{}", line, line.empty() ? "" : ": ", reason));
}

void ReadContext::LogFaults() const {
    for (const std::string& fault : faults) {
        LogError("{}", fault);
    }
}

ReadContext::Step::Step(ReadContext& reading, std::string_view key) : context(reading) {
    // Only a view of the key is kept, so its text must outlive the step.
    context.path.push_back({key});
}

ReadContext::Step::Step(ReadContext& reading, size_t index) : context(reading) {
    context.path.push_back({{}, index});
}

ReadContext::Step::~Step() {
    context.path.pop_back();
}

void FieldList::Add(std::string_view names, std::initializer_list<Field> members) {
    // A popup's opening comes here thousands of times, hence one allocation and no general text functions.
    constexpr size_t kUsualMostFields = 32;
    fields.reserve(std::max(fields.size() + members.size(), kUsualMostFields));

    const auto isGap = [](char letter) { return letter == ',' || letter == ' '; };
    auto end = names.begin();
    for (Field field : members) {
        // For "type, value" the first pass yields "type" and the second skips ", " and yields
        // "value". Names and members are matched by position alone, so the macro's arguments must
        // be plain member names.
        const auto begin = std::find_if_not(end, names.end(), isGap);
        end = std::find_if(begin, names.end(), isGap);
        field.name = {begin, end};
        fields.push_back(field);
    }
}

void FieldList::Read(const Json& json, ReadContext& context) const {
    if (!ExpectKind(json, Json::Kind::Map, context)) {
        return;
    }

    for (const auto& [key, value] : json.Members()) {
        const ReadContext::Step step(context, key);
        // The first match wins, so a class's own field comes before one of the same name in its
        // base.
        const auto field = std::ranges::find(fields, key, &Field::name);
        if (field == fields.end()) {
            if (context.mode == ReadContext::Mode::Strict) {
                context.Fail("there is no such field");
            }
        } else if (!value.IsNull()) {
            field->read(field->value, value, context);
        }
    }
}

Json FieldList::Write(WriteOptions options) const {
    Json::Map members;
    members.reserve(fields.size());
    for (const Field& field : fields) {
        // ToJson also gives null for a type whose codec has no Write, so such a member is read but
        // not stored.
        if (Json value = field.write(field.value, options); !value.IsNull()) {
            members.emplace_back(field.name, std::move(value));
        }
    }
    return members;
}

} // namespace plum
