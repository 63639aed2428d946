// The choice of language: over the settings or the start screen, and as a question at start-up.

#include "ads/advertisement_manager.h"
#include "core/save/model.h"
#include "core/text/localization.h"
#include "engine/data/preferences.h"
#include "engine/graphics/label.h"
#include "engine/ui/toggle.h"
#include "ui/popup/popup_base.h"

namespace plum {

/// One language on offer. Its name is written in that language, and in its font.
class LanguageButton : public Component {
public:
    void OnLoaded() override { caption->font = CustomLocalization::GetFont(language); }

    LanguageType language = LanguageType::ENGLISH;
    Ref<Toggle> button;
    Ref<Label> caption;

    FIELDS(LanguageButton, language, button, caption);
};

/// Offers the languages of the `LanguageButton`s below it. A choice applies at once, and the popup stays.
class LanguageChoicePopup : public StandardPopup {
protected:
    void OnCreate() override {
        for (const LanguageButton* entry : Owner()->GetComponentsInChildren<LanguageButton>()) {
            entry->button->clicked.Add(this,
                                       [this, language = entry->language] { SelectLanguage(language); });
        }
    }

    void OnShow() override { Mark(CustomLocalization::GetLanguageType()); }

private:
    void SelectLanguage(LanguageType language) {
        CustomLocalization::SetLanguage(language);
        // Now, because no save on pause or quit comes before the player's first visit to a room.
        Model::Instance().WriteRecord();
        Mark(language);
    }

    void Mark(LanguageType language) {
        for (const LanguageButton* entry : Owner()->GetComponentsInChildren<LanguageButton>()) {
            entry->button->SetOnQuietly(entry->language == language);
        }
    }
};

class PopupLanguage : public LanguageChoicePopup {
    void Close(bool forceDestroying) override {
        PlayStandardClosing(forceDestroying);
        Invoke(PostAnimateHideEvent);
    }
};

/// Appears at once, and remembers that it has been dismissed.
class PopupStartUp : public LanguageChoicePopup {
    void Show() override { canClose = true; }

    void CloseButtonPress() {
        PlayerPreferences().SetInt("show_start_up_popup", 1);
        Ads().HideAllNativeAd();
        CloseInternal();
    }

    HANDLERS_EXTENDING(LanguageChoicePopup, CloseButtonPress);
};

REGISTER_COMPONENT(LanguageButton);
REGISTER_COMPONENT(PopupLanguage);
REGISTER_COMPONENT(PopupStartUp);

} // namespace plum
