#include "app/read_ahead.h"

#include "core/text/localization.h"
#include "engine/data/resources.h"
#include "engine/graphics/renderer.h"
#include "engine/graphics/text/font.h"
#include "engine/graphics/text/text_layout.h"
#include "engine/scene/prefab_library.h"
#include "engine/scene/scenes.h"

namespace plum {

namespace {

/// Measuring a pair of letters for the first time is slow, and a popup has a hundred new pairs. So all texts
/// of the player's language are measured once, and those of a new language with the next scene.
class TextMeasurer : public Object {
public:
    TextMeasurer() { GameScenes().loaded.Add(this, &TextMeasurer::MeasureNewLanguage); }

    void MeasureNewLanguage() {
        const LanguageType language = CustomLocalization::GetLanguageType();
        if (std::exchange(measured, language) == language) {
            return;
        }

        const Font& font = PerGame<FontLibrary>().Get(CustomLocalization::GetFont());
        for (const std::string& text : CustomLocalization::AllTexts()) {
            LayOutText(text, font, {.size = 1});
        }
    }

private:
    LanguageType measured = LanguageType::UNKNOWN;
};

} // namespace

void ReadAhead() {
    if (!PerGame<Renderer>().OpenDevice()) {
        return;
    }

    // The choice of languages writes each in its own font.
    for (const LanguageType language : CustomLocalization::Languages()) {
        PerGame<FontLibrary>().Get(CustomLocalization::GetFont(language));
    }
    PerGame<TextMeasurer>().MeasureNewLanguage();
    for (const std::string& name : resources::ListJsonBelow("prefabs")) {
        PrefabLibrary::Current().Prefab(name);
    }
    for (const std::string& name : resources::ListJsonBelow("art")) {
        resources::LoadJson("art/" + name + ".json");
    }
    for (const std::string& name : resources::ListJsonBelow("data")) {
        // Rooms and texts are in subfolders; they are loaded with their scene or language.
        if (name.find('/') == std::string::npos) {
            resources::LoadJson("data/" + name);
        }
    }
}

} // namespace plum
