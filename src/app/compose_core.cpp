#include "app/areas.h"

#include "core/hooks.h"
#include "core/sound/audio.h"
#include "engine/ui/button.h"
#include "ui/popup/popup_system.h"

namespace plum {

void ComposeCore() {
    PerGame<ButtonSounds>().play = [](const std::string& sound) {
        AudioManager::Instance().PlaySFX(AudioClip(sound));
    };
    Hooks().languagePopupWanted.Add(
        nullptr, [] { OpenPopup(PopupType::PopupLanguage, CurrentPopupBehaviour::Close); });
}

} // namespace plum
