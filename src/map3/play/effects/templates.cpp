/*
 * Builds scene objects from template rows. The table reads every file of the folder when it is
 * made, and files each row under its filled-in name, once for each map in its "each" list. The
 * first build of a name flattens the row into a prefab node and keeps it in the entry, so later
 * builds only copy that node.
 */
#include "map3/play/effects/templates.h"

#include "engine/base/log.h"
#include "engine/base/text.h"
#include "engine/data/resources.h"
#include "engine/scene/prefab_builder.h"

#include <map>

namespace plum {

namespace {

constexpr std::string_view kTemplateFolder = "data/map3/templates";
constexpr std::string_view kTemplateLists = "data/map3/template_lists";

/// A text that is nothing but one "{name}" becomes that value, which may be a number or a list.
Json FilledText(std::string text, const Json::Map& values) {
    for (const auto& [name, value] : values) {
        const std::string placeholder = "{" + name + "}";
        // Returning the value itself keeps its type: with n = 3, "{n}" becomes the number 3, but
        // "x{n}" becomes the text "x3".
        if (text == placeholder) {
            return value;
        }
        if (text.find(placeholder) != std::string::npos) {
            text = ReplaceAll(text, placeholder, value.IsText() ? value.AsText() : value.Dump());
        }
    }
    return text;
}

/// A copy in which every placeholder that `values` knows is replaced.
Json Filled(const Json& json, const Json::Map& values) {
    if (json.IsText() && json.AsText().find('{') != std::string::npos) {
        return FilledText(json.AsText(), values);
    }
    if (json.IsList()) {
        Json::List items;
        for (const Json& item : json.Items()) {
            items.push_back(Filled(item, values));
        }
        return items;
    }
    if (json.IsMap()) {
        Json::Map members;
        // Only values are filled; keys stay as they are. Unknown placeholders also stay, which
        // lets a later pass fill them.
        for (const auto& [key, member] : json.Members()) {
            members.emplace_back(key, Filled(member, values));
        }
        return members;
    }
    return json;
}

/// The row as a plain prefab node.
Json NodeOfRow(Json row) {
    if (const Json art = row["art"]; !art.IsNull()) {
        Json child = art.IsText() ? Json(Json::Map{{"style", art}}) : art;
        child.Set("name", "Art");
        // The node's own scale is multiplied in: 0.5 gives about 47.2 instead of 94.4.
        child.Set("scale", kMapArtScale * (art.Find("scale") ? art["scale"].AsReal() : 1));

        Json children = row["children"];
        children.Append(std::move(child));
        row.Set("children", std::move(children));
    }
    // These keys mean something only to templates, so they go before the prefab library sees the
    // node.
    for (const char* key : {"each", "with", "art", "pool", "prepared"}) {
        row.Erase(key);
    }
    return row;
}

/// All templates by name. A row is flattened when its first copy is built.
class TemplateTable {
public:
    struct Entry {
        Json::Map values;
        // Points into the loaded JSON, which must therefore outlive the table.
        const Json* row = nullptr;
        PrefabLibrary::Node node;
    };

    TemplateTable() {
        for (const std::string& file : resources::List(kTemplateFolder)) {
            for (const Json& row : resources::LoadJson(fmt::format("{}/{}", kTemplateFolder, file)).Items()) {
                AddRow(row);
            }
        }
    }

    std::map<std::string, Entry, std::less<>> entries;

private:
    void AddRow(const Json& row) {
        const Json& each = row["each"];
        if (each.IsNull()) {
            Add(row, {});
            return;
        }

        const Json& list = each.IsText() ? resources::LoadJson(kTemplateLists)[each.AsText()] : each;
        if (list.Items().empty()) {
            LogError("The template {} has no list to run through", row["name"].AsText());
        }
        for (const Json& values : list.Items()) {
            Add(row, values.Members());
        }
    }

    void Add(const Json& row, Json::Map values) {
        // The name must be filled before `values` is moved into the entry. It sees only the values
        // from "each", not those from "with".
        const std::string name = Filled(row["name"], values).AsText();
        // The first template of a name wins; a second is logged and dropped.
        if (!entries.try_emplace(name, Entry{std::move(values), &row, nullptr}).second) {
            LogError("The template {} exists twice", name);
        }
    }
};

PrefabLibrary::Node FlattenRow(const TemplateTable::Entry& entry, std::string_view origin) {
    const Json row = Filled(*entry.row, entry.values);
    // The row was filled first, so a "with" value may itself use "each" values: with color = red,
    // "board/bomb_{color}" is already "board/bomb_red" here. These come first in the list, so they
    // win over an "each" value of the same name.
    Json::Map values = row["with"].Members();
    values.insert(values.end(), entry.values.begin(), entry.values.end());

    const Json flat = PrefabLibrary::Current().Flatten(NodeOfRow(row), origin);
    // A second pass is needed because flattening can bring in placeholders from styles, which the
    // first pass never saw.
    return std::make_shared<const Json>(Filled(flat, values));
}

} // namespace

SceneObject* BuildTemplate(std::string_view name, SceneObject* parent) {
    auto& entries = PerGame<TemplateTable>().entries;
    const auto found = entries.find(name);
    if (found == entries.end()) {
        LogError("There is no template \"{}\"", name);
        return nullptr;
    }

    TemplateTable::Entry& entry = found->second;
    const std::string origin = fmt::format("the template {}", name);
    if (!entry.node) {
        entry.node = FlattenRow(entry, origin);
    }

    PrefabBuilder builder(origin);
    SceneObject* copy = builder.Add(entry.node, parent);
    builder.Finish();
    return copy;
}

bool TemplateExists(std::string_view name) {
    return PerGame<TemplateTable>().entries.contains(name);
}

std::vector<TemplateInfo> AllTemplates() {
    std::vector<TemplateInfo> all;
    for (const auto& [name, entry] : PerGame<TemplateTable>().entries) {
        const Json& row = *entry.row;
        // Read from the unfilled row, so all templates made from one row share the pool and the
        // number of copies.
        all.push_back({name, row["pool"].AsText(), static_cast<int>(row["prepared"].AsInteger())});
    }
    return all;
}

} // namespace plum
