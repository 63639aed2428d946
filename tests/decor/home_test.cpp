#include "decor/home_test.h"

#include "core/scenes/scene_loader.h"
#include "decor/dialogue/dialogue_controller.h"
#include "decor/room/offer_icon.h"

namespace plum {

void HomeTest::StartHome(int roomId, int bought, const Prepare& prepare) {
    StartInScene(LoadSceneUtility::HomeDesignSceneName, [&](PlayerData& player) {
        player.match3Data.level = 2;
        player.cointCount = kCoins;
        player.gemCount = kGems;
        Furnish(player, roomId, bought);
        Invoke(prepare, player);
    });
    Step(2);
}

void HomeTest::Order(const std::string& id) {
    driver.Press(id + "/icon");
    StepSeconds(0.3f);
    driver.Tap("PricePanel");
}

void HomeTest::Pay(const std::string& id) {
    Order(id);
    if (CostOf(id) == kAdPrice) {
        WatchRewardedAd();
    }
    driver.Until("Picker/Apply");
    StepSeconds(0.3f);
}

void HomeTest::Buy(const std::string& id) {
    Pay(id);
    ApplyLook(1);
    SkipDialogue();
}

void HomeTest::WaitForWholeLine() {
    ASSERT_TRUE(StepUntil([this] { return driver.IsVisible("Dialogue/More"); }));
}

void HomeTest::SkipDialogue() {
    const auto* dialogues = FindComponent<DialogueController>();
    if (dialogues->IsShowingDialogue()) {
        WaitForWholeLine();
        driver.Tap("Dialogue/Skip");
        ASSERT_TRUE(StepUntil([dialogues] { return !dialogues->IsShowingDialogue(); }));
    }
}

void HomeTest::OpenPicker(const std::string& id) {
    driver.Press("Hud/Edit");
    StepSeconds(0.3f);
    driver.Tap("edit_" + id);
    StepSeconds(0.3f);
}

void HomeTest::ApplyLook(int number) {
    driver.Tap(fmt::format("Picker/Look{}", number));
    driver.Tap("Picker/Apply");
    StepSeconds(0.3f);
}

DesignItemView& HomeTest::Item(const std::string& id) {
    return *FindObject("items/" + id)->GetComponent<DesignItemView>();
}

int HomeTest::CostOf(const std::string& id) {
    return Item(id).Data().costToUnlock.value;
}

std::vector<std::string> HomeTest::Offers() {
    std::vector<std::string> ids;
    for (const Ref<DesignItemView>& item : FindComponent<DesignController>()->Offers()) {
        ids.push_back(item->GetId());
    }
    return ids;
}

UnlockedDesignItemData HomeTest::SavedItem(int roomId, const std::string& id) {
    PlayerData saved = SavedPlayer();
    for (const UnlockedDesignItemData& item :
         saved.homeDesignData.GetUnlockedRoomData(roomId)->boughtItemData) {
        if (item.id == id) {
            return item;
        }
    }
    return {};
}

} // namespace plum
