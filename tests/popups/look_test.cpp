#include "core/localization.h"
#include "engine/graphics/label.h"
#include "engine/graphics/text/text_layout.h"
#include "popups/popups_test.h"

namespace plum {

TEST_F(PopupsTest, EveryTextIsThereAndFitsInEveryLanguage) {
    using enum PopupType;
    for (const LanguageType language : CustomLocalization::Languages()) {
        CustomLocalization::SetLanguage(language);
        for (const PopupType type : {PopupSetting, PopupLanguage, PopupEditProfile, PopupLikeFb,
                                     PopupQuitGame, PopupRating, PopupDailyQuest}) {
            for (const Label* label : Open(type)->Owner()->GetComponentsInChildren<Label>()) {
                if (label->Owner()->IsActive()) {
                    EXPECT_TRUE(label->Layout().fits) << label->Owner()->Path() << ": " << label->Text();
                    EXPECT_TRUE(label->Key().empty() || CustomLocalization::Get(label->Key()))
                        << label->Key();
                }
            }
        }
    }
}

} // namespace plum
