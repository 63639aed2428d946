// Components that try out one feature each. They act on the real player record, so no scene of the game may
// hold one; the scene DeveloperTools has them behind buttons.

#include "core/save/model.h"
#include "core/scenes/scene_loader.h"
#include "core/sound/sound_sfx.h"
#include "core/text/date_time.h"
#include "decor/room/design_item_view.h"
#include "engine/graphics/camera.h"
#include "engine/graphics/label.h"
#include "engine/input/input.h"
#include "screens/level/win_popup.h"
#include "shop/offers/piggy_bank.h"
#include "ui/popup/popup_system.h"

namespace plum {

namespace Older {

/// Puts the player at a level, if that is above 0.
class Test : public Component {
    void OnStart() override {
        if (level > 0) {
            PlayerData::Current().match3Data.level = level;
        }
    }

    int level = -1;

    FIELDS(Test, level);
};

/// Turns about the upright axis, which, seen flat, is a change of width.
class Rotate : public Component {
    static constexpr float kDegreesPerSecond = 100;

    void OnStart() override { startWidth = Owner()->scale.x; }

    void OnUpdate() override {
        degrees = std::fmod(degrees + kDegreesPerSecond * GameClock().DeltaTime(), 360.0f);
        Owner()->scale.x = startWidth * std::cos(degrees * kDegreesToRadians);
    }

    float startWidth = 1;
    float degrees = 0;
};

class scenetest : public Component {
    void OnCLickBack() { LoadSceneUtility::LoadScene(LoadSceneUtility::HomeDesignSceneName); }

    HANDLERS(OnCLickBack);
};

class tester : public Component {};

} // namespace Older

class TestCompression : public Component {};

class PlayerDataPreview : public Component {};

/// Reloads the record, and shows the state of the piggy bank.
class PiggyBankTest : public Component {
    void OnStart() override { Model::Instance().Load(); }

    void OnPause(bool paused) override {
        if (paused) {
            Model::Instance().Save();
        }
    }

    void OnQuit() override { Model::Instance().Save(); }

    void OnUpdate() override {
        const PiggyBankData& bank = PlayerData::Current().piggyBankData;
        const IntegerRange range = PiggyBankUtility::GetSmashRange(bank.level);
        levelText->SetText(fmt::format("Lvl {}", bank.level));
        gemText->SetText(fmt::format("{}/{}/{}", bank.gemCount, range.min, range.max));
        timeText->SetText(TimeLine());
    }

    static std::string TimeLine() {
        using namespace PiggyBankUtility;
        const auto clock = [](float seconds) {
            return DateTimeUtility::ToHourMinuteSecond(static_cast<int>(seconds));
        };

        if (const float wait = Get_RemainingTime_To_NextLevelCountDown(); wait > 0) {
            return "Next level available in : " + clock(wait);
        }
        if (CanSmash()) {
            return "Period Duration : " + clock(Get_RemainingTime_To_PeriodExpired());
        }
        if (const float wait = Get_RemainingTime_To_PeriodAvailable(); wait > 0) {
            return "Available in : " + clock(wait);
        }
        return "Not enough gem to smash";
    }

    void Smash() {
        if (PiggyBankUtility::Available() && PiggyBankUtility::CanSmash()) {
            PiggyBankUtility::OnSmashSucessful();
        } else {
            LogWarning("Can not smash");
        }
    }

    void ResetPiggyBank() { PlayerData::Current().piggyBankData = {}; }

    void Stash() {}

    Ref<Label> levelText;
    Ref<Label> gemText;
    Ref<Label> timeText;

    FIELDS(PiggyBankTest, levelText, gemText, timeText);
    HANDLERS(Smash, ResetPiggyBank, Stash);
};

/// The space key opens the win popup, with bonus coins that are really paid.
class TestingScene : public Component {
    static constexpr int kBonusCoins = 320;

    void OnUpdate() override {
        if (GameInput().WasKeyPressed(Key::Space)) {
            OpenWinPopup();
        }
    }

    void OpenWinPopup() {
        PlayerData::Current().match3Data.winBonus = {.coins = kBonusCoins, .gems = 1};
        auto* popup = PopupSystem::GetOpenBuilder().SetType(PopupType::PopupGameWin).Open<PopupGameWin>();
        if (!popup) {
            return;
        }

        PopupSystem::Instance().SetBackBlockerPressedEventOfCurrentPopup(
            WhileAlive(popup, [popup] { popup->OnPressContinue(); }));
        popup->CloseEvent = [] {
            SoundSFX::StopAll();
            SoundSFX::SetMuted(false);
        };
    }

    HANDLERS(OpenWinPopup);
};

/// Moves an image of a second camera to where this object appears through the main camera.
class TestConvert : public Component {
    void OnStart() override {
        const Vec2 world = Owner()->WorldPosition();
        const Rect view = Ref(Camera::Main())->WorldView();
        const Vec2 share = (world - view.min) / view.Size();
        const Vec2 converted = converCam->PointSeenBy(Camera::Main(), world);

        LogInfo("world pos: ({}, {})", world.x, world.y);
        LogInfo("view pos: ({}, {})", share.x, share.y);
        LogInfo("after convert: ({}, {})", converted.x, converted.y);
        image->SetWorldPosition(converted);
    }

    Ref<Camera> converCam;
    Ref<SceneObject> image;

    FIELDS(TestConvert, converCam, image);
};

/// Spreads the children of `item`, as if their units had changed from 100 pixels to 63.
class UtilityWindow : public Component {
    void Execute() {
        for (SceneObject* child : item->Children()) {
            child->position *= 100.0f / 63;
        }
    }

    Ref<SceneObject> item;

    FIELDS(UtilityWindow, item);
    HANDLERS(Execute);
};

/// If any design item among its children costs more than 1800, it maps their prices onto 300 to 1800. No
/// price rises.
class ReduceItemCost : public Component {
    static constexpr int kLowestPrice = 300;
    static constexpr int kHighestPrice = 1800;
    static constexpr int kPriceStep = 10;

    void Execute() {
        std::vector<int*> prices;
        for (const SceneObject* child : Owner()->Children()) {
            if (const auto* item = child->GetComponent<DesignItemView>()) {
                prices.push_back(&item->Data().costToUnlock.value);
            }
        }
        if (prices.empty()) {
            return;
        }

        const auto [cheapest, dearest] =
            std::ranges::minmax(prices, {}, [](const int* price) { return *price; });
        const int low = *cheapest;
        const int high = *dearest;
        if (high <= kHighestPrice || low == high) {
            return;
        }

        for (int* price : prices) {
            const int64_t share = int64_t{*price - low} * (kHighestPrice - kLowestPrice) / (high - low);
            const int mapped = static_cast<int>(kLowestPrice + share) / kPriceStep * kPriceStep;
            LogInfo("{} -> {}", *price, mapped);
            *price = std::min(*price, mapped);
        }
    }

    HANDLERS(Execute);
};

REGISTER_COMPONENT(Older::Test);
REGISTER_COMPONENT(Older::Rotate);
REGISTER_COMPONENT(Older::scenetest);
REGISTER_COMPONENT(Older::tester);
REGISTER_COMPONENT(TestCompression);
REGISTER_COMPONENT(PlayerDataPreview);
REGISTER_COMPONENT(PiggyBankTest);
REGISTER_COMPONENT(TestingScene);
REGISTER_COMPONENT(TestConvert);
REGISTER_COMPONENT(UtilityWindow);
REGISTER_COMPONENT(ReduceItemCost);

} // namespace plum
