#include "harness/level_scene_test.h"

#include "core/text/localization.h"
#include "engine/data/resources.h"
#include "match3/scene/hud.h"
#include "match3/scene/level_screen.h"
#include "tools/bots/bare_level.h"
#include "tools/bots/bot.h"
#include "ui/popup/popup_system.h"

namespace plum {

namespace {

constexpr auto kGrid = R"(
r. y. g. b. p. r. y. g. @@
g. b. p. r. y. g. b. p. r.
p. r. y. g. b. p. r. y. g.
y. g. b. p. r. y. g. b. p.
b. p. r. y. g. b. p. r. y.
r. y. g. b. p. r. y. g. b.
g. b. p. r. y. g. b. p. r.
p. r. y. g. o. p. r. y. g.
y. g. b. o. r. o. g. b. p.

spawn none
)";

} // namespace

void LevelSceneTest::Start(const Setup& setup) {
    BareLevel::Author(setup.level, setup.rules + kGrid + setup.layout);
    resources::Override("data/tutorial_pages", R"({"pages": )" + setup.pages + "}");
    StartInScene(setup.scene, [setup](PlayerData& player) {
        player.match3Data.level = setup.level;
        CustomLocalization::SetLanguage(setup.language);
        player.giam_limitmove = MoveReductionOf(setup.level);
        player.match3Data.ingameBooster.assign(kBoosterCount, setup.boosters);
    });
    Settle();
    StepSeconds(0.7f);
}

void LevelSceneTest::Settle() {
    ASSERT_TRUE(StepUntil([] { return MatchManager::Instance() && Match().m_CSD && Match().IsSettled(); }));
}

void LevelSceneTest::Drag(int fromX, int fromY, int toX, int toY) {
    driver.Drag(ScreenPointOf(Cell(fromX, fromY)), ScreenPointOf(Cell(toX, toY)), 0.05f);
}

void LevelSceneTest::MakeReadyMove() {
    Drag(4, 7, 4, 8);
}

void LevelSceneTest::TapCell(int x, int y) {
    driver.Tap(ScreenPointOf(Cell(x, y)));
}

UIGamePlay& LevelSceneTest::Hud() {
    return *UIGamePlay::Instance();
}

UI_ThreeMatch& LevelSceneTest::Screen() {
    return *UI_ThreeMatch::Instance();
}

bool LevelSceneTest::IsOpen(PopupType type) {
    return PopupSystem::Instance().FindPopup(type) != nullptr;
}

} // namespace plum
