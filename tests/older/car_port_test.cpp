#include "older/screens/car_port.h"

#include "older/older_shell_test.h"
#include "older/shell/popup_manager.h"
#include "ui/popup/popup_system.h"

namespace plum {

namespace {

class CarPortTest : public OlderShellTest {
protected:
    void EnterCarPort() {
        StartShell();
        Root().SetGameState(GAMESTATE::CarPort);
        Step(2);
    }

    Vec2 PlaceOf(int truck) const { return driver.MiddleOf(Truck(truck).Owner()); }

    static CarPortTruck& Truck(int index) { return *CarPortManager::Instance()->m_MyFoodTruckList.at(index); }

    static CursorManager& Cursor() { return *CursorManager::Instance(); }
};

TEST_F(CarPortTest, ADraggedTruckIsPutDownInsideTheCursorsRange) {
    EnterCarPort();
    driver.Drag(PlaceOf(0), {1079, 1919});

    EXPECT_TRUE(Truck(0).Owner()->IsActive());
    EXPECT_FALSE(Cursor().IsShown());
    EXPECT_NEAR(PlaceOf(0).x, 0.85f * 1080, 1);
    EXPECT_NEAR(PlaceOf(0).y, 0.73f * 1920, 1);
}

TEST_F(CarPortTest, ATruckReleasedOverAnotherStaysOnTheCursorUntilTheBackgroundIsTapped) {
    EnterCarPort();
    driver.Drag(PlaceOf(0), PlaceOf(1));

    EXPECT_FALSE(Truck(0).Owner()->IsActive());
    EXPECT_TRUE(Cursor().IsShown());
    EXPECT_EQ(Cursor().m_truckindex, 1);

    driver.Tap(Vec2(300, 1500));
    EXPECT_FALSE(Cursor().IsShown() || Cursor().m_Item);

    CursorManager::Set("0");
    Truck(1).UpdateCursor();
    EXPECT_FALSE(Cursor().IsShown());
}

TEST_F(CarPortTest, TheCombineEffectShowsOnePictureAfterAnother) {
    EnterCarPort();
    CarPortManager::Instance()->truckcombineeffect(Truck(1).Owner()->WorldPosition());

    for (const auto& picture : CarPortManager::Instance()->combinespr) {
        EXPECT_TRUE(picture->IsActive());
        EXPECT_NEAR(driver.MiddleOf(picture).x, PlaceOf(1).x, 1);
        ASSERT_TRUE(StepUntil([&] { return !picture->IsActive(); }, 0.1f));
    }
}

TEST_F(CarPortTest, LeavingReturnsToTheLevelOrItsResultIfThePlayerCameFromThere) {
    EnterCarPort();
    Root().playstatechk = Root().gameresultchk = true;
    driver.Press("BackToMap");
    EXPECT_TRUE(IsOpen(PopupType::PopupGameComplete));
    EXPECT_EQ(Popup_Manager::Instance().popup_index, 0);

    Root().SetGameState(GAMESTATE::CarPort);
    Root().playstatechk = true;
    UI_CarPort::Instance()->MoveToWorldMap();
    EXPECT_EQ(Root().GetGameState(), GAMESTATE::ThreeMatch);
    EXPECT_EQ(Popup_Manager::Instance().popup_index, 14);
    EXPECT_FALSE(Root().playstatechk || Root().gameresultchk);
}

TEST_F(CarPortTest, TheBackKeyDependsOnTheScreen) {
    StartShell();
    driver.Back();
    EXPECT_FALSE(PopupSystem::Instance().IsShowingPopup());

    Root().SetGameState(GAMESTATE::CarPort);
    Root().m_isTouch = false;
    driver.Back();
    EXPECT_EQ(Root().GetGameState(), GAMESTATE::CarPort);

    Root().m_isTouch = true;
    driver.Back();
    EXPECT_EQ(Root().GetGameState(), GAMESTATE::WorldMap);
    driver.Back();
    EXPECT_TRUE(IsOpen(PopupType::PopupQuitGame));
}

TEST_F(CarPortTest, TheBackKeyReachesTheOlderPopupOnTopOfTheStack) {
    constexpr int kContinuePopup = 1;
    EnterCarPort();
    std::vector<int>& stack = Popup_Manager::Instance().popup_stack;

    for (const auto& [top, cameFromLevel] : {std::pair{kContinuePopup, false}, {99, true}}) {
        stack = {top};
        Root().playstatechk = cameFromLevel;
        driver.Back();
        EXPECT_FALSE(PopupSystem::Instance().IsShowingPopup());
    }

    ExpectError("check lose");
    stack = {kContinuePopup};
    driver.Back();
    EXPECT_TRUE(IsOpen(PopupType::PopupGameFail));

    stack = {18};
    driver.Back();
    EXPECT_EQ(Root().GetGameState(), GAMESTATE::ThreeMatch);
}

} // namespace

} // namespace plum
