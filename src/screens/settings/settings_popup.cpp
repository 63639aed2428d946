#include "ads/advertisement_manager.h"
#include "core/analytics/analytics.h"
#include "core/build_settings.h"
#include "core/platform/app_review.h"
#include "core/records/player_data.h"
#include "core/sound/audio.h"
#include "core/util/service_utility.h"
#include "screens/level/level_passage.h"
#include "screens/settings/sound_switch.h"
#include "screens/settings/support_mail.h"
#include "shop/offers/piggy_bank.h"
#include "ui/popup/popup_animation.h"
#include "ui/popup/popup_base.h"
#include "ui/popup/popup_system.h"
#include "ui/widgets/avatars.h"

namespace plum {

/// The settings: profile, sound switches, and links to the language popup, the support and the game's pages.
class PopupSetting : public PopupBase {
public:
    void Show() override {
        Ads().HideBannerAd(Owner());
        PlayStandardOpening();
        PopupAnimationUtility::SpringIn(musicButton->Owner(), 0.1f);
        PopupAnimationUtility::SpringIn(sfxButton->Owner(), 0.15f);
        PopupAnimationUtility::SpringIn(replayEnabled ? replayButton : quitButton, 0.2f);
        GetData();
    }

    void Close(bool forceDestroying) override {
        Ads().ShowBannerAd("PopupSetting");
        PlayStandardClosing(forceDestroying);
    }

private:
    void OnShow() override {
        cheatObject->SetActive(false);
        removeAdsButton->SetActive(!PlayerData::Current().noAds);
        // The like popup pays each time that it is opened.
        fanpageButton->SetActive(!PlayerData::Current().fbLiked);
        piggyBankButton->SetActive(PiggyBankUtility::Available());
        ShowSwitches();

        replayEnabled = IsInLevelScene();
        replayButton->SetActive(replayEnabled);
        quitButton->SetActive(!replayEnabled);
    }

    void GetData() { profile->Init(PlayerData::Current().userMainData); }

    void EditInf() {
        if (PopupBase* editor =
                OpenPopup(PopupType::PopupEditProfile, CurrentPopupBehaviour::HideTemporary)) {
            editor->PostAnimateHideEvent = WhileAlive(this, [this] { GetData(); });
        }
    }

    void ShowSwitches() {
        musicButton->Show(AudioSettingInterface::IsMusicEnabled());
        sfxButton->Show(AudioSettingInterface::IsSFXEnabled());
    }

    void ToggleMusic() {
        AudioSettingInterface::StoreMusicEnabled(!AudioSettingInterface::IsMusicEnabled());
        ShowSwitches();
    }

    void ToggleSFX() {
        AudioSettingInterface::StoreSFXEnabled(!AudioSettingInterface::IsSFXEnabled());
        // After the switch, so that it is heard when the sound comes back.
        AudioManager::Play_SFX(AudioClipId::ButtonClick);
        ShowSwitches();
    }

    void Replay() {
        OpenPopup(PopupType::PopupGiveup);

        const PlayerMatch3Data& progress = PlayerData::Current().match3Data;
        AppEventTracker::LogEventLevelStatus(progress.level, Analytics::LevelType::_action,
                                             Analytics::LevelStatus::_replay, Analytics::LevelButton::_replay,
                                             -1, progress.turnPlay, 0, LevelStartTime());
    }

    void QuitGame() { CloseInternal(); }

    void LanguageButtonPress() { OpenPopup(PopupType::PopupLanguage, CurrentPopupBehaviour::KeepShowing); }

    void ContactButtonPress() { ServiceUtility::OpenUrl(BuildSettings::Instance().socialPageUrl); }

    void RemoveAdsButtonPress() {
        AudioManager::Play_SFX(AudioClipId::PopupOpen);
        RemoveAdsButton();
    }

    void RemoveAdsButton() { OpenPopup(PopupType::PopupRemoveAds); }

    void FanpageButton() { OpenPopup(PopupType::PopupLikeFb); }

    void PiggyBankButton() { OpenPopup(PopupType::PopupPiggyBank); }

    void SupportButton() { ServiceUtility::OpenUrl(SupportMailLink()); }

    void StartRequest() { StartRoutine(RunReviewFlow(LogReviewFailure)); }

    Ref<PackUser> profile;
    Ref<SoundSwitch> musicButton;
    Ref<SoundSwitch> sfxButton;
    Ref<SceneObject> quitButton;
    Ref<SceneObject> replayButton;
    Ref<SceneObject> cheatObject;
    Ref<SceneObject> removeAdsButton;
    Ref<SceneObject> fanpageButton;
    Ref<SceneObject> piggyBankButton;

    FIELDS_EXTENDING(PopupSetting, PopupBase, profile, musicButton, sfxButton, quitButton, replayButton,
                     cheatObject, removeAdsButton, fanpageButton, piggyBankButton);
    HANDLERS_EXTENDING(PopupBase, EditInf, ToggleMusic, ToggleSFX, Replay, QuitGame, LanguageButtonPress,
                       ContactButtonPress, RemoveAdsButtonPress, RemoveAdsButton, FanpageButton,
                       PiggyBankButton, SupportButton, StartRequest);

    bool replayEnabled = false;
};

REGISTER_COMPONENT(PopupSetting);

} // namespace plum
