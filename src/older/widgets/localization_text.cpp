#include "older/widgets/localization_text.h"

#include "core/tables/server_data_table.h"
#include "core/text/localization.h"
#include "engine/graphics/label.h"

namespace plum {

void LocalizationText::OnCreate() {
    if (autoDisplayOnAwake) {
        Display();
    }
    CustomLocalization::UpdateLanguageEvent().Add(this, [this](LanguageType) { Display(); });
}

void LocalizationText::ApplyTextWithKey(std::string newKey) {
    key = std::move(newKey);
    Display();
}

void LocalizationText::ApplyTextColorWithKey(std::string newKey, std::string_view colorHex) {
    key = std::move(newKey);
    if (const std::optional<std::string> text = CustomLocalization::Get(key)) {
        TextLabel().SetText(ColorBrackets(*text, colorHex));
    }
}

const std::string& LocalizationText::GetText() const {
    return TextLabel().Text();
}

void LocalizationText::SetFont(const std::string& font) {
    TextLabel().font = font;
}

void LocalizationText::Display() {
    if (std::string text = Localize(key); !text.empty()) {
        TextLabel().SetText(std::move(text));
    }
    SetFont(CustomLocalization::GetFont());
}

Label& LocalizationText::TextLabel() const {
    return *Ref(Owner()->GetComponent<Label>());
}

void LocalizingText::OnStart() {
    constexpr float kLineSpacing = 0.8f;

    Label* label = Owner()->GetComponent<Label>();
    if (!label) {
        return;
    }

    if (std::string text = ServerDataTable::Instance().GetLangValue(StringKey); !text.empty()) {
        label->SetText(std::move(text));
    }
    label->lineSpacing = kLineSpacing;
}

REGISTER_COMPONENT(LocalizationText);
REGISTER_COMPONENT(LocalizationRichText);
REGISTER_COMPONENT(LocalizingText);
REGISTER_COMPONENT(LanguageUpdater);

} // namespace plum
