#pragma once

#include "core/date_time.h"
#include "harness/whole_game_test.h"
#include "ui/popup_system.h"

namespace plum {

/// A player at level 22, who has been introduced to the collector and the season pass.
class TrackTest : public WholeGameTest {
protected:
    static void Veteran(PlayerData& player) {
        player.match3Data.level = 22;
        player.collectorData.isIntroduce = true;
        player.seasonPassData.isIntroduce = true;
    }

    static PlayerCollectorData& Collector() { return Player().collectorData; }

    static PlayerSeasonPassData& Season() { return Player().seasonPassData; }

    static PopupType Top() {
        const PopupBase* top = PopupSystem::Instance().TopPopup();
        return top ? top->type : PopupType::None;
    }

    /// Opens it, and waits until its opening has played.
    void Open(PopupType type) {
        OpenPopup(type);
        WaitUntilClosable(type);
    }

    void WaitUntilClosable(PopupType type) { driver.Until(EnumName(type) + "/Close", 40); }

    void Close(PopupType type) {
        driver.Press(EnumName(type) + "/Close", 40);
        StepSeconds(0.3f);
    }

    /// Collects on the reward screen, and waits until all has landed.
    void Collect() {
        ASSERT_TRUE(StepUntil([] { return Top() == PopupType::PopupReward; }, 5));
        StepSeconds(1);
        driver.Press("Collect");
        StepSeconds(2);
    }

    /// Whether that card offers its prize, on the screen or scrolled out of it.
    static bool IsReady(const std::string& card) { return FindObject(card + "/Ready")->IsActiveSelf(); }

    void TapOutside() { driver.Tap(Vec2(8, 200)); }
};

} // namespace plum
