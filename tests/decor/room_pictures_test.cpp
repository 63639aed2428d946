#include "decor/home_test.h"
#include "engine/base/lists.h"
#include "engine/graphics/atlases.h"
#include "engine/graphics/screenshot.h"

namespace plum {

namespace {

using RoomPictures = HomeTest;

/// Only the looks that stand in a room are loaded, and others before they are drawn.
TEST_F(RoomPictures, NoLookIsLoadedThatNobodyAskedFor) {
    constexpr int kFramesBetweenLooks = 3;

    StartHome(1, 14);
    game->SetScreenSize({54, 96});
    const Atlases& atlases = PerGame<Atlases>();
    CaptureScreen();
    std::vector<std::string> loaded = atlases.LoadedPages();
    const auto looks =
        std::ranges::count_if(loaded, [](const std::string& page) { return page.starts_with("art/room_1"); });
    EXPECT_LT(looks, 30) << "of about seventy";

    Object watcher;
    int frame = 0;
    game->frameBegan.Add(&watcher, [&] {
        if (++frame % kFramesBetweenLooks > 0) {
            return;
        }
        CaptureScreen();
        const std::vector<std::string> before = std::exchange(loaded, atlases.LoadedPages());
        for (const std::string& page : loaded) {
            EXPECT_TRUE(Contains(before, page) || Contains(atlases.HeldPages(), page)) << page;
        }
    });
    for (const char* item : {"wall", "sofa"}) {
        OpenPicker(item);
        ApplyLook(2);
        driver.Press("Done");
        StepSeconds(0.5f);
    }
    Buy("fountain");
    StepSeconds(20);
}

} // namespace

} // namespace plum
