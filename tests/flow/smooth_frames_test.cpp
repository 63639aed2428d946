// Decoding an atlas takes several frames. So it happens during a scene change, or on other threads before the
// pictures are needed.

#include "core/scenes/scene_loader.h"
#include "engine/base/lists.h"
#include "engine/data/resources.h"
#include "engine/graphics/atlases.h"
#include "engine/graphics/screenshot.h"
#include "engine/scene/scenes.h"
#include "flow/flow_test.h"
#include "ui/popup/popup_system.h"

#include <set>

namespace plum {
namespace {

using namespace LoadSceneUtility;
using enum PopupType;

/// Draws a frame now and then, and fails if one has to wait for an atlas page that nobody asked for in time.
class SmoothFrames : public FlowTest {
protected:
    void Watch() {
        constexpr int kFramesBetweenLooks = 15;

        // What is drawn does not depend on the screen's size, and a tiny one is quick.
        game->SetScreenSize({54, 96});
        GameScenes().loaded.Add(&watcher, [this] { isSceneNew = true; });
        game->frameBegan.Add(&watcher, [this] {
            if (isSceneNew || ++framesSeen % kFramesBetweenLooks == 0) {
                Look();
            }
        });
    }

    void Look() {
        CaptureScreen();
        const std::vector<std::string> loadedBefore =
            std::exchange(loadedPages, PerGame<Atlases>().LoadedPages());
        const std::vector<std::string> heldBefore = std::exchange(heldPages, PerGame<Atlases>().HeldPages());
        if (std::exchange(isSceneNew, false)) {
            return;
        }
        for (const std::string& page : loadedPages) {
            EXPECT_TRUE(Contains(loadedBefore, page) || Contains(heldBefore, page))
                << GameScenes().ActiveName() << " loads it in view, with " << EnumName(Top()) << " on top";
        }
    }

    /// Opens every popup that has a prefab, one after the other.
    void OpenEveryPopupBut(const std::set<PopupType>& strangers) {
        for (const std::string& name : resources::List("prefabs/popups")) {
            if (const PopupType type = ParseEnum<PopupType>(name).value(); !strangers.contains(type)) {
                Open(type);
                PopupSystem::Instance().CloseAllPopupsImmediately();
                StepSeconds(0.3f);
            }
        }
    }

    Object watcher;
    std::vector<std::string> loadedPages;
    std::vector<std::string> heldPages;
    bool isSceneNew = true;
    int framesSeen = 0;
};

TEST_F(SmoothFrames, NoPopupLoadsPicturesOnTheHomeScreen) {
    StartInScene(HomeDesignSceneName, MakeVeteran);
    CloseGreetings();
    Watch();
    // The first two belong to a level, and nothing opens the third.
    OpenEveryPopupBut({PopupOutofMoves, PopupGameLose, PopupSelectJewel});
}

TEST_F(SmoothFrames, NoPictureIsLoadedInViewFromTheStartScreenToTheFirstRoom) {
    Watch();
    StartAsNewPlayer();
    driver.Press("Language");
    driver.Press("PopupLanguage/Close");
    driver.Press("Play");
    driver.Press("Dialogue/Skip");
    StepSeconds(3);
}

TEST_F(SmoothFrames, ALevelLoadsNoPicturesInView) {
    EnterLevel(kWinnable, [](PlayerData& player) { player.piggyBankData.removed = false; });
    Watch();
    for (const PopupType type : {PopupPause, PopupMiniShop, PopupOutofMoves, PopupGiveup, PopupGameLose}) {
        Open(type);
        PopupSystem::Instance().CloseAllPopupsImmediately();
    }

    WaitForBoard();
    MakeOpeningMove();
    driver.Press("MultiplyAd", 60);
    WatchRewardedAd();
    driver.Press("PopupGameWin/Continue");
    driver.Press("PopupGameStart/Close", 20);
    WaitForScene(HomeDesignSceneName);
    StepSeconds(3);
}

} // namespace
} // namespace plum
